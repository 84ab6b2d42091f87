#include "game/ui/Install.hpp"

#include "engine/scene/Asset.hpp"
#include "engine/scene/Bind.hpp"
#include "game/items/DragItemCell.hpp"
#include "game/ui/BackKey.hpp"
#include "game/hud/DelayCounters.hpp"
#include "game/items/DragItem.hpp"
#include "game/ui/ErrorsOnGUI.hpp"
#include "game/items/HintStatus.hpp"
#include "game/ui/Hints.hpp"
#include "game/ui/Joys.hpp"
#include "game/ui/Localization.hpp"
#include "game/ui/SkinTypeSelector.hpp"
#include "game/ui/Sprites.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::ui {

void InstallUi(engine::Container& run) {
  run.Bind<core::Pause>();
  run.Bind<core::PauseSettings>();
  run.Bind<core::SharkAttacked>();
  run.Bind<core::SharkDoveAttack>();

  run.Bind<OnLanguageChanged>();
  run.BindInstance(engine::Asset<LanguageGroups>("LanguageGroups"));
  run.BindMethod<PlainLocalizationData>([](engine::Container& container, const engine::Asker&) {
    return std::make_unique<PlainLocalizationData>(
        PlainLocalizationData::Load(container.Get<LanguageGroups>()));
  });
  run.BindMethod<ILocalizationLanguage>([](engine::Container& container, const engine::Asker&) {
    return std::make_unique<LanguageDetector>(container.Get<PlainLocalizationData>().Languages(),
                                              container.Get<LanguageGroups>(),
                                              container.Get<OnLanguageChanged>());
  });
  run.Bind<PlainLocalizationProvider, ILocalizationInternal>();
  run.Bind<LocalizationManager, ILocalization>();
  run.BindInstance(engine::Asset<Hints>("Hints"));
  run.BindInstance(engine::Asset<JoysPlayerSettings>("JoysPlayerSettings"));
  run.BindInstance(engine::Asset<UIColorAtlas>("UIColorAtlas"));
}

void InstallUiOfScene(engine::Container& scene) {
  scene.Bind<NavigationStack>();
  scene.Bind<WindowsController>();
  scene.Bind<core::OnBack>();
  scene.Bind<core::OnBackWindow>();
  scene.Bind<core::OnBackFull>();
  scene.Bind<BackKey>().AtStart();
  engine::BindFound<ErrorsOnGUI>(scene);
  scene.Bind<SkinTypeSelector>();
}

void InstallHints(engine::Container& scene, WindowType type) {
  BindWindow<items::HintStatusView>(scene, "HintView", type);
  BindWindow<items::HintWithButtonView>(scene, "HintButtonView", type);
  scene.Bind<items::HintStatusManager>();
}

void InstallItemWidgets(engine::Container& scene) {
  BindWindow<items::UIDragItem>(scene, "Drag_Cell", WindowType::Interface);
  // Before the dove is there: each of its chests counts.
  scene.Bind<hud::DublonCounterManager, hud::IDelayCounter>().AtStart();
  scene.Bind<hud::ChestCounterManager, hud::IDelayCounter>().AtStart();
}

}  // namespace game::ui
