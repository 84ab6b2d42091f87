// Shows the widgets of the game's interface, page by page: ./play --scene Gallery
// A new page is a component derived from Page, with its template `Gallery/<Name>` and a tab in the scene.
#pragma once

#include "engine/interface/Controls.hpp"
#include "game/ui/Buttons.hpp"
#include "game/ui/Window.hpp"

namespace gallery {

using namespace game;
using namespace game::ui;

class GalleryView : public AbstractWindowPrefab {
 public:
  void Unlisten() override {}
  const std::string& Said() const;
  void Say(const std::string& what);  // shows the text at the lower edge of the screen

 private:
  void OnStarted() override;
};

class Page : public engine::Component {
 protected:
  void Say(const std::string& what) const { Owner().FindAbove<GalleryView>()->Say(what); }

  template <class T>
  T& At(const std::string& path) const {
    engine::Object* const object = Owner().At(path);
    if (!object) throw engine::AbsentError(Owner().Name() + " has no " + path);
    return *object->FindBelow<T>(engine::Search::InactiveToo);
  }
  /// At each press on the button shows the button's path and calls `call`.
  void On(const std::string& path, Action call = nullptr) const {
    At<UISimpleButton>(path).Listen([=, this] {
      Say(path);
      Do(call);
    });
  }
  /// Calls `set` with true now, and with the opposite of the last value at each press on the button.
  void Toggle(const std::string& path, const std::function<void(bool)>& set) const {
    set(true);
    On(path, [=, on = std::make_shared<bool>(true)] { set(*on = !*on); });
  }
};

}  // namespace gallery
