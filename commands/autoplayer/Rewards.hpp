// What the automatic player does in quiet moments: takes prizes, gifts and mail, and fishes.
#pragma once

#include <map>
#include <optional>
#include <string>

#include "engine/scene/Routine.hpp"

namespace autoplayer {

using engine::Routine;

/// Takes the prizes in the journal that are ready.
Routine TakePrizes();

/// The index of a message with a box, with something that the player needs, or with something `promised`.
/// None without such a message, or without room.
std::optional<int> WelcomeMail(const std::map<std::string, int>& promised);
Routine TakeMail(int place);
bool IsInMail(const std::string& item);
Routine TakeFromMail(std::string item);  // first moves the item to the top of the mailbox

bool HasGift();  // a gift for time at sea
Routine TakeGift();

bool CanFish();  // has a rod, and room for the catch
Routine Fish();  // casts the line once and pulls it in

}  // namespace autoplayer
