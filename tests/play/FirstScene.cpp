// A first look at the game: a small dove at sea. Its files lie beside this one.
#include "engine/scene/Describe.hpp"
#include "engine/scene/Scenes.hpp"
#include "tests/play/Pockets.hpp"
#include "tests/play/Popup.hpp"

namespace first_scene {

using namespace engine;

const bool hasFiles = (files::LayOver(files::Authored("") / "../tests/play/data"), true);

class FirstScene : public Installer {
  void Install(Container& container) override {
    SetMixerVolume("Sound", 8);  // as loud as the options go
    container.Bind<PopupOpen>();
    container.Bind<PocketsChanged>();
    container.BindMethod<SettingsStore>([](Container&, const Asker&) {
      return std::make_unique<SettingsStore>(files::Saved() / "first-scene.db");
    });
    container.Bind<Pockets>();
  }
};
COMPONENT(FirstScene)

}  // namespace first_scene
