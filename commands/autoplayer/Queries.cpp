#include "commands/autoplayer/Queries.hpp"

#include <algorithm>

#include "engine/app/ScriptObjects.hpp"
#include "engine/base/Text.hpp"
#include "engine/graphics/Camera.hpp"
#include "engine/scene/World.hpp"
#include "game/construction/ReplaceSignals.hpp"
#include "game/enemies/EnemyFabric.hpp"
#include "game/items/ContainersFactory.hpp"
#include "game/items/EquipmentSlots.hpp"
#include "game/items/ItemGenerator.hpp"
#include "game/items/PlayerBackpacksManager.hpp"
#include "game/map/PlayerPositionManager.hpp"
#include "game/player/Characteristics.hpp"
#include "game/player/FloatingItemsManager.hpp"
#include "game/player/PlayerManager.hpp"
#include "game/progression/SkillPurchase.hpp"
#include "game/quests/InteractableSelecter.hpp"
#include "game/quests/QuestManager.hpp"
#include "game/stations/Production.hpp"
#include "game/stations/RecipeRules.hpp"
#include "game/stations/UIStationComponent.hpp"
#include "game/ui/WindowBases.hpp"

namespace autoplayer {

using namespace game;

bool IsWindowOpen() { return GetService<ui::WindowsController>().OpenWindows() > 1; }
std::string OpenWindow() {
  for (const auto* const window : engine::World::FindAll<ui::AbstractWindowPrefab>())
    if (window->Owner().IsActive() && !window->Owner().Name().starts_with("DamageShow"))
      return window->Owner().Name();
  return "nothing to be seen";
}
std::string OpenOffer() {
  for (const auto* const window : engine::World::FindAll<ui::SlidingWindowPrefab>())
    if (engine::Contains(window->Owner().Name(), "Offer"))
      return window->Owner().At("Main/Panel/Header")->Find<engine::Label>()->GetText();
  return "";
}
bool IsBuilding() { return construction::ReplaceSignals::IsReplace; }
bool IsInGame() {
  return engine::Scenes::ActiveName() == "Game" && !engine::Scenes::IsLeaving() &&
         quests::QuestManager::IsLoaded;
}

int Level() { return GetService<player::PlayerManager>().GetPlayerJson()->Level + 1; }

std::string Place() {
  const core::MovableMapThing player = GetService<map::PlayerPositionManager>().PlayerPosition().Kelvar;
  if (player.InMove) return "sea";
  if (player.Point.Type == core::MapPointType::PlayerAnchor) return "home";
  return std::string(engine::NameOf(player.Point.Type)) + " " + std::to_string(player.Point.Id);
}

std::set<std::string> Built() {
  std::set<std::string> built;
  for (const auto& building : GetService<construction::INewBuild>().GetAllBuildings())
    built.insert(building.Value->Uid);
  return built;
}

bool IsCrowded() {
  constexpr double kAround = 8, kEach = 2.2;
  int floors = 0;
  for (const auto& building : GetService<construction::INewBuild>().GetAllBuildings())
    floors += building.Value->Uid == "ThatchFoundation";
  return floors < kAround + kEach * std::ssize(GetService<stations::StationManager>().GetAllStations());
}

std::set<std::string> RunningQuests() {
  std::set<std::string> running;
  for (const quests::QuestEntry& quest : GetService<quests::QuestManager>().Started())
    if (!quest.Row->Quiet && quest.State != quests::QuestState::Done) running.insert(quest.Uid);
  return running;
}

bool IsAskedFor(const std::string& deeds) {
  return std::ranges::any_of(GetService<quests::QuestManager>().Started(),
                             [&](const quests::QuestEntry& quest) {
                               return !quest.Row->Quiet && quest.State != quests::QuestState::Done &&
                                      quest.Row->Conditions.front().Key.starts_with(deeds);
                             });
}

std::map<std::string, int> Carried() {
  std::map<std::string, int> carried;
  for (const auto& cell : GetService<items::PlayerBackpacksManager>().GetLargeBackpack()->Storage->Cells())
    if (cell->Thing()) carried[cell->Thing()->GetUid()] += cell->Quantity();
  return carried;
}

int Count(const std::string& thing) {
  return GetService<items::PlayerBackpacksManager>().GetLargeBackpack()->Count({thing});
}

bool Owns(const std::string& thing) {
  const auto isThere = [&](const items::CellRef& cell) { return cell->Contains(thing); };
  auto& factory = GetService<items::ContainersFactory>();
  return Count(thing) > 0 || std::ranges::any_of(factory.Belt()->Cells(), isThere) ||
         std::ranges::any_of(factory.Equipment()->Cells(), isThere);
}

bool Wears(items::ThingClass kind) {
  return std::ranges::any_of(GetService<items::ContainersFactory>().Equipment()->Cells(),
                             [=](const auto& cell) { return cell->Thing() && cell->Thing()->Kind == kind; });
}

std::string NewClothes(const std::map<std::string, int>& things) {
  using enum items::ThingClass;
  const auto& worn = GetService<items::ContainersFactory>().Equipment()->Cells();
  int place = 0;
  for (const items::ThingClass kind : {Hat, Cape, Pants, Boots}) {
    const items::Item* const old = worn[place++]->Thing();
    for (const auto& [thing, number] : things)
      if (const items::Item& item = Things().Get(thing);
          item.Kind == kind && item.Cost > (old ? old->Cost : -1))
        return thing;
  }
  return "";
}

std::string NewBag() {
  const items::Cell& worn =
      *GetService<items::ContainersFactory>().Belt()->Cells()[items::BeltSlot::kBackpack];
  for (const char* const bag : {"BigBackpack", "StartBackpack"}) {
    if (worn.Contains(bag)) return "";
    if (Carried().contains(bag)) return bag;
  }
  return "";
}

std::string NewSkill() {
  const auto& purchase = GetService<progression::SkillPurchase>();
  for (const progression::SkillValue& skill : GetService<const progression::SkillsData>().Get())
    if (purchase.IsReady(skill)) return skill.Uid;
  return "";
}

int FreePockets() {
  const auto& cells = GetService<items::PlayerBackpacksManager>().GetLargeBackpack()->Storage->Cells();
  return int(std::ranges::count_if(cells, [](const items::CellRef& cell) { return cell->IsEmpty(); }));
}

bool IsLaden() { return FreePockets() == 0; }

int Feeling(const std::string& characteristic) {
  return GetService<player::ICharacteristicManager>().GetCharacteristic(characteristic)->Value();
}

const items::Items& Things() { return GetService<items::Items>(); }

bool IsFree(const items::Recipe& recipe) {
  return GetService<stations::RecipeRules>().IsFreeInLesson(recipe.Result.Thing.Uid);
}

bool IsOpen(const items::Recipe& recipe) {
  const auto& rules = GetService<stations::RecipeRules>();
  return IsFree(recipe) || (rules.IsLevelEnough(recipe) && rules.IsNecessaryBuilding(recipe));
}

glm::vec3 Eyes() { return engine::Camera::Main()->Owner().Position(); }

namespace {

/// The average worth of what a floating thing of this kind gives.
float Worth(const std::string& floating, const std::function<float(const std::string&)>& worth) {
  const items::PickableRandom* const kind = GetService<items::ItemGenerator>().Get(floating);
  float sum = 0, chances = 0;
  for (const items::ItemEntry& entry : kind ? kind->Items : std::vector<items::ItemEntry>()) {
    if (!entry.IsOpen()) continue;
    chances += entry.Chance;
    if (!entry.IsSpecial) sum += entry.Chance * worth(entry.Name);
  }
  return chances > 0 ? sum / chances * float(kind->MinCommon) : 1;
}

}  // namespace

engine::Object* Afloat(const std::function<float(const std::string&)>& worth) {
  constexpr float kNearest = 5, kFarthest = 13;  // metres
  engine::Object* best = nullptr;
  float most = 0;
  for (const auto& item : GetService<player::FloatingItemsManager>().Items) {
    if (!item || !item->IsEnabled()) continue;
    const glm::vec3 way = item->Owner().Position() - Eyes();
    const float distance = glm::length(way);
    if (way.z < 1 || distance < kNearest || distance > kFarthest) continue;
    const float worthOfIt = Worth(item->Uid, worth);
    if (worthOfIt <= most) continue;
    most = worthOfIt;
    best = &item->Owner();
  }
  return best;
}

bool Floats(const std::string& thing) {
  const auto& generator = GetService<items::ItemGenerator>();
  return std::ranges::any_of(generator.GetPickableUids(), [&](const std::string& uid) {
    const auto& items = generator.Get(uid)->Items;
    return std::ranges::count(items, thing, &items::ItemEntry::Name) > 0;
  });
}

engine::Object* Station(const std::string& name) {
  for (const auto* const station : engine::World::FindAll<stations::UIStationComponent>())
    if (!station->Uid.empty() && (station->Station == name || station->Uid == name)) return &station->Owner();
  return nullptr;
}

namespace {

void KeepNearer(engine::Object*& nearest, engine::Object& other, float within) {
  const float distance = glm::distance(other.Position(), Eyes());
  if (distance < within && (!nearest || distance < glm::distance(nearest->Position(), Eyes())))
    nearest = &other;
}

}  // namespace

engine::Object* Enemy() {
  constexpr float kNear = 3;  // metres
  engine::Object* nearest = nullptr;
  for (enemies::IEnemyManager* const enemy : GetService<enemies::EnemyFabric>().GetManagers())
    if (engine::Object* const body = enemy->IsAlive() ? enemy->GetObject() : nullptr)
      KeepNearer(nearest, *body, kNear);
  return nearest;
}

std::optional<glm::vec2> Control(const std::string& uid) {
  for (const auto* const control : engine::World::FindAll<quests::InteractableComponent>()) {
    if (control->ComponentUid() != uid || !control->IsRunning()) continue;
    const auto point = engine::script::PointOf(control->Owner());
    if (point && !engine::script::CoverOf(control->Owner(), *point)) return point;
  }
  return std::nullopt;
}

std::string Hand() {
  for (const auto* const hand : engine::World::FindAll<quests::InteractableSelecter>())
    if (hand->Target()) return hand->Target()->ComponentUid();
  return "";
}

}  // namespace autoplayer
