// A small window over the scene. It closes by its button, by a press beside it and by the back key.
#pragma once

#include "engine/audio/Audio.hpp"
#include "engine/container/Signal.hpp"
#include "engine/interface/Controls.hpp"

namespace first_scene {

/// True when a popup takes the mouse, false when it gives it back.
struct PopupOpen : engine::Signal<bool> {};

class Popup : public engine::Component {
 public:
  void Inject(PopupOpen& open) { _open = &open; }

  void Open(const std::string& text, const std::string& button);
  void Close();
  /// Runs when the button is pressed, before the popup closes.
  engine::Callbacks<> Chosen;

 private:
  void OnCreated() override;
  void OnFrame() override;

  engine::Ref<engine::Object> Panel;
  engine::Ref<engine::Button> Backdrop, Choice;
  engine::Ref<engine::Label> Text, ChoiceText;
  engine::ClipRef OpenSound, CloseSound;
  engine::Group* _fade = nullptr;
  engine::AudioSource* _sounds = nullptr;
  PopupOpen* _open = nullptr;
  bool _closing = false;

  FIELDS(Popup, Panel, Backdrop, Choice, Text, ChoiceText, OpenSound, CloseSound)
};

}  // namespace first_scene
