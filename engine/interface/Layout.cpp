// The whole tree of a canvas is laid out anew in every frame: a few numbers for each control. Only rectangles
// that have changed are written, and only texts keep their measures.
#include <algorithm>
#include <utility>

#include "engine/interface/Roles.hpp"
#include "engine/scene/Describe.hpp"

namespace engine {

COMPONENT(Layout)
COMPONENT(LayoutItem)

struct Canvas::LayoutPass {
  // Nodes are stored depth first: a parent comes before its children, and everything below it
  // follows in one run up to its end.
  struct Node {
    const Object* object;
    Roles roles;
    int parent;
    int end = 0;            // index of the first node that isn't below it
    bool isPlaced = false;  // by the layout of its parent
    // Whether the size along an axis follows the content, which then overrules the size set by
    // hand.
    bool fits[2] = {false, false};
    // Found when a grid receives its width, and read when its height is wanted.
    int columns = 1;
    // The size a node asks for, and the one it gets.
    glm::vec2 wanted{0}, size{0};
    glm::vec2 start{0};  // from the parent's upper left corner, down and to the right
  };

  // Widths are settled for the whole tree before heights, as a text that wraps knows its height
  // only from its width. Positions come last, since they need both.
  explicit LayoutPass(const Object& root) : nodes(std::exchange(spare, {})) {
    Add(root, -1);
    for (int axis = 0; axis < 2; ++axis) {
      // Backwards, so that children are measured before the parent that adds them up.
      for (int index = static_cast<int>(nodes.size()); index-- > 0;) Want(index, axis);
      // Forwards, so that a parent has its size before it shares it out.
      for (int index = 0; index < static_cast<int>(nodes.size()); ++index) Give(index, axis);
    }
    for (Node& node : nodes)
      if (node.roles.rect && !node.roles.canvas) Place(node);
  }
  ~LayoutPass() {
    // Clearing keeps the memory, which the next pass takes over.
    nodes.clear();
    spare = std::move(nodes);
  }

 private:
  void Add(const Object& object, int parent) {
    const int index = static_cast<int>(nodes.size());
    nodes.push_back({&object, Roles(object), parent});
    if (parent >= 0 && nodes.back().roles.canvas) return nodes.pop_back();  // another canvas lays itself out
    for (const Object* child : object.Children())
      if (child->IsActiveItself()) Add(*child, index);
    // Goes by index, because adding children may have moved the nodes in memory.
    nodes[index].end = static_cast<int>(nodes.size());
  }

  template <class Visit>
  void EachPlaced(int parent, Visit visit) {
    // Going on at the end of a child skips what is below it. If node 1 has the children 2 and 3,
    // its end is 4, which is its next sibling.
    for (int index = parent + 1; index < nodes[parent].end; index = nodes[index].end) {
      const Roles& roles = nodes[index].roles;
      // Children that are ignored, or have no rectangle, get neither room nor spacing. An ignored
      // one still follows its own anchors.
      if (roles.rect && !(roles.item && roles.item->Ignore)) visit(nodes[index]);
    }
  }

  static bool IsAlong(const Layout& layout, int axis) {
    return layout.Kind == (axis == 0 ? Layout::Form::Row : Layout::Form::Column);
  }
  // The padding on the near and the far side: x counts from the left, y from the top.
  static float Near(const Layout& layout, int axis) {
    return axis == 0 ? layout.Padding.x : layout.Padding.w;
  }
  static float Far(const Layout& layout, int axis) { return axis == 0 ? layout.Padding.z : layout.Padding.y; }
  static float Align(const Layout& layout, int axis) {
    // Align counts from the bottom, but places in a layout count from the top.
    return axis == 0 ? layout.Align.x : 1 - layout.Align.y;
  }
  static float Span(const Layout& layout, int axis, int cells) {
    // There is one gap less than there are cells: three cells of 50 with a spacing of 10 span 170.
    return cells * (layout.Cell[axis] + layout.Spacing[axis]) - layout.Spacing[axis];
  }

  /// Finds the size that the node takes if nothing stretches it. Those of its children are known by then.
  void Want(int index, int axis) {
    Node& node = nodes[index];
    const Rect* const rect = node.roles.rect;
    if (!rect) return;
    // For the height, the width in node.size.x is final by now. A negative fit means that the
    // content has no say.
    float fit = node.roles.graphic ? node.roles.graphic->Fit(axis, node.size.x) : -1;
    if (const Layout* layout = node.roles.layout;
        layout && (axis == 0 ? layout->FitWidth : layout->FitHeight))
      fit = std::max(fit, Content(index, axis));
    node.fits[axis] = fit >= 0;
    // Size may hold what a layout wrote in an earlier frame. The size from before is kept in _own
    // and goes first, or a stretched control would ask for its stretched size from then on.
    node.wanted[axis] = fit >= 0 ? fit : rect->_own[axis] >= 0 ? rect->_own[axis] : rect->Size[axis];
    if (node.roles.item) node.wanted[axis] = std::max(node.wanted[axis], node.roles.item->Least[axis]);
  }

  float Content(int index, int axis) {
    const Layout& layout = *nodes[index].roles.layout;
    int count = 0;
    float total = 0, largest = 0;
    EachPlaced(index, [&](const Node& child) {
      ++count;
      total += child.wanted[axis];
      largest = std::max(largest, child.wanted[axis]);
    });
    float content = largest;
    if (count == 0) {
      content = 0;
    } else if (layout.Kind == Layout::Form::Grid) {
      // A width without a fixed number of columns is measured as one row. For the height, the
      // division rounds up: 7 children in 3 columns make 3 rows.
      const int columns = axis == 1 ? nodes[index].columns : layout.Columns > 0 ? layout.Columns : count;
      content = Span(layout, axis, axis == 0 ? columns : (count + columns - 1) / columns);
    } else if (IsAlong(layout, axis)) {
      content = total + layout.Spacing[axis] * (count - 1);
    }
    return content + Near(layout, axis) + Far(layout, axis);
  }

  /// Sets the node's size, unless its parent's layout has done so, and those of children in its own layout.
  void Give(int index, int axis) {
    Node& node = nodes[index];
    Rect* const rect = node.roles.rect;
    // A parent is handled first, so a child in its layout has its size for this axis already.
    if (rect && !node.isPlaced) {
      // Size is added to the distance between the anchors. In a parent 400 wide, anchors at 0 and
      // 1 with a Size of -20 give 380; to fit a content of 100, Size becomes -300.
      const float span = Outer(node)[axis] * (rect->AnchorMax[axis] - rect->AnchorMin[axis]);
      if (node.fits[axis]) rect->Size[axis] = node.wanted[axis] - span;
      node.size[axis] = std::max(0.f, span + rect->Size[axis]);
    }
    if (!rect || !node.roles.layout) return;
    if (node.roles.layout->Kind == Layout::Form::Grid)
      GiveCells(index, axis);
    else if (IsAlong(*node.roles.layout, axis))
      GiveAlong(index, axis);
    else
      GiveAcross(index, axis);
  }

  void GiveAlong(int index, int axis) {
    const Layout& layout = *nodes[index].roles.layout;
    // One spacing is added beforehand, as the loop below takes one off for each child though there
    // is one gap less.
    float room = nodes[index].size[axis] - Near(layout, axis) - Far(layout, axis) + layout.Spacing[axis];
    float shares = 0;
    const auto share = [&](const Node& child) {
      return !layout.Share ? 0 : child.roles.item ? child.roles.item->Share : 1;
    };
    EachPlaced(index, [&](const Node& child) {
      // Children with a share take nothing yet, and divide what the others leave. In 300 with a
      // spacing of 10, one child of 80 and two with a share of 1 leave 300 + 10 - 30 - 80 = 200,
      // so those two get 100 each.
      room -= layout.Spacing[axis] + (share(child) > 0 ? 0 : child.wanted[axis]);
      shares += share(child);
    });
    // Alignment matters only if nobody takes the spare room.
    float at = Near(layout, axis) + (shares > 0 ? 0 : room * Align(layout, axis));
    EachPlaced(index, [&](Node& child) {
      float size = child.wanted[axis];
      if (share(child) > 0) {
        const float least = child.roles.item ? child.roles.item->Least[axis] : 0;
        size = std::max(least, room * share(child) / shares);
      }
      Settle(child, axis, at, size);
      at += size + layout.Spacing[axis];
    });
  }

  void GiveAcross(int index, int axis) {
    const Layout& layout = *nodes[index].roles.layout;
    const float room = nodes[index].size[axis] - Near(layout, axis) - Far(layout, axis);
    EachPlaced(index, [&](Node& child) {
      const float size = layout.StretchAcross ? room : child.wanted[axis];
      Settle(child, axis, Near(layout, axis) + (room - size) * Align(layout, axis), size);
    });
  }

  void GiveCells(int index, int axis) {
    const Layout& layout = *nodes[index].roles.layout;
    const float room = nodes[index].size[axis] - Near(layout, axis) - Far(layout, axis);
    int count = 0;
    EachPlaced(index, [&](const Node&) { ++count; });
    int& columns = nodes[index].columns;
    if (axis == 0) {
      // A step of at least 1 keeps cells without a size from dividing by zero. The 0.01 saves a
      // column that just fits: a room of 320 with cells of 100 and a spacing of 10 gives 330.01 /
      // 110, so 3.
      const float step = std::max(1.f, layout.Cell.x + layout.Spacing.x);
      columns = layout.Columns > 0 ? layout.Columns
                                   : std::max(1, static_cast<int>((room + layout.Spacing.x + 0.01f) / step));
    }
    float cell = layout.Cell[axis];
    // Widens the cells until the columns fill the room: 3 columns in 350 with a spacing of 10
    // become 110 wide.
    if (axis == 0 && layout.StretchAcross) cell = (room + layout.Spacing.x) / columns - layout.Spacing.x;
    // A single row with fewer children than columns is aligned by the cells it really has.
    const int cells = axis == 0 ? std::min(columns, count) : (count + columns - 1) / columns;
    const float used = cells * (cell + layout.Spacing[axis]) - layout.Spacing[axis];
    const bool isFull = axis == 0 && layout.StretchAcross;
    const float start = Near(layout, axis) + (isFull ? 0 : (room - used) * Align(layout, axis));
    int place = 0;
    EachPlaced(index, [&](Node& child) {
      // Fills row by row: with 3 columns, the child at place 4 gets column 1 in row 1.
      const int step = axis == 0 ? place % columns : place / columns;
      Settle(child, axis, start + step * (cell + layout.Spacing[axis]), cell);
      ++place;
    });
  }

  static void Settle(Node& child, int axis, float start, float size) {
    Rect& rect = *child.roles.rect;
    child.isPlaced = true;
    child.start[axis] = start;
    child.size[axis] = std::max(0.f, size);
    // The child's own size is noted once, before it is first overwritten, and kept over later
    // frames. A child that fits its content needs no such note.
    if (child.fits[axis])
      rect._own[axis] = -1;
    else if (rect._own[axis] < 0 && rect.Size[axis] != child.size[axis])
      rect._own[axis] = rect.Size[axis];
    rect.Size[axis] = child.size[axis];
    // Both anchors go to the upper left corner, 0 for x and 1 for y. With no distance between
    // them, Size is the whole size.
    rect.AnchorMin[axis] = rect.AnchorMax[axis] = static_cast<float>(axis);
  }

  // The size that anchors refer to. The root of the pass has no parent node, so it asks the
  // rectangle above it.
  glm::vec2 Outer(const Node& node) const {
    if (node.parent >= 0) return nodes[node.parent].size;
    const Rect* const above = node.roles.rect->Above();
    return above ? above->FullSize() : glm::vec2(0);
  }

  void Place(Node& node) {
    Rect& rect = *node.roles.rect;
    const Rect* const above = node.parent >= 0 ? nodes[node.parent].roles.rect : rect.Above();
    const glm::vec2 outer = Outer(node), pivot = above ? above->Pivot : glm::vec2(0);
    const glm::vec2 now = node.object->LocalPosition();
    // The way from the parent's pivot to the anchored point, as local positions count from that
    // pivot. In a parent 400 wide with its pivot at 0.5, anchors at 0 give -200.
    const glm::vec2 foot = outer * (glm::mix(rect.AnchorMin, rect.AnchorMax, rect.Pivot) - pivot);
    glm::vec2 place;
    if (node.isPlaced) {
      // The start counts down from the upper corner while y grows upwards, hence the minus. A
      // start of 30 and a height of 40 with the pivot at 0.5 give -50.
      rect.Position = {node.start.x + rect.Pivot.x * node.size.x,
                       -node.start.y - (1 - rect.Pivot.y) * node.size.y};
      place = foot + rect.Position;
      // Compared with the place written last, not with the present one, so something that moved
      // the object since keeps its effect until the layout finds another place.
      if (place == rect._placed) return;
    } else {
      // The object was moved from outside since the last pass. Its position is taken over, or the
      // next lines would put it back.
      if (now != rect._placed) rect.Position = now - foot;
      place = foot + rect.Position;
    }
    rect._placed = place;
    if (place != now)
      const_cast<Object*>(node.object)->SetLocalPosition({place, node.object->LocalPosition().z});
  }

  std::vector<Node> nodes;
  static inline std::vector<Node> spare;  // keeps the memory from frame to frame
};

// The constructor does all the work.
void Canvas::LayOutNow(Object& object) { LayoutPass pass(object); }

}  // namespace engine
