#include "game/quests/QuestDoneHint.hpp"

#include "engine/scene/Describe.hpp"

namespace game::quests {

COMPONENT(QuestDoneHintView)

}  // namespace game::quests
