// What the automatic player does in one go, with keys, taps and the mouse. Many errands throw a Failure
// when they come to nothing.
#pragma once

#include <functional>

#include "engine/scene/Object.hpp"
#include "engine/scene/Routine.hpp"
#include "game/items/Items.hpp"

namespace autoplayer {

using engine::Routine;

Routine BeginLessons();  // walks and looks around, as the first hints ask
Routine AnswerWindow();  // answers or closes a window that has opened by itself
Routine FollowHand(std::string control);
Routine WakeUp();
Routine ClimbAboard();
/// Presses a button in the description of a thing in the backpack: "Use", "Put on" or "Throw away".
Routine Handle(std::string thing, std::string button);
Routine Learn(std::string skill);
Routine Make(const game::items::Recipe* recipe);
Routine Build();  // places the piece that is being built
Routine Hook(engine::Ref<engine::Object> thing);
Routine Strike(engine::Ref<engine::Object> enemy);    // without walking
engine::Object* HuntingEnemy();                       // the attacking shark or another hunter, or null
Routine DriveOff(engine::Ref<engine::Object> shark);  // strikes the shark from the dove's edge
/// Goes to the workshop and taps on it until its window is open, or until `isUsed` answers true if that is
/// given.
Routine Use(engine::Ref<engine::Object> workshop, std::function<bool()> isUsed = nullptr);

Routine TapControl(std::string uid);           // `uid`: the control's name in lessons
Routine Seek(std::string control);             // scrolls the list at the left to the control and taps it
Routine Key(std::string key, double seconds);  // presses the key, then waits
/// Whether a finger could press the button. `point` gets the button's middle if that is on the screen.
bool IsInReach(const std::string& button, glm::vec2* point);
Routine CloseWindows();

}  // namespace autoplayer
