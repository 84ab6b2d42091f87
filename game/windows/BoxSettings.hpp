// What each opening of the lucky box, the strongbox and the army box costs.
#pragma once

#include <algorithm>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/base/Fields.hpp"

namespace game::windows {

struct BoxSetting {
  std::string Uid;
  std::vector<int> Costs;  // in dublons, for each opening; 0 is a film, below 0 is free
  int _videoSubstitute = 0;
  int TimeForRefresh = 0;  // seconds until the prizes change
  FIELDS(BoxSetting, Uid, Costs, _videoSubstitute, TimeForRefresh)

  int Get(int index) const { return Costs.at(index); }
  int Length() const { return static_cast<int>(Costs.size()); }
  void Set(std::vector<int> costs) { Costs = std::move(costs); }
};

struct BoxSettings {
  std::vector<BoxSetting> _settings;
  FIELDS(BoxSettings, _settings)

  BoxSetting& Get(const std::string& uid) {
    const auto box = std::find_if(_settings.begin(), _settings.end(),
                                  [&](const BoxSetting& each) { return each.Uid == uid; });
    if (box == _settings.end()) throw std::out_of_range("there is no box " + uid);
    return *box;
  }
};

}  // namespace game::windows
