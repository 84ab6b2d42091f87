#include "game/world/DropContainerManager.hpp"

#include "engine/base/Log.hpp"
#include "engine/base/Numbers.hpp"
#include "engine/physics/Physics.hpp"
#include "game/analytics/AnalyticsManager.hpp"
#include "game/construction/ReplaceSignals.hpp"
#include "game/core/Lessons.hpp"
#include "game/core/LevelManager.hpp"
#include "game/hud/SceneMarkerSystem.hpp"
#include "game/player/Movement.hpp"
#include "game/progression/SkillEffectsManager.hpp"
#include "game/story/DiaryManager.hpp"
#include "game/world/DublonChest.hpp"
#include "game/world/Opening.hpp"

namespace game::world {
namespace {

using progression::SkillEffectsManager;
using progression::SkillEffectType;

constexpr float kReach = 2.2f;  // metres

/// Lets things be put into the first `cells` cells. The others stay as they are.
void Unblock(const items::IStorage& storage, int cells) {
  for (int place = 0; place < std::min(cells, storage.Length()); ++place)
    storage.Cells()[place]->SetBlocked(false);
}

void UnblockForPlayer(const Container& box) {
  Unblock(*box.ItemsToDrop, 10);
  if (box.AddDrop) Unblock(*box.AddDrop->ItemsDoubleBottom, 5);
}

}  // namespace

DropContainerManager::DropContainerManager() {
  engine::Bound<core::Pause>().Listen(this, &DropContainerManager::OnPause);
  engine::Bound<core::UnloadLevel>().Listen(this, &DropContainerManager::OnUnload);
  engine::Bound<core::OnPickupDropContainer>().Listen(this, &DropContainerManager::Open);
  engine::Bound<core::DestroyDropContainer>().Listen(this, &DropContainerManager::DestroyCurrent);
  engine::Bound<core::SharkAttacked>().Listen(this, &DropContainerManager::OnShark);
  auto& replace = engine::Bound<construction::ReplaceSignals>();
  replace.Init.Listen(this, &DropContainerManager::OnReplace);
  replace.Craft.Listen(this, &DropContainerManager::OnReplace);
  replace.Reset.Listen(this, &DropContainerManager::OnReplaceEnd);
}

void DropContainerManager::OnUnload() {
  SaveCurrentContainer();
  _containers.clear();
}

DropContainerModel::Entries DropContainerManager::RollLoot(const DropContainerModel& row) const {
  DropContainerModel::Entries entries = row.TypeDropContainer == TypeDropContainers::DublonChest
                                            ? DropGroupManager::GetRandomDrop(row)
                                            : row.Content.GetEntries();
  if (static_cast<int>(entries.size()) >= row.Content.MaxCommon) return entries;
  for (const auto& [group, effect] : {std::pair(items::ThingGroup::Food, SkillEffectType::ChanceFood),
                                      std::pair(items::ThingGroup::Meat, SkillEffectType::ChanceMeat)}) {
    const bool hasOne = std::ranges::any_of(
        entries, [&](const items::ItemEntry& entry) { return _items.Get(entry.Name).Group == group; });
    const items::ItemEntry* const more = _dropContainers.GetItemFromGroupInContainer(row.Uid, group);
    if (hasOne || !more || !SkillEffectsManager::IsSkillEffectInRandomRange(effect)) continue;
    entries.push_back(*more);
    break;
  }
  return entries;
}

ContainerRef DropContainerManager::Make(const std::string& uid, const DropContainerModel& row) {
  const std::string& below = row.AddDrop.DoubleBottomContainerUid;
  auto box = std::make_shared<Container>(
      uid, row, RollLoot(row),
      below.empty() ? DropContainerModel::Entries() : _dropContainers.Get(below).Content.GetEntries());
  for (const items::CellRef& cell : box->ItemsToDrop->Cells())
    if (cell->Thing() && cell->Thing()->Group == items::ThingGroup::Skin &&
        SkillEffectsManager::IsSkillEffectInRandomRange(SkillEffectType::PickSkin))
      cell->Add(1);
  return box;
}

ContainerRef DropContainerManager::Register(engine::Object& object, ContainerRef box, ui::Action onOpen) {
  _containers[object.Id()] = {object, box, std::move(onOpen)};
  _change.Fire(_containers);
  return box;
}

ContainerRef DropContainerManager::CreateContainer(engine::Object& object) {
  if (auto* const component = object.Find<DropContainerComponent>())
    return CreateContainer(*component, false);
  engine::LogError("Нет компонента на объекте!");
  return nullptr;
}

ContainerRef DropContainerManager::CreateContainer(DropContainerComponent& component, bool withMarker,
                                                   ui::Action onOpen, bool isButtonDouble) {
  const ContainerRef box = Make(component.Uid, _dropContainers.Get(component));
  box->IsDoubled = !isButtonDouble;
  if (withMarker) Mark(component);
  return Register(component.Owner(), box, std::move(onOpen));
}

ContainerRef DropContainerManager::CreateContainer(DropContainerComponent& component,
                                                   const std::optional<Stored>& stored) {
  if (const ContainerRef known = Get(component.Owner())) return known;
  return CreateContainer(_dropContainers.Get(component).Uid, component.Owner(), stored);
}

ContainerRef DropContainerManager::CreateContainer(const std::string& uid, engine::Object& object,
                                                   const std::optional<Stored>& stored) {
  if (Get(object)) return nullptr;
  const ContainerRef box = Make(uid, _dropContainers.Get(uid));
  if (stored) {
    box->FillStorage(stored->Items);
    box->FillStorageDoubleBottom(stored->ItemsDoubleBottom);
    box->AddDrop->IsDoubleBottomOpen = stored->IsDoubleBottomOpen;
    box->AddDrop->DoubleBottomVideoShown = stored->VideoShown;
  }
  return Register(object, box);
}

ContainerRef DropContainerManager::CreatePlayerDrop(DropContainerComponent& component,
                                                    const std::vector<items::ItemForAdd>& items,
                                                    std::function<void(int)> onGet) {
  _onGet = std::move(onGet);
  Mark(component);
  return Register(component.Owner(), std::make_shared<Container>(component.Uid, items));
}

void DropContainerManager::Mark(DropContainerComponent& component) {
  _sceneMarkers.AddStation({.Root = component.Owner(),
                            .LayerPoint = component.Owner().Position(),
                            .OnClick =
                                [this, box = engine::Ref(component)] {
                                  if (box) Open(*box);
                                },
                            .Icon = "hand_icon"},
                           false, 0.5f);
}

ContainerRef DropContainerManager::Get(const engine::Object& object) const {
  const auto found = _containers.find(object.Id());
  return found == _containers.end() ? nullptr : found->second.Box;
}

bool DropContainerManager::MayOpen(const DropContainerComponent& component) const {
  if (_isSharkAttackedNow || _isReplace) return false;
  const bool isLesson =
      component.Uid == "TutorFurnace" || component.Uid == "TutorRainCatcher" || component.Uid == "TutorChest";
  return !isLesson || *core::Lessons::REMOTE_DOVE_MAY_DROP;
}

void DropContainerManager::Refuse() const {
  if (!_isReplace) _alertsShow.Fire(_isSharkAttackedNow ? "SharkFirst" : "LessonFirst");
}

bool DropContainerManager::IsOverboard(const engine::Object& box) const {
  constexpr float kFloor = 0.6f, kBeside = 1.7f;  // metres: above the water, and from the edge of a floor
  auto* const player = _scene.Try<player::Movement>();
  if (_place->Value() != core::PositionType::Anchor || box.Position().y > kFloor || !player ||
      player->IsSwimming() || glm::distance(player->Position(), box.Position()) <= kReach)
    return false;
  return engine::physics::OverlapSphere(box.Position(), kBeside, {"Foundation"}).empty();
}

void DropContainerManager::Open(DropContainerComponent& component) {
  if (_isPause) return;
  if (!MayOpen(component)) return Refuse();
  if (IsOverboard(component.Owner())) return _alertsShow.Fire("SwimThere");
  constexpr float kTurn = 0.2f;
  _forOpen = component.Owner();
  const glm::vec3 place = component.Owner().Position();
  auto* const movement = _scene.Try<player::Movement>();
  if (!movement)
    engine::LogError("[DropContainerManager] Movement == null !!! Container uid = " + component.Uid);
  if (movement && glm::distance(movement->Position(), place) > kReach)
    _autoMove.Fire(place, kReach, kTurn, [this] { OpenNow(); });
  else
    OpenNow();
}

void DropContainerManager::OpenNow() {
  const ContainerRef box = _forOpen ? Get(*_forOpen) : nullptr;
  if (!box) return;
  auto* const opening = box->IsOpenAnimation ? _scene.Try<Opening>() : nullptr;
  if (opening)
    opening->Run([this] { ShowOpened(); });
  else
    ShowOpened();
}

void DropContainerManager::ShowOpened() {
  const auto found = _forOpen ? _containers.find(_forOpen->Id()) : _containers.end();
  if (found == _containers.end()) return;
  const auto [object, box, onOpen] = found->second;
  Current = box;
  _currentObject = object;
  if (!IsRecord(box->TypeDropContainer)) _screenStateChange.Fire(core::ScreenState::Backpack);
  if (box->TypeDropContainer != TypeDropContainers::DublonChest) _sceneMarkers.ChangeForDrop(*_currentObject);
  TellTutorial();
  AddDiaryRecord();
  UnblockForPlayer(*box);
  ui::Do(onOpen);
  switch (box->TypeDropContainer) {
    case TypeDropContainers::Close:
      return _transitions.CloseDrop.Fire();
    case TypeDropContainers::ArmyBox:
      return _transitions.ArmyBox.Fire();
    case TypeDropContainers::Main:
      return _transitions.MainBox.Fire(box);
    case TypeDropContainers::Record1:
    case TypeDropContainers::Record2:
      return ReadDiary();
    case TypeDropContainers::DublonChest:
      return _dublonChest.Open(*_currentObject, box->Uid,
                               [this](engine::Object& chest) { OpenDublonChestAfterEndTime(chest); });
    default:
      _transitions.Backpack.Fire("DropContainer");
  }
}

void DropContainerManager::TellTutorial() {
  constexpr int kTold = 3;
  if (Current->TypeDropContainer == TypeDropContainers::Standart && _currentBoxInTutorial <= kTold)
    _analytics.Event("island.drop.collect." + std::to_string(_currentBoxInTutorial++));
  if (Current->TypeDropContainer == TypeDropContainers::Enemy) _analytics.Event("island.spider.drop.collect");
}

void DropContainerManager::AddDiaryRecord() {
  if (!_diary.IsNeedAddDiaryRecord(Current->Uid)) return;
  const std::string record = _diary.GetItemForDrop(Current->Uid);
  if (!Current->ItemsToDrop->Find(record)) Current->AddItem(record, 0);
}

void DropContainerManager::ReadDiary() {
  for (const items::CellRef& cell : Current->ItemsToDrop->Cells()) {
    if (!cell->Thing() || cell->Thing()->Kind != items::ThingClass::DiaryRecord) continue;
    _diary.UseDiaryRecord();
    cell->Reset();
  }
  _currentObject->SetLayer(0);  // taps pass the object from now on
}

void DropContainerManager::OpenDublonChestAfterEndTime(engine::Object& object) {
  _forOpen = object;
  Current = Get(object);
  if (!Current) return;
  _currentObject = object;
  _screenStateChange.Fire(core::ScreenState::Backpack);
  _transitions.Backpack.Fire("DropContainer");
}

void DropContainerManager::AddItemsToContainer(const engine::Object& object,
                                               const std::vector<std::string>& items,
                                               const std::vector<int>& durabilities) {
  const ContainerRef box = Get(object);
  if (!box)
    return engine::LogError("Некуда сложить вещи, для объекта " + object.Name() + " не создан котейнер");
  for (size_t i = 0; i < items.size(); ++i)
    box->AddItem(items[i], i < durabilities.size() ? durabilities[i] : 0);
  Container::BlockEmpty(*box->ItemsToDrop);
}

void DropContainerManager::Remove(int object) {
  if (_containers.erase(object) > 0) _change.Fire(_containers);
}

void DropContainerManager::Destroy(const Container& container) {
  const auto found = std::ranges::find_if(
      _containers, [&](const auto& each) { return each.second.Box.get() == &container; });
  if (found == _containers.end() || !found->second.Root) return;
  _removeDropContainer.Fire();
  Destroy(*found->second.Root);
}

void DropContainerManager::Destroy(engine::Object& object) {
  _containers.erase(object.Id());
  _sceneMarkers.Delete(object);
  if (auto* const component = object.Find<DropContainerComponent>()) {
    const std::string& uid = component->Uid;
    constexpr std::string_view kCorpse = "PlayerCorpse_";
    const auto corpse =
        uid.starts_with(kCorpse) ? engine::ToNumber<int>(uid.substr(kCorpse.size())) : std::nullopt;
    if (_onGet && corpse) _onGet(*corpse);
    component->Destroy();
  }
  if (object.Tag() == "DropContainer" || object.Tag() == "Enemy") object.Destroy();
  _change.Fire(_containers);
}

void DropContainerManager::DestroyCurrent() {
  if (Current) Destroy(*Current);
}

void DropContainerManager::LightDestroy(const engine::Object& object) { Remove(object.Id()); }

void DropContainerManager::FullDestroy(DropContainerComponent& component) {
  engine::Object& object = component.Owner();
  object.Destroy();
  Remove(object.Id());
}

void DropContainerManager::DestroyMarker(const std::string& uid) {
  std::erase_if(_containers, [](const auto& each) { return !each.second.Root; });
  const auto found =
      std::ranges::find_if(_containers, [&](const auto& each) { return each.second.Box->Uid == uid; });
  if (found == _containers.end()) return;
  _sceneMarkers.Delete(*found->second.Root);
  Remove(found->first);
}

void DropContainerManager::Break(Container& container) {
  container.TypeDropContainer = TypeDropContainers::Standart;
  container.IsDoubled = false;
}

void DropContainerManager::Clear(const std::string& uid) {
  for (const auto& [id, lootable] : _containers)
    if (lootable.Box->Uid == uid) lootable.Box->ItemsToDrop->Clear(true);
}

bool DropContainerManager::IsDiaryDropActive(const std::string& uid) const {
  const DropContainerModel& row = _dropContainers.Get(uid);
  return !IsRecord(row.TypeDropContainer) || _diary.IsDiaryDropActive(row.Uid);
}

bool DropContainerManager::IsTaken(const std::string& uid) const {
  return _dropContainers.Get(uid).TypeDropContainer == TypeDropContainers::Record1 &&
         _diary.StateOf(uid) == story::DiaryValueState::Taken;
}

void DropContainerManager::SaveCurrentContainer() {
  if (_currentObject && Current && Get(*_currentObject) == Current)
    _closeDropContainer.Fire(_currentObject, *Current);
}

}  // namespace game::world
