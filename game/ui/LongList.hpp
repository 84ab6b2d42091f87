// A list of any length in a scroll area. It makes only the rows that are seen and uses them again further
// down, so that the rest of the list costs nothing. `Widgets/LongList` has one with everything wired.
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

  /// Each row is of one of the kinds in `Rows`. A row is filled whenever it comes into view.
  void Show(std::vector<int> kinds, Fill fill);
  void Refresh();  // fills those in view anew
  void ScrollTo(int place);
  void Lock(bool cond);  // at the top

 private:
  using Seen = std::map<int, engine::Ref<engine::Object>>;  // by place

  void OnLateFrame() override { Follow(); }
  /// The rows in view are there, and no others.
  void Follow();
  engine::Object& Take(int kind);
  void Leave(Seen::iterator row);
  float Passed() const;  // how much of the list lies above the view
  float HeightOf(int kind) const;

  engine::Ref<engine::ScrollArea> _area;
  std::vector<engine::Ref<engine::Object>> _rows;  // one of each kind; they stand at the top
  float _spacing = 8;
  FIELDS(LongList, _area, _rows, _spacing)

  engine::Container* _scene = nullptr;
  std::vector<int> _kinds;
  std::vector<float> _tops;  // and the end of the last one
  Seen _seen;
  std::vector<std::vector<engine::Ref<engine::Object>>> _spare;  // by kind
  Fill _fill;
};

}  // namespace game::ui
