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

engine::ClipRef FxDatabase::GetRandomAudio(const std::string& uid) const {
  return engine::Chance().Any(Get(uid).Clips);
}

engine::TemplateRef FxDatabase::GetRandomParticle(const std::string& uid) const {
  return engine::Chance().Any(Get(uid).Particles);
}

void FxEntity::Spawn(const Data& data) {
  Owner().SetPosition(data.StartPosition);
  Owner().SetRotation(data.StartRotation);
  Owner().FindOrAdd<engine::AudioSource>().PlayOnce(data.Clip);
  Owner().DestroyAfter(5);
}

void FxSpawner::Initialize() { _parent = engine::Object::Make("FX"); }

void FxSpawner::Spawn(const std::string& uid, const glm::vec3& position, const glm::quat& rotation) {
  engine::ClipRef clip;
  engine::TemplateRef particle;
  _database.GetRandomData(uid, clip, particle);
  if (!particle) return;
  engine::Copy(*particle.Get(), _parent).FindOrAdd<FxEntity>().Spawn({position, rotation, clip});
}

COMPONENT(FxEntity)

}  // namespace game::player
