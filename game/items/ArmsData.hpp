// How each tool is held, how its use looks, how long that takes and how it sounds.
#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "engine/audio/Audio.hpp"
#include "engine/scene/Asset.hpp"
#include "game/items/Items.hpp"

namespace game::items {

enum class TypeTools { Idle = -1, Hook, Axe, Spear, Rode, Bow, Hammer, Pickaxe, Pistol, Rifle };
NAMES(TypeTools, Idle, Hook, Axe, Spear, Rode, Bow, Hammer, Pickaxe, Pistol, Rifle)

enum class TypeArmsAnimation { Attack, Slash, HookDrop, Fishing, PickUp };
NAMES(TypeArmsAnimation, Attack, Slash, HookDrop, Fishing, PickUp)

enum class ToolsAudioState { None, InAction, Action, DoneOutAction, Attack, FailOutAction };
NAMES(ToolsAudioState, None, InAction, Action, DoneOutAction, Attack, FailOutAction)

struct ToolsAudio {
  ToolsAudioState AudioState = ToolsAudioState::None;
  std::vector<engine::ClipRef> Clips;  // one of these clips is played
  FIELDS(ToolsAudio, AudioState, Clips)
};

struct Tools {
  std::string Name;  // the item, or "Hands"
  TypeTools Draw = TypeTools::Idle;
  TypeArmsAnimation Use = TypeArmsAnimation::Attack;
  /// When the use of the tool takes effect: in seconds, or for weapons as a part of the time of a blow.
  float DelayDamage = 0;
  float AnimationTime = 1;  // seconds
  bool InLeftHand = false;
  std::vector<ToolsAudio> Clips;
  FIELDS(Tools, Name, Draw, Use, DelayDamage, AnimationTime, InLeftHand, Clips)
};

struct ArmsData {
  std::vector<Tools> List;
  FIELDS(ArmsData, List)

  void AfterLoad() const {
    for (const Tools& tool : List)
      if (tool.Name != "Hands") engine::Asset<Items>("Items").Expect(tool.Name, "settings/ArmsData.json");
  }
  const Tools* Get(const std::string& name) const {
    const auto tool =
        std::find_if(List.begin(), List.end(), [&](const Tools& each) { return each.Name == name; });
    return tool == List.end() ? nullptr : &*tool;
  }
};

}  // namespace game::items
