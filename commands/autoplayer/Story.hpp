// How the automatic player follows the story, by the journal's words and by the marks on the screen.
#pragma once

#include <optional>
#include <set>
#include <string>
#include <vector>

#include "engine/scene/Object.hpp"
#include "engine/scene/Routine.hpp"
#include "game/core/Ingredient.hpp"
#include "game/core/PlayerPosition.hpp"

namespace autoplayer {

using engine::Routine;

struct StoryStep {
  std::string Quest;
  game::core::MapPoint Island;                 // id 0: at home or anywhere
  std::vector<game::core::Ingredient> Needed;  // things to take along
};
/// The running quest of the story, or none.
std::optional<StoryStep> NextOfStory();
std::set<std::string> BegunOfStory();  // the story's begun quests, by uid
std::set<std::string> EndedOfStory();
bool IsStoryOver();

/// The next thing that the story may want the player to try here, without those in `tried`: a thing with an
/// icon, a box with a dot, an enemy to kill, or else anything that can be used. The nearest of several, or
/// null.
engine::Object* Curious(const std::set<std::string>& tried);
std::string TrialOf(const engine::Object& thing);  // the thing's name in `tried`, new for each quest
/// Goes to the thing and uses, opens or fights it.
Routine TryOut(engine::Ref<engine::Object> thing);
/// Answers the open windows, up to 12 of them. Also hands over what they ask for, and types the code from
/// the journal.
Routine Attend();

}  // namespace autoplayer
