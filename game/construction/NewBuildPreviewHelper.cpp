#include "game/construction/NewBuildPreviewHelper.hpp"

#include "engine/base/Log.hpp"
#include "game/construction/TurnedSize.hpp"

namespace game::construction {

INewBuildHelper* NewBuildPreviewHelper::Find(NewConstructionTypes type) {
  const auto helper = _helpers.find(type);
  if (helper != _helpers.end()) return helper->second;
  engine::LogError("Для типа " + std::string(engine::NameOf(type)) + " нет хелпера постройки");
  return nullptr;
}

void NewBuildPreviewHelper::Init(const NewConstructionsValue& construction, PreviewTrigger& trigger) {
  if (INewBuildHelper* const helper = Find(construction.Type)) helper->Init(trigger);
}

glm::vec3 NewBuildPreviewHelper::ToGrid(const glm::vec3& hit, const NewConstructionsValue& construction) {
  INewBuildHelper* const helper = Find(construction.Type);
  return helper ? helper->ToGrid(hit) : glm::vec3(0);
}

glm::vec3 NewBuildPreviewHelper::SizeAt(const glm::vec3& position, float angle,
                                        const NewConstructionsValue& construction) const {
  if (construction.Type == NewConstructionTypes::Wall) angle = _wall.AngleAt(position);
  if (construction.Type == NewConstructionTypes::WallDecor) angle = _wallDecor.AngleAt(position);
  return TurnedSize(construction.Size, angle);
}

bool NewBuildPreviewHelper::CheckPlace(const glm::vec3& position, float angle,
                                       const NewConstructionsValue& construction) {
  INewBuildHelper* const helper = Find(construction.Type);
  return helper && helper->CheckPlace(position, SizeAt(position, angle, construction));
}

engine::Box NewBuildPreviewHelper::RoomAt(const glm::vec3& position, float angle,
                                          const NewConstructionsValue& construction) {
  INewBuildHelper* const helper = Find(construction.Type);
  return helper ? helper->RoomAt(position, SizeAt(position, angle, construction)) : engine::Box{position};
}

std::string NewBuildPreviewHelper::WhyNot(const NewConstructionsValue& construction) {
  INewBuildHelper* const helper = Find(construction.Type);
  return helper ? helper->WhyNot() : "";
}

}  // namespace game::construction
