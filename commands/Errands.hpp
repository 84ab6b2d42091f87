// What somebody who plays does in one go, with keys, taps and the mouse. An errand in vain is a Failure.
#pragma once

#include <functional>

#include "engine/scene/Object.hpp"
#include "engine/scene/Routine.hpp"
#include "game/items/Items.hpp"

namespace evening {

using engine::Routine;

Routine BeginLessons();  // a step and a look around, as the first words ask
Routine AnswerWindow();  // one that has opened by itself
Routine FollowHand(std::string control);
Routine WakeUp();
Routine ClimbAboard();
/// Presses a button under a thing in the backpack: "Use", "Put on" or "Throw away".
Routine Handle(std::string thing, std::string button);
Routine Learn(std::string skill);
Routine Make(const game::items::Recipe* recipe);
Routine Build();  // what is about to be placed
Routine Hook(engine::Ref<engine::Object> thing);
Routine Strike(engine::Ref<engine::Object> enemy);    // from where he stands
engine::Object* Gnawing();                            // a shark that eats the floor
Routine DriveOff(engine::Ref<engine::Object> shark);  // from the edge
/// Goes there and taps on it until its window is open, or something else has come of it.
Routine Use(engine::Ref<engine::Object> workshop, std::function<bool()> isUsed = nullptr);

Routine TapControl(std::string uid);           // by the name that lessons know
Routine Seek(std::string control);             // down the list at the left and up again, and taps it
Routine Key(std::string key, double seconds);  // and waits so long
/// A finger could press it, at this point.
bool IsInReach(const std::string& button, glm::vec2* point);
Routine CloseWindows();

}  // namespace evening
