/*
 * Sets up the gallery's scene and its frame. The installer binds the services and views that the
 * widgets use, and the view shows one page at a time above a line of text. Choosing a tab
 * activates the page with the same index and deactivates the others. Pages write to the line
 * through Say, and the report "heard" gives the same text to scripts, so a script can tell what a
 * press has done.
 */
#include "commands/Gallery.hpp"

#include "engine/app/Script.hpp"
#include "engine/scene/Asset.hpp"
#include "engine/scene/Bind.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/Scenes.hpp"
#include "engine/scene/World.hpp"
#include "engine/storage/Files.hpp"
#include "game/core/AudioPlayer.hpp"
#include "game/core/Install.hpp"
#include "game/core/SharedValues.hpp"
#include "game/hud/ScreenEffects.hpp"
#include "game/ui/BindWindow.hpp"
#include "game/ui/Install.hpp"
#include "game/ui/Tabs.hpp"

namespace gallery {

/// Adds the folder with the scenes and templates that only scripts show.
const bool hasFiles = (engine::files::LayOver(engine::files::Authored("") / "../tests/play/data"), true);

struct GalleryManager : AbstractWindowManager<GalleryView> {
  void Listen() override {}
};

class GalleryScene : public engine::Installer {
  void Install(engine::Container& scene) override {
    InstallUi(scene);
    core::InstallCoreOfScene(scene);
    scene.Bind<core::UnloadLevel>();
    scene.Bind<core::ObserverManager>();
    InstallUiOfScene(scene);
    engine::BindFound<core::AudioPlayer>(scene);
    engine::BindFound<GalleryView>(scene);
    BindView<hud::DamageShowView>(scene, "DamageShow", WindowType::Control);
    BindView<hud::Shading>(scene, "Shading");
    scene.BindInstance(engine::Asset<player::StatusesSettings>("StatusesSettings"));
    scene.Bind<player::PlayerStatus>();
    scene.Bind<hud::DamageShowManager>().AtStart();
    BindManager<GalleryManager>(scene);
    EnterTo<GalleryManager>(scene);
  }
};
/// The text at the lower edge of the gallery.
const engine::script::Report kHeard("heard", [] {
  // Where no gallery is in the world the report is empty instead of failing.
  const auto* const gallery = engine::World::Find<GalleryView>();
  return gallery ? gallery->Said() : "";
});

COMPONENT(GalleryScene)
COMPONENT(GalleryView)

const std::string& GalleryView::Said() const {
  return Owner().Child("Heard")->Find<engine::Label>()->GetText();
}
void GalleryView::Say(const std::string& what) {
  Owner().Child("Heard")->Find<engine::Label>()->SetText(what);
}

// Tabs and pages are matched by position alone, so the children of "Pages" must stand in the order
// of the tabs.
void GalleryView::OnStarted() {
  auto& tabs = *Owner().Child("Tabs")->Find<UITabsSwitcher>();
  tabs.Listen([pages = Owner().Child("Pages")->Children()](int chosen) {
    for (size_t page = 0; page < pages.size(); ++page)
      pages[page]->SetActive(static_cast<int>(page) == chosen);
  });
  tabs.Select(0);
}

}  // namespace gallery
