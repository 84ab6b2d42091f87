#include "game/player/Fx.hpp"

#include <stdexcept>

#include "engine/base/Random.hpp"
#include "engine/scene/Describe.hpp"

namespace game::player {

const FxDatabase::FxData& FxDatabase::Get(const std::string& uid) const {
  for (auto row = _fxData.rbegin(); row != _fxData.rend(); ++row)
    if (row->Uid == uid) return *row;
  throw std::out_of_range("there is no effect " + uid);
}

void FxEntity::Spawn(const Data& data) {
  Owner().SetPosition(data.StartPosition);
  Owner().SetRotation(data.StartRotation);
  Owner().FindOrAdd<engine::AudioSource>().PlayOnce(data.Clip);
  Owner().DestroyAfter(5);
}

void FxSpawner::Initialize() { _parent = engine::Object::Make("FX"); }

void FxSpawner::Spawn(const std::string& uid, const glm::vec3& position, const glm::quat& rotation) {
  const FxDatabase::FxData& data = _database.Get(uid);
  const engine::TemplateRef particles = engine::Chance().Any(data.Particles);
  if (!particles) return;
  auto& entity = engine::Copy(*particles.Get(), _parent).FindOrAdd<FxEntity>();
  entity.Spawn({position, rotation, engine::Chance().Any(data.Clips)});
}

COMPONENT(FxEntity)

}  // namespace game::player
