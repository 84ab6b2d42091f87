// What the mouse rests on: all that can be clicked shines a little, others may tell what they are. A finger
// comes only to press.
#pragma once

namespace engine {

class Object;
// In this frame; none while the mouse looks around.
const Object* UnderMouse();  // that would hear a press
const Object* Hovered();     // that would take a click

}  // namespace engine
