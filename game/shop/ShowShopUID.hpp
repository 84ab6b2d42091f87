// Writes products and their prices over the screen, to check the shop. Only scripts use this.
#pragma once

#include <deque>

#include "engine/interface/Controls.hpp"

namespace game::shop {

class ShowShopUID : public engine::Component {
 public:
  void ShowUid(const std::string& uid, const std::string& price);

 private:
  void OnFrame() override;
  void Refresh();

  float _maxTimeShow = 10;  // seconds after the last line
  std::vector<engine::Ref<engine::Label>> _lines;
  FIELDS(ShowShopUID, _maxTimeShow, _lines)

  std::deque<std::string> _prices;
  double _timeShow = 0;  // the game time at which the lines vanish; 0: no lines
};

}  // namespace game::shop
