// How somebody who plays follows the story: by what the journal tells and by the marks that he sees.
#pragma once

#include <optional>
#include <set>
#include <string>
#include <vector>

#include "engine/scene/Object.hpp"
#include "engine/scene/Routine.hpp"
#include "game/core/Ingredient.hpp"
#include "game/core/PlayerPosition.hpp"

namespace evening {

using engine::Routine;

struct StoryStep {
  std::string Quest;
  game::core::MapPoint Island;                 // where it plays, or the place 0 for home and anywhere
  std::vector<game::core::Ingredient> Needed;  // to take along
};
/// Where the story goes on, or none.
std::optional<StoryStep> NextOfStory();
std::set<std::string> BegunOfStory();  // names of its quests
std::set<std::string> EndedOfStory();
bool IsStoryOver();

/// What the story may want of him here and now, and he hasn't tried since the last news of it: where an icon
/// leads, what wears a dot, and then the nearest.
engine::Object* Curious(const std::set<std::string>& tried);
std::string TrialOf(const engine::Object& thing);  // its name among those that were tried
/// Goes there and does what the thing offers or asks for.
Routine TryOut(engine::Ref<engine::Object> thing);
/// Reads, listens, brings what is wanted and types what the journal says, as long as there are windows.
Routine Attend();

}  // namespace evening
