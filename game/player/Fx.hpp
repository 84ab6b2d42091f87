// Short effects, such as the flash and the bang of a gun.
#pragma once

#include <map>
#include <optional>

#include "engine/audio/Audio.hpp"
#include "engine/container/Bound.hpp"
#include "engine/container/LifeCycle.hpp"
#include "engine/scene/Template.hpp"

namespace game::player {

struct FxDatabase {
  struct FxData {
    std::string Uid;
    std::vector<engine::ClipRef> Clips;  // may be none
    std::vector<engine::TemplateRef> Particles;
    FIELDS(FxData, Uid, Clips, Particles)
  };

  std::vector<FxData> _fxData;
  FIELDS(FxDatabase, _fxData)

  /// The last row of this uid; an unknown uid raises an error.
  const FxData& Get(const std::string& uid) const;
  // A random sound or look of the effect, or none.
  engine::ClipRef GetRandomAudio(const std::string& uid) const;
  engine::TemplateRef GetRandomParticle(const std::string& uid) const;
  void GetRandomData(const std::string& uid, engine::ClipRef& clip, engine::TemplateRef& particle) const {
    clip = GetRandomAudio(uid);
    particle = GetRandomParticle(uid);
  }
};

/// An effect that plays at a place and is gone after five seconds.
class FxEntity : public engine::Component {
 public:
  struct Data {
    glm::vec3 StartPosition{0};
    glm::quat StartRotation{1, 0, 0, 0};
    engine::ClipRef Clip;  // may be none
  };
  /// Makes the effect play as soon as the component starts.
  void Initialize(const Data& data) { _data = data; }
  void Spawn(const Data& data);

 private:
  void OnStarted() override {
    if (_data) Spawn(*_data);
  }

  std::optional<Data> _data;
  FIELDS(FxEntity)
};

class FxSpawner : public engine::IInitializable {
 public:
  void Initialize() override;
  /// Plays a random look of the effect with a random sound.
  void Spawn(const std::string& uid, const glm::vec3& position, const glm::quat& rotation);
  void SpawnShot(const glm::vec3& position, const glm::quat& rotation) { Spawn("Shot", position, rotation); }

 private:
  const FxDatabase& _database = engine::Bound();
  engine::Ref<engine::Object> _parent;
};

}  // namespace game::player
