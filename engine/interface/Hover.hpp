// The object under the mouse. One that can be clicked shines a little, others may show a hint. Fingers don't
// count, as they only come to press.
#pragma once

namespace engine {

class Object;
// Both are found once a frame, and null while the mouse is captured.
const Object* UnderMouse();  // the object that would hear a press
const Object* Hovered();     // the object that would take a click

}  // namespace engine
