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

void DiaryManager::OnStatistics(const std::string& key, int) {
  if (core::SaveSwitches::SandboxEnabled) return;
  for (const DiaryPage& page : _pages.List) {
    if (page.StartKey != key) continue;
    Saved saved = _dataService.GetObject(kPages, Saved());
    if (Contains(saved.Waiting, page.Uid) || Contains(saved.Read, page.Uid)) continue;
    saved.Waiting.push_back(page.Uid);
    _dataService.SetObject(kPages, saved);
    if (page.Boxes.empty()) Read(&page);
  }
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
  _dataService.SetObject(kPages, saved);
  _dataService.Save(false);
  if (!page->Text.empty()) _happened.Fire("OpenNote." + page->Text, 1);
  _statisticsAdd.Fire("record.get." + page->Uid, 1);
}

}  // namespace game::story
