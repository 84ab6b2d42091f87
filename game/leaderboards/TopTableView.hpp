// A table of the best, and the player's own row below it.
#pragma once

#include "game/leaderboards/TopTable.hpp"
#include "game/ui/LongList.hpp"

namespace game::leaderboards {

/// The score as "1 234 567", without line breaks inside.
std::string ScoreText(int score);

class PlaceSetter : public engine::Component {
 public:
  /// Shows a place. Places after 100 appear as 100, and 0 as nothing.
  void Set(int place);

 private:
  engine::Ref<engine::Image> _back;  // rank icon of the first three places
  engine::Ref<engine::Label> _text;
  FIELDS(PlaceSetter, _back, _text)
};

class NameSetter : public engine::Component {
 public:
  void Set(const std::string& text, bool isFat);

 private:
  engine::Ref<engine::Label> _ordinary, _fat;
  FIELDS(NameSetter, _ordinary, _fat)
};

class TopTableViewValue : public engine::Component {
 public:
  void SetBack(bool isNormal);
  void Select(bool isSelected) { _selected->SetActive(isSelected); }
  void Set(const TopTableValue& row, bool isFat);

 private:
  engine::Ref<PlaceSetter> _place;
  engine::Ref<engine::Label> _score;
  engine::Ref<NameSetter> _name;
  engine::Ref<engine::Object> _normal, _transparent, _selected;
  FIELDS(TopTableViewValue, _place, _score, _name, _normal, _transparent, _selected)
};

class TopTableView : public engine::Component {
 public:
  void Set(const TopTableRows& list, const TopTableValue& my);

 private:
  engine::Ref<ui::LongList> _cells;
  engine::Ref<TopTableViewValue> _myCell;
  FIELDS(TopTableView, _cells, _myCell)
};

}  // namespace game::leaderboards
