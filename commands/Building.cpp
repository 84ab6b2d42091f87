// Lets scripts craft, get rich, and see what is about to be built.
#include "engine/app/Script.hpp"
#include "engine/base/Numbers.hpp"
#include "engine/scene/Scenes.hpp"
#include "game/construction/NewBuildPreview.hpp"
#include "game/core/CraftSignals.hpp"
#include "game/player/PlayerManager.hpp"

namespace {

const engine::script::Command kCraft("craft RECIPE", [](std::string recipe) {
  engine::Scenes::Services().Get<game::core::WantCrafting>().Fire(recipe);
});
const engine::script::Command kRich("rich LEVEL DUBLONS", [](int level, int dublons) {
  auto& player = *engine::Scenes::Services().Get<game::player::PlayerManager>().GetPlayerJson();
  player.Level = level - 1;
  player.Dublon = dublons;
});
/// What is about to be built, whether it fits or why it doesn't, and where.
const engine::script::Report kPreview("preview", [] {
  auto& preview = engine::Scenes::Services().Get<game::construction::INewBuildPreview>();
  const auto shown = preview.GetPreview();
  std::string text = shown.Uid + " " + (preview.IsPreviewRight() ? "fits" : preview.WhyNot()) + " at";
  for (int axis = 0; axis < 3; ++axis) text += " " + engine::NumberText(shown.Position[axis], 3);
  return text + " turned " + engine::NumberText(shown.Angle.y, 3);
});

}  // namespace
