#include "game/story/DiaryManager.hpp"

#include <algorithm>

#include "engine/base/Log.hpp"
#include "game/core/SaveSwitches.hpp"
#include "game/map/PlayerPositionManager.hpp"

namespace game::story {
namespace {

constexpr const char* kPages = "diary.pages";

bool Contains(const std::vector<std::string>& list, const std::string& uid) {
  return std::ranges::find(list, uid) != list.end();
}

}  // namespace

DiaryManager::DiaryManager() { _happened.Listen(this, &DiaryManager::OnStatistics); }

void DiaryManager::Initialize() {
  if (core::SaveSwitches::SandboxEnabled) return;
  for (const DiaryPage& page : _pages.List)  // a life may be older than a page
    if (!page.Boxes.empty() && _statistics.IsLocalEntry(page.StartKey)) LayDown(page);
  ShowOpen();
}

void DiaryManager::OnStatistics(const std::string& key, int) {
  constexpr std::string_view kClosed = "CloseNote.";
  if (core::SaveSwitches::SandboxEnabled) return;
  if (key.starts_with(kClosed)) OnClosed(key.substr(kClosed.size()));
  for (const DiaryPage& page : _pages.List)
    if (page.StartKey == key && LayDown(page) && page.Boxes.empty()) Read(&page);
}

bool DiaryManager::LayDown(const DiaryPage& page) {
  Saved saved = _dataService.GetObject(kPages, Saved());
  if (Contains(saved.Waiting, page.Uid) || Contains(saved.Read, page.Uid)) return false;
  saved.Waiting.push_back(page.Uid);
  _dataService.SetObject(kPages, saved);
  return true;
}

void DiaryManager::OnClosed(const std::string& text) {
  Saved saved = _dataService.GetObject(kPages, Saved());
  if (std::erase(saved.Open, text) == 0) return;
  _dataService.SetObject(kPages, saved);
  _dataService.Save(false);
  ShowOpen();
}

void DiaryManager::ShowOpen() {
  const Saved saved = _dataService.GetObject(kPages, Saved());
  if (!saved.Open.empty()) _happened.Fire("OpenNote." + saved.Open.front(), 1);
}

const DiaryPage* DiaryManager::Waiting(const std::string& box, bool isAnywhere) const {
  const Saved saved = _dataService.GetObject(kPages, Saved());
  const core::MapPoint place = _position ? _position->PlayerPosition().Kelvar.Point : core::MapPoint();
  const auto isHere = [&](const DiaryPage& page) {
    return isAnywhere || page.Island == 0 || place == core::MapPoint{core::MapPointType::Island, page.Island};
  };
  const auto found = std::ranges::find_if(_pages.List, [&](const DiaryPage& page) {
    return Contains(page.Boxes, box) && Contains(saved.Waiting, page.Uid) && isHere(page);
  });
  return found == _pages.List.end() ? nullptr : &*found;
}

void DiaryManager::Open(const std::string& page) {
  const auto found = std::ranges::find(_pages.List, page, &DiaryPage::Uid);
  if (found == _pages.List.end()) return engine::LogError("the diary has no page " + page);
  if (!Contains(_dataService.GetObject(kPages, Saved()).Read, page)) Read(&*found);
}

void DiaryManager::Read(const DiaryPage* page) {
  if (!page) return;
  Saved saved = _dataService.GetObject(kPages, Saved());
  std::erase(saved.Waiting, page->Uid);
  saved.Read.push_back(page->Uid);
  if (!page->Text.empty()) saved.Open.push_back(page->Text);
  _dataService.SetObject(kPages, saved);
  _dataService.Save(false);
  if (!page->Text.empty()) ShowOpen();
  _statisticsAdd.Fire("record.get." + page->Uid, 1);
}

}  // namespace game::story
