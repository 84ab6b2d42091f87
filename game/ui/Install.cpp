#include "game/ui/Install.hpp"

#include "engine/scene/Asset.hpp"
#include "engine/scene/Bind.hpp"
#include "game/ui/BindWindow.hpp"
#include "game/ui/ErrorsOnGUI.hpp"
#include "game/ui/Hints.hpp"
#include "game/ui/Joys.hpp"
#include "game/ui/Localization.hpp"
#include "game/ui/Sprites.hpp"
#include "game/ui/WindowKeys.hpp"
#include "game/ui/WindowsController.hpp"
#include "game/ui/WindowsOpenSequencer.hpp"

namespace game::ui {

void InstallUi(engine::Container& run) {
  run.Bind<core::Pause>();
  run.Bind<core::PauseSettings>();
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
  scene.Bind<WindowKeys>().AtStart();
  engine::BindFound<ErrorsOnGUI>(scene);
}

void InstallUiOfPlay(engine::Container& scene) {
  scene.Bind<TempBlockWindows>();
  scene.Bind<WindowsOpenSequencer>().AtStart();
}

}  // namespace game::ui
