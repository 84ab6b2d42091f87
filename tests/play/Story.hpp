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
  game::core::MapPoint Island;                 // where it plays
  std::vector<game::core::Ingredient> Needed;  // to take along
};
/// Where the story goes on, or none.
std::optional<StoryStep> NextOfStory();

/// What the story may want of him here and now, the nearest that he hasn't tried since the last news of it.
engine::Object* Curious(const std::set<std::string>& tried);
std::string TrialOf(const engine::Object& thing);  // its name among those that were tried
/// Goes there and does what the thing offers or asks for.
Routine TryOut(engine::Ref<engine::Object> thing);

}  // namespace evening
