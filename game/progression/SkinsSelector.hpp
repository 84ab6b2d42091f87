// Which skin the player has chosen for each construction.
#pragma once

#include <optional>

#include "engine/container/Bound.hpp"
#include "game/core/DataService.hpp"
#include "game/progression/SkinsData.hpp"

namespace game::progression {

/// Skins are counted from 1, in the order of the building's menu; 0 is its plain look.
class ISkinsSelector {
 public:
  virtual ~ISkinsSelector() = default;
  virtual int GetSelectedIndex(const std::string& buildingUid) = 0;
  virtual std::optional<SkinValue> GetSelected(const std::string& buildingUid) = 0;
  virtual void Select(const std::string& buildingUid, int indexSkin) = 0;
};

class SkinsSelectManager : public ISkinsSelector {
 public:
  SkinsSelectManager();

  int GetSelectedIndex(const std::string& buildingUid) override;
  std::optional<SkinValue> GetSelected(const std::string& buildingUid) override;
  void Select(const std::string& buildingUid, int indexSkin) override;

 private:
  struct SkinsSelectValue {
    std::string BuildingUid;
    int SkinIndex = 0;
    FIELDS(SkinsSelectValue, BuildingUid, SkinIndex)
  };
  struct SkinsSelect {
    std::vector<SkinsSelectValue> Data;
    FIELDS(SkinsSelect, Data)
  };
  SkinsSelectValue* Find(const std::string& buildingUid);

  core::IDataService& _dataService = engine::Bound();
  const SkinsData& _skinsData = engine::Bound();
  SkinsSelect _selected;
};

}  // namespace game::progression
