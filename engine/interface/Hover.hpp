// What the mouse rests on: a button shines a little, others may tell what they are. A finger comes only to
// press.
#pragma once

namespace engine {

class Object;
// In this frame; none while the mouse looks around.
const Object* UnderMouse();  // that would hear a press
const Object* Hovered();     // if it is a button that can be pressed

}  // namespace engine
