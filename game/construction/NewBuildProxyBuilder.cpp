#include "game/construction/NewBuildProxyBuilder.hpp"

#include "engine/app/Script.hpp"
#include "engine/base/Numbers.hpp"
#include "engine/base/Text.hpp"
#include "engine/scene/Layers.hpp"
#include "engine/scene/Scenes.hpp"
#include "game/construction/ConverterToNewBuild.hpp"
#include "game/construction/NewBuildPreview.hpp"
#include "game/construction/PreviewFactory.hpp"
#include "game/construction/ReplaceSignals.hpp"
#include "game/player/CollectorNet.hpp"
#include "game/progression/SkinsSelector.hpp"
#include "game/stations/StationManager.hpp"
#include "game/world/DropContainerComponent.hpp"
#include "game/world/DublonChest.hpp"

namespace game::construction {
namespace {

const engine::script::Command kBuild("build UID X Z [ANGLE] [HEIGHT] [SKIN]",
                                     [](std::string uid, float x, float z, std::optional<float> angle,
                                        std::optional<float> height, std::optional<std::string> skin) {
                                       NewBuildValue value;
                                       value.Uid = uid;
                                       value.Position = {x, height.value_or(0), z};
                                       value.Angle.y = angle.value_or(0);
                                       value.Skin = skin.value_or("");
                                       engine::Scenes::Services().Get<NewBuildProxyBuilder>().Build(value);
                                     });

/// A line for each construction.
const engine::script::Report kDove("dove", [] {
  std::string all;
  for (const NewBuildFullValue& each : engine::Scenes::Services().Get<INewBuild>().GetAllBuildings()) {
    all += each.Value->Uid;
    for (int axis = 0; axis < 3; ++axis) all += " " + engine::NumberText(each.Value->Position[axis], 3);
    all += (each.Value->Skin.empty() ? "" : " " + each.Value->Skin) + "\n";
  }
  return all;
});

const char* SaveName(bool isOrdinary) {
  return isOrdinary ? NewBuildSaver::kOrdinary : NewBuildSaver::kSandbox;
}

}  // namespace

NewBuildProxyBuilder::NewBuildProxyBuilder() {
  auto& replaceSignals = engine::Bound<ReplaceSignals>();
  auto& source = engine::Bound<IConstructionSource>();
  _buildPreview.SetConstructionSource(source);
  _build.SetConstructionSource(source);
  replaceSignals.Rotate.Listen(this, &NewBuildProxyBuilder::Rotate);
  replaceSignals.Reset.Listen(this, &NewBuildProxyBuilder::PreviewHide);
  engine::Bound<BuildNow>().Listen(this, &NewBuildProxyBuilder::OnBuildNow);
}

void NewBuildProxyBuilder::PreviewShow(const std::string& uid, bool alwaysWrong) {
  _buildPreview.Show(uid, alwaysWrong);
  SetSkin(uid);
}

void NewBuildProxyBuilder::PreviewHide() {
  _buildPreview.Hide();
  _olderPreview.Hide();
}

bool NewBuildProxyBuilder::IsPreviewRight() { return _buildPreview.IsPreviewRight(); }
void NewBuildProxyBuilder::Rotate() { _buildPreview.Rotate(); }

void NewBuildProxyBuilder::SetSkin(const std::string& buildingUid) {
  const auto skin = _skinsSelector.GetSelected(buildingUid);
  _buildPreview.SetSkin(skin ? std::string(engine::NameOf(skin->Color)) : "");
}

void NewBuildProxyBuilder::BuildFromPreview(std::function<void()> onBuild) {
  const auto build = [this, onBuild, value = _buildPreview.GetPreview()] {
    _build.Build(value);
    if (onBuild) onBuild();
  };
  const std::string uid = _buildPreview.GetPreview().Uid;
  if (_dublonChestWindowStarter && engine::Contains(uid, "DublonChest"))
    _dublonChestWindowStarter->OpenFake(uid, [build] {
      if (ReplaceSignals::IsReplace) build();  // building may have ended while the window was open
    });
  else
    build();
}

void NewBuildProxyBuilder::Load(bool isOrdinary) {
  if (!_build.Load(SaveName(isOrdinary))) CreateStartDove(isOrdinary);
}

void NewBuildProxyBuilder::Convert(const BuilderJson& data, bool isOrdinary) {
  _build.Load(SaveName(isOrdinary));
  _converter.Convert(data);
}

void NewBuildProxyBuilder::CreateStartDove(bool withLotteryBox) {
  const auto build = [this](const char* uid, float x, float z) {
    NewBuildValue value;
    value.Uid = uid;
    value.Position = {x, 0, z};
    _build.Build(value);
  };
  for (const float x : {0.f, 1.5f, 3.f})
    for (const float z : {0.f, 1.5f, 3.f}) build("ThatchFoundation", x, z);
  if (!withLotteryBox) return;
  build("LotteryBox", 3, 3);
  build("LeadersBoard", 0, 0);
}

void NewBuildProxyBuilder::OnBuildNow(engine::Object& building, const NewBuildValue& value) {
  if (auto* const station = building.Find<stations::UIStationComponent>())
    CreateStation(building, *station, value);
  else if (value.Uid == "Torchlight")
    engine::Inject(_container, building);
  else if (auto* const drop = building.Find<world::DropContainerComponent>(); drop && _dropContainersOnDove)
    _dropContainersOnDove->Create(*drop, building, value);
}

void NewBuildProxyBuilder::CreateStation(engine::Object& building, stations::UIStationComponent& station,
                                         const NewBuildValue& value) {
  building.SetLayer(engine::LayerNumber(_settings.LayerForStation));
  station.Uid += "." + value.Unique;
  _stationManager.InitializeStation(station);
  if (auto* const collector = building.Find<player::CollectorController>()) collector->Uid = station.Uid;
  if (value.Uid == "Campfire" || value.Uid == "Furnace") engine::Inject(_container, building);
}

}  // namespace game::construction
