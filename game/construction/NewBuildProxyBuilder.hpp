// What the rest of the game uses to build the player's dove.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/construction/NewBuild.hpp"

namespace game::progression {
class ISkinsSelector;
}
namespace game::stations {
struct IStationStarter;
class UIStationComponent;
}  // namespace game::stations
namespace game::world {
class DropContainersOnDoveManager;
class DublonChestWindowStarter;
}  // namespace game::world

namespace game::construction {

struct BuilderJson;
class BuilderPreviewManager;
class ConverterToNewBuild;
class INewBuildPreview;

class NewBuildProxyBuilder {
 public:
  NewBuildProxyBuilder();

  void PreviewShow(const std::string& uid, bool alwaysWrong);
  void SetSkin(const std::string& buildingUid);  // the skin that the player has chosen for this construction
  void PreviewHide();
  bool IsPreviewRight();
  /// Builds what the preview shows, then calls `onBuild`. For a sea chest a window opens first, in which the
  /// player has to confirm.
  void BuildFromPreview(std::function<void()> onBuild);

  void Build(const NewBuildValue& value) { _build.Build(value); }
  /// Builds the stored dove of the ordinary game or of the sandbox, or the dove that everybody begins with.
  void Load(bool isOrdinary);
  /// Takes over a dove of an older save.
  void Convert(const BuilderJson& data, bool isOrdinary);
  /// Deletes only the stored dove of the game that is being played, be it the ordinary game or the sandbox.
  void EraseAll() { _build.Erase(); }
  void Show(bool isShow) { _build.Show(isShow); }

 private:
  void CreateStartDove(bool withLotteryBox);
  void Rotate();
  void OnBuildNow(engine::Object& building, const NewBuildValue& value);
  void CreateStation(engine::Object& building, stations::UIStationComponent& station,
                     const NewBuildValue& value);

  INewBuild& _build = engine::Bound();
  INewBuildPreview& _buildPreview = engine::Bound();
  BuilderPreviewManager& _olderPreview = engine::Bound();
  const NewBuildSettings& _settings = engine::Bound();
  stations::IStationStarter& _stationManager = engine::Bound();
  ConverterToNewBuild& _converter = engine::Bound();
  engine::Container& _container = engine::Bound();
  world::DropContainersOnDoveManager* _dropContainersOnDove = engine::Bound();
  world::DublonChestWindowStarter* _dublonChestWindowStarter = engine::Bound();
  progression::ISkinsSelector& _skinsSelector = engine::Bound();
};

}  // namespace game::construction
