#include "game/map/MapIslandGenerator.hpp"

#include <glm/common.hpp>

#include "engine/base/Log.hpp"
#include "engine/graphics/Effects.hpp"
#include "engine/graphics/Model.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/Template.hpp"
#include "game/ui/Buttons.hpp"

namespace game::map {

constexpr float kDove = 3;  // radius of a dove or an anchor on the map

COMPONENT(UIMapButton)
COMPONENT(MarkerButton)
COMPONENT(BotView)
COMPONENT(MapIslandGenerator)

void UIMapButton::OnPointerDown(engine::PointerEvent&) {
  _timeToNoClick = engine::clock::Real() + CLICK_TIME;
  if (_press) _press(true);
}

void UIMapButton::OnPointerUp(engine::PointerEvent& event) {
  if (_press) _press(false);
  // The finger may have gone up just after the frame before, which is long ago on a slow machine.
  const double earliest = engine::clock::Real() - engine::clock::RealDelta();
  const bool isTap = earliest <= _timeToNoClick && !event.dragging;
  if (isTap && !ui::UISimpleButton::IsPressed) ui::Do(_callback);
}

void MarkerButton::Visible(bool on) const {
  for (auto* const sign : Owner().FindAllBelow<engine::WorldSprite>(engine::Search::InactiveToo))
    sign->SetEnabled(on);
}

void MapIslandGenerator::Inject(const IslandsSystem& islandsSystem, const save::GameDataSaver& story) {
  _islandsSystem = &islandsSystem;
  _story = &story;
}

bool MapIslandGenerator::IsKnown(const core::MapPoint& point) const {
  const ModelIsland* const model = _islandsSystem->Find(point);
  return model && model->IsKnown(*_story);
}

glm::vec3 MapIslandGenerator::ToWorld(const glm::vec2& center) const {
  return Owner().Position() + glm::vec3(center.x, 0, center.y);
}

glm::vec3 MapIslandGenerator::GetPosition(const core::MapPoint& point, PlacementType placement) const {
  const ModelIsland* const model = _islandsSystem->Find(point);
  if (!model) {
    engine::LogError("the map has no " + std::string(engine::NameOf(point.Type)) + " " +
                     std::to_string(point.Id));
    return Owner().Position();
  }
  const float away = std::max(model->Size, kDove) + 2;
  switch (placement) {
    case PlacementType::Pier:
      return ToWorld(model->Pier);
    case PlacementType::Bottom:
      return ToWorld(model->Center - glm::vec2(0, away));
    case PlacementType::Up:
      return ToWorld(model->Center + glm::vec2(0, away));
    default:
      return ToWorld(model->Center);
  }
}

void MapIslandGenerator::Initialize() {
  if (!_buttons.empty()) return;
  glm::vec3 min(INFINITY), max(-INFINITY);
  for (const ModelIsland& point : _islandsSystem->Points()) {
    const core::MapPoint place{point.Point, point.Id};
    min = glm::min(min, ToWorld(point.Center));
    max = glm::max(max, ToWorld(point.Center));
    if (point.Point == core::MapPointType::Island) MakeIsland(point);
    if (point.Point != core::MapPointType::PlayerAnchor) continue;
    engine::Object& anchor = engine::Copy(*_anchor, _onMapObjects);
    anchor.SetPosition(ToWorld(point.Center));
    anchor.SetActive(true);
    MakeButton(anchor, place, kDove);
  }
  _sea = {(min + max) / 2.f, (max - min) / 2.f + glm::vec3(10, 1, 10)};
  _viewController->Mover().SetMinMaxCoords(min, max);
}

/// Makes the island as large on the map as the table of places says, whatever the size of its model.
void MapIslandGenerator::MakeIsland(const ModelIsland& island) {
  engine::Object& place = engine::Object::Make(std::string(engine::NameOf(island.Type)), _onMapObjects);
  place.SetPosition(ToWorld(island.Center));
  MakeButton(place, {island.Point, island.Id}, island.Size);
  engine::Object* const look = engine::FindLook("IslandSprites/" + place.Name());
  if (!look) return;
  const engine::Box bounds = engine::BoundsOf(*look);
  engine::Object& land = engine::Copy(*look, &place);
  land.SetLocalScale(glm::vec3(island.Size / std::max(bounds.half.x, bounds.half.z)));
}

/// Makes two buttons: the place itself, and the icon above the place.
void MapIslandGenerator::MakeButton(engine::Object& place, const core::MapPoint& point, float radius) {
  constexpr float kPicture = 2.7f;
  engine::Object& picture = engine::Object::Make("Picture", &place);
  picture.SetPosition(GetPosition(point, PlacementType::Up));
  picture.SetLayer(engine::LayerNumber("Marker"));
  place.SetLayer(engine::LayerNumber(point.Type == core::MapPointType::Island ? "ColliderBarier" : "Marker"));
  for (const auto& [object, size] : {std::pair(&place, radius), std::pair(&picture, kPicture)}) {
    auto& ground = object->Add<engine::BoxCollider>();
    ground.SetTrigger(true);
    ground.SetSize({2 * size, 2, 2 * size});
    _buttons.emplace_back(point, object->Add<UIMapButton>());
  }
}

/// Shows the known islands and anchors. Unknown islands keep their colliders, because boats sail around them.
void MapIslandGenerator::ShowPlaces() {
  for (const auto& [point, button] : _buttons) {
    if (point.Type == core::MapPointType::PlayerAnchor) button->Owner().SetActive(IsKnown(point));
    if (point.Type == core::MapPointType::Island)
      for (engine::Object* const land : button->Owner().Children()) land->SetActive(IsKnown(point));
  }
}

const engine::GridGraph& MapIslandGenerator::Water() {
  if (_water) return *_water;
  constexpr float kCell = 1.5f;
  const bool isOpen = IsOpen();
  Owner().SetActive(true);  // the scan finds only active colliders
  Initialize();
  _water = engine::GridGraph::Scan(_sea, kCell, {"ColliderBarier"});
  Owner().SetActive(isOpen);
  return *_water;
}

void MapIslandGenerator::Show(bool show) {
  if (show == IsOpen()) return;
  Owner().SetActive(show);
  if (show) {
    Initialize();
    ShowPlaces();
  }
  _viewController->Show(show);
}

void MapIslandGenerator::CreateBots(const std::vector<MultiBot>& bots) {
  std::erase_if(_buttons, [](const auto& each) {
    const bool isBot = each.first.Type == core::MapPointType::EnemyAnchor;
    if (isBot && each.second) each.second->Owner().Destroy();
    return isBot;
  });
  for (const MultiBot& bot : bots) {
    const core::MapPoint point{core::MapPointType::EnemyAnchor, bot.DoveOnMap};
    engine::Object& dove = engine::Copy(_enemyPrefab->Owner(), _onMapObjects);
    dove.SetPosition(GetPosition(point, PlacementType::Center));
    dove.SetActive(true);
    dove.Find<BotView>()->SetInfo(bot.IsDoveLooted);
    MakeButton(dove, point, kDove);
  }
}

void MapIslandGenerator::ListenButton(const std::function<void(const core::MapPoint&)>& onClick) {
  for (const auto& [point, button] : _buttons)
    if (IsKnown(point)) button->Listen(onClick, point);
}

void MapIslandGenerator::Unlisten() {
  for (const auto& [point, button] : _buttons) button->Unlisten();
}

}  // namespace game::map
