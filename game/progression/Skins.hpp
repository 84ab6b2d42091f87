// Colours that buildings of the dove can have. A skin's id is the name of its colour.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/core/DataService.hpp"

namespace game::progression {

/// Knows which skins the player owns.
class SkinsBuyManager {
 public:
  SkinsBuyManager();

  /// `skin` is the uid of the item: the building, a point and the skin's id, such as "Boat.White".
  bool IsBought(const std::string& skin) const;
  void SetBought(const std::string& skin);
  std::vector<std::string> GetBoughtSkins(const std::string& buildingUid) const;

 private:
  struct SkinsBuy {
    std::vector<std::string> Data;
    FIELDS(SkinsBuy, Data)
  };

  core::IDataService& _dataService = engine::Bound();
  SkinsBuy _bought;
};

}  // namespace game::progression
