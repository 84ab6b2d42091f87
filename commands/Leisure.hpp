// What somebody who plays does when nothing presses: takes his gifts and mail, and fishes.
#pragma once

#include <map>
#include <optional>
#include <string>

#include "engine/scene/Routine.hpp"

namespace evening {

using engine::Routine;

/// Looks through the journal and takes whatever he has earned.
Routine TakePrizes();

/// The place of a message that he has use and room for, or none.
std::optional<int> WelcomeMail(const std::map<std::string, int>& promised);
Routine TakeMail(int place);
bool IsInMail(const std::string& item);
Routine TakeFromMail(std::string item);  // as the description of what he lacks offers it

bool HasGift();  // for his time at sea
Routine TakeGift();

bool CanFish();  // has a rod, and room for what he catches
Routine Fish();  // until something hangs on the line, or gets away

}  // namespace evening
