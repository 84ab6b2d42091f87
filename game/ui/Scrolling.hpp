// Lists that scroll to an element by themselves, and lists that tell how they are dragged.
#pragma once

#include <string>

#include "engine/interface/Controls.hpp"
#include "game/ui/Action.hpp"

namespace game::ui {

/// Brings an element of a grid into view. `Widgets/ScrollGrid` is a complete template of such a grid.
class ScrollToObject : public engine::Component {
 public:
  void CalculateRect();
  /// Scrolls to the element of this position, counted from 1, once the grid has been laid out.
  void MoveToObject(int position);
  void SelectElement(int position);
  void Lock(bool cond);  // true: scrolls to the top and stays there

 private:
  void OnCreated() override;
  void OnStarted() override { CalculateRect(); }
  void OnFrame() override;
  engine::Routine StartMove();

  float _speed = 1;  // scrollbar lengths a second
  engine::Ref<engine::Slider> _scrollbar;
  engine::Ref<engine::Rect> _rectView;  // by default this object's rectangle
  engine::Ref<engine::Rect> _rectContent;
  engine::Ref<engine::Layout> _grid;
  engine::Ref<engine::Image> _selected;
  float _linesInViewRect = 0, _countElementInLine = 0, _linesCount = 0;
  int _position = 0;
  float _scrollposition = 0, _oldScrollPosition = 0;
  bool _move = false;
  FIELDS(ScrollToObject, _speed, _scrollbar, _rectView, _rectContent, _grid)
};

/// Keeps the id of the shown list, and tells a listener when the id is set. No template uses this at present.
class ScrollToObjectWithID : public ScrollToObject {
 public:
  void ListenChangeUid(std::function<void(std::string)> onChangeUid) {
    _onChangeUid = std::move(onChangeUid);
  }
  void ChangeUid(const std::string& newUid);

 private:
  std::string _uid;
  std::function<void(std::string)> _onChangeUid;
};

/// A scroll area that tells when a drag begins and ends, and whether the drag ended with a swipe.
class MyScrollRect : public engine::ScrollArea {
 public:
  void ListenBeginDrag(Action onBegin) { _beginDrag = std::move(onBegin); }
  void ListenEndDrag(Action onEndDrag) { _endDrag = std::move(onEndDrag); }
  void ListenDragUp(Action onDragUp) { _upDrag = std::move(onDragUp); }  // at a quick swipe
  void ListenDragDown(Action onDragDown) { _downDrag = std::move(onDragDown); }

 private:
  void OnDragBegin(engine::PointerEvent& event) override;
  void OnDragEnd(engine::PointerEvent& event) override;

  Action _endDrag, _upDrag, _downDrag, _beginDrag;
};

}  // namespace game::ui
