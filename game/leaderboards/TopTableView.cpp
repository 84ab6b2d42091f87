#include "game/leaderboards/TopTableView.hpp"

#include "engine/scene/Describe.hpp"
#include "game/ui/Sprites.hpp"

namespace game::leaderboards {

COMPONENT(PlaceSetter)
COMPONENT(NameSetter)
COMPONENT(TopTableViewValue)
COMPONENT(TopTableView)

std::string ScoreText(int score) {
  constexpr const char* kNarrow = "\u00A0";  // a space at which no line breaks
  std::string text = std::to_string(std::abs(static_cast<std::int64_t>(score)));
  for (int place = static_cast<int>(text.size()) - 3; place > 0; place -= 3) text.insert(place, kNarrow);
  return (score < 0 ? "-" : "") + text;
}

void PlaceSetter::Set(int place) {
  constexpr int kTold = 100, kWithPicture = 3;
  _text->SetText(place == 0 ? "" : std::to_string(std::min(place, kTold)));
  const bool isWinner = place > 0 && place <= kWithPicture;
  ui::UISupport::SetSprite(_back, isWinner ? "rank_icon_" + std::to_string(place) : "");
}

void NameSetter::Set(const std::string& text, bool isFat) {
  _fat->Owner().SetActive(isFat);
  _ordinary->Owner().SetActive(!isFat);
  (isFat ? _fat : _ordinary)->SetText(text);
}

void TopTableViewValue::SetBack(bool isNormal) {
  _normal->SetActive(isNormal);
  _transparent->SetActive(!isNormal);
}

void TopTableViewValue::Set(const TopTableValue& row, bool isFat) {
  _place->Set(row.Place);
  _score->SetText(ScoreText(row.Score));
  _name->Set(row.Name, isFat);
}

void TopTableView::Set(const TopTableRows& list, const TopTableValue& my) {
  constexpr int kSeenAtOnce = 10, kBest = 3;
  _myCell->SetBack(true);
  _myCell->Select(my.Place > kSeenAtOnce);
  _myCell->Set(my, true);
  _cells->Show(std::vector<int>(list.size(), 0), [=](int place, engine::Object& row) {
    auto& cell = *row.Find<TopTableViewValue>();
    const TopTableValue& value = list[place];
    cell.SetBack(place % 2 == 0);
    cell.Select(value.Place == my.Place);
    cell.Set(value, value.Place <= kBest);
  });
}

}  // namespace game::leaderboards
