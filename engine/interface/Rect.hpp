// Rectangles of the interface. Sizes are units of a reference screen of 1080 x 720; x grows to the right, y
// up. An interface object's place in the world is in pixels of the screen, from the bottom left.
#pragma once

#include <glm/mat4x4.hpp>
#include <glm/vec2.hpp>
#include <vector>

#include "engine/scene/Component.hpp"
#include "engine/scene/Object.hpp"

namespace engine {

/// A rectangle of the interface. An object without one counts as a point for its children.
class Rect : public Component {
 public:
  // The anchors are two points of the parent, in parts of its size: (0, 0) is its lower left. When both are
  // equal, Size is the rectangle's size. Otherwise Size is how much larger the rectangle is than the area
  // between the anchors.
  glm::vec2 GetAnchorMin() const { return AnchorMin; }
  glm::vec2 GetAnchorMax() const { return AnchorMax; }
  void SetAnchors(const glm::vec2& min, const glm::vec2& max);
  /// The point that Position places and around which the rectangle turns and grows.
  void SetPivot(const glm::vec2& pivot);
  glm::vec2 GetPivot() const { return Pivot; }
  /// From the anchors to the pivot. Between two anchors the position counts from the point that divides them
  /// as the pivot divides the rectangle. Moving the object itself, by code or a tween, changes the position
  /// as well.
  void SetPosition(const glm::vec2& position);
  glm::vec2 GetPosition() const;
  void SetSize(const glm::vec2& size);
  glm::vec2 GetSize() const { return Size; }
  /// From the lower left anchor to the lower left corner, and from the upper right anchor to the upper right.
  void SetOffsets(const glm::vec2& lowerLeft, const glm::vec2& upperRight);
  glm::vec2 LowerLeftOffset() const;
  void Cover();  // fills the parent

  // The rectangle as it stands now, also before the next layout.
  float Width() const;
  float Height() const;
  void SetWidth(float width);  // whatever the anchors are
  void SetHeight(float height);
  glm::vec2 From() const;  // the lower left corner as seen from the pivot
  glm::vec2 To() const;
  bool Contains(const glm::vec2& screenPoint) const;
  /// The place under a point of the screen, seen from the pivot. Far away when the canvas can't be seen.
  glm::vec2 ToLocal(const glm::vec2& screenPoint) const;
  glm::vec3 Middle() const;  // in the world

 private:
  friend class Canvas;

  void OnCreated() override;
  const Rect* Above() const;
  glm::vec2 ToLocal(const glm::vec2& screenPoint, const class Canvas& canvas) const;
  glm::vec2 FullSize() const;
  glm::vec2 Foot() const;  // where Position counts from, seen from the parent
  void Place();

  glm::vec2 AnchorMin{0.5f}, AnchorMax{0.5f}, Pivot{0.5f}, Position{0}, Size{100};
  glm::vec2 _placed{0};  // where the object was put: when it is elsewhere, somebody moved it
  glm::vec2 _own{-1};    // the size it had before a layout stretched it

  FIELDS(Rect, AnchorMin, AnchorMax, Pivot, Position, Size)
};

/// Carries an interface: on the screen, or as a panel in the world, where a unit is a metre unless the object
/// is scaled. Such a panel is read looking along its z axis.
class Canvas : public Component {
 public:
  enum class Place { Screen, World };

  Place Where = Place::Screen;
  glm::vec2 Reference{1080, 720};
  float Match = -1;  // 0: the reference width fits, 1: the height, below 0: both
  int Order = 0;     // canvases with a higher Order cover others
  bool TakesPointer = true;

  float Scale() const;  // pixels a unit
  /// Lays out the object and all below it now. Otherwise that happens before the end of the frame.
  static void LayOutNow(Object& object);

  // For the frame loop and the renderer.
  static void LayOutAll();
  static void DrawAll();  // draws the canvases on the screen
  /// Draws the canvases in the world as one camera sees them. `view` maps the world to the screen's -1 to 1.
  static void DrawInWorld(const class Camera& camera, const glm::mat4& view);

  /// The camera through which the player sees and presses canvases in the world, or null.
  static const class Camera* Eye();

 private:
  friend class Pointer;
  friend class Rect;
  struct LayoutPass;
  struct DrawPass;
  struct PointerPass;

  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;
  void Fit();                                                      // covers the screen
  static std::vector<Canvas*> All();                               // the hindmost first
  static std::vector<Canvas*> SeenBy(const class Camera& camera);  // in the world, the farthest first
  /// Controls under a point that take the pointer, the front one first.
  static std::vector<Object*> ControlsAt(const glm::vec2& point);

  bool _isLaidOut = false;

  FIELDS(Canvas, Where, Reference, Match, Order, TakesPointer)
};
NAMES(Canvas::Place, Screen, World)

/// Places the children of its object one after the other, in their order; inactive ones take no room. A child
/// that code or a tween moves stays there until its place in the layout changes.
class Layout : public Component {
 public:
  enum class Form { Row, Column, Grid };

  Form Kind = Form::Column;
  glm::vec2 Spacing{8}, Cell{100};  // Cell: of a grid
  int Columns = 0;                  // of a grid; 0: as many as fit
  glm::vec4 Padding{0};             // left, bottom, right, top
  glm::vec2 Align{0, 1};            // where children stand that don't fill the room: (0, 1) is the upper left
  bool StretchAcross = false;       // children are as wide as a column, or as high as a row
  bool Share = false;               // children share the room along the row or column, as LayoutItem says
  bool FitWidth = false, FitHeight = false;  // the object takes the size of what it holds

 private:
  FIELDS(Layout, Kind, Spacing, Cell, Columns, Padding, Align, StretchAcross, Share, FitWidth, FitHeight)
};
NAMES(Layout::Form, Row, Column, Grid)

/// What a child tells the layout above it.
class LayoutItem : public Component {
 public:
  bool Ignore = false;  // the child stands where its own rectangle says
  float Share = 1;      // of the room that is left; 0 keeps the child's own size
  glm::vec2 Least{0};

 private:
  FIELDS(LayoutItem, Ignore, Share, Least)
};

}  // namespace engine
