#include "game/progression/Skins.hpp"

#include <algorithm>

namespace game::progression {
namespace {

constexpr const char* kBoughtKey = "skins.buy.save";

}  // namespace

SkinsBuyManager::SkinsBuyManager() : _bought(_dataService.GetObject(kBoughtKey, SkinsBuy())) {}

bool SkinsBuyManager::IsBought(const std::string& skin) const {
  return std::count(_bought.Data.begin(), _bought.Data.end(), skin) > 0;
}

void SkinsBuyManager::SetBought(const std::string& skin) {
  if (IsBought(skin)) return;
  _bought.Data.push_back(skin);
  _dataService.SetObject(kBoughtKey, _bought);
  _dataService.Save(false);
}

std::vector<std::string> SkinsBuyManager::GetBoughtSkins(const std::string& buildingUid) const {
  std::vector<std::string> skins;
  for (const std::string& bought : _bought.Data)
    if (bought.starts_with(buildingUid + ".")) skins.push_back(bought.substr(buildingUid.size() + 1));
  return skins;
}

}  // namespace game::progression
