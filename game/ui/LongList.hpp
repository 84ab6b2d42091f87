// A list of any length in a scroll area. It makes only the rows that are seen and uses them again further
// down, so that the rest of the list costs nothing. `Widgets/LongList` is a complete template of such a list.
#pragma once

#include <functional>
#include <map>
#include <vector>

#include "engine/interface/Controls.hpp"

namespace game::ui {

class LongList : public engine::Component {
 public:
  using Fill = std::function<void(int place, engine::Object& row)>;

  void Inject(engine::Container& scene) { _scene = &scene; }

  /// `kinds` has an index into `_rows` for each row of the list. `fill` runs whenever a row comes into view.
  void Show(std::vector<int> kinds, Fill fill);
  void Refresh();  // fills the rows in view anew
  void ScrollTo(int place);
  void Lock(bool cond);  // true: scrolls to the top and stays there

 private:
  using Seen = std::map<int, engine::Ref<engine::Object>>;  // by index in the list

  void OnLateFrame() override { Follow(); }
  /// Shows the rows that have come into view, and hides those that have left it.
  void Follow();
  engine::Object& Take(int kind);
  void Leave(Seen::iterator row);
  float Passed() const;  // how much of the list lies above the view
  float HeightOf(int kind) const;

  engine::Ref<engine::ScrollArea> _area;
  std::vector<engine::Ref<engine::Object>> _rows;  // a template for each kind, at the top of the list
  float _spacing = 8;
  FIELDS(LongList, _area, _rows, _spacing)

  engine::Container* _scene = nullptr;
  std::vector<int> _kinds;
  std::vector<float> _tops;  // where each row begins, and last the end of the list
  Seen _seen;
  std::vector<std::vector<engine::Ref<engine::Object>>> _spare;  // unused rows, by kind
  Fill _fill;
};

}  // namespace game::ui
