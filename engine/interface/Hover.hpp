// The button that the mouse rests on shines a little. A finger comes only to press.
#pragma once

namespace engine {

class Object;
const Object* Hovered();  // in this frame; none while the mouse looks around

}  // namespace engine
