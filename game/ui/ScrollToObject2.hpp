// A list that always stops with one entry in the middle, and tells which one. The content needs room at both
// ends, so that the first and the last entry can get to the middle, too.
#pragma once

#include "engine/scene/Tween.hpp"
#include "game/ui/Scrolling.hpp"

namespace game::ui {

class ScrollToObject2 : public engine::Component {
 public:
  /// `onSelect` runs each time that the list has stopped, with the index of the entry in the middle.
  void Listen(std::function<void(int)> onSelect) { _onSelect = std::move(onSelect); }
  void Unlisten() { _onSelect = nullptr; }
  void ListenScrollDown(Action onScrollDown) { _scrollRect->ListenDragDown(std::move(onScrollDown)); }
  void ListenBeginDrag(Action onBeginDrag) { _scrollRect->ListenBeginDrag(std::move(onBeginDrag)); }

  /// An index without an entry changes nothing.
  void ScrollTo(int index);
  int Selected() const { return _selected; }

 private:
  void OnCreated() override;
  void OnFrame() override;
  std::vector<engine::Rect*> Entries() const;
  int Axis() const { return _scrollRect->IsSideways() ? 0 : 1; }
  /// How far an entry stands from the middle, to the right or up.
  float OffsetOf(const engine::Rect& entry) const;
  int GetTargetInCenter() const;

  engine::Ref<MyScrollRect> _scrollRect;
  std::function<void(int)> _onSelect;
  engine::RunningTween _moving;
  int _selected = 0;
  FIELDS(ScrollToObject2)
};

}  // namespace game::ui
