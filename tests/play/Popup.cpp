/*
 * Shows and hides one window by fading its group and scaling its panel. Open and Close share
 * _closing, and the object stays active until the closing fade has ended.
 */
#include "tests/play/Popup.hpp"

#include "engine/input/Input.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/Tween.hpp"

namespace first_scene {

using namespace engine;

COMPONENT(Popup)

void Popup::OnCreated() {
  _fade = Owner().Find<Group>();
  _sounds = Owner().Find<AudioSource>();
  Backdrop->Clicked.Add([this] { Close(); });
  Choice->Clicked.Add([this] {
    Chosen.Call();
    Close();
  });
}

void Popup::Open(const std::string& text, const std::string& button) {
  // While the window is shown or still fading out, another call is dropped with its text.
  if (Owner().IsActiveItself()) return;
  Owner().SetActive(true);
  _closing = false;
  Text->SetText(text);
  ChoiceText->SetText(button);
  _fade->TakesPointer = true;
  Panel->SetLocalScale(glm::vec3(0.8f));
  Tween(*this).Value(0, 1, 0.15, [this](float alpha) { _fade->Alpha = alpha; });
  Tween(*Panel).Scale(glm::vec3(1), 0.3).Ease(Easing::OutBack);
  _sounds->PlayOnce(OpenSound);
  _open->Fire(true);
}

void Popup::Close() {
  // Button, backdrop and key may all ask; only the first starts the fade.
  if (std::exchange(_closing, true)) return;
  _fade->TakesPointer = false;
  _sounds->PlayOnce(CloseSound);
  Tween(*Panel).Scale(glm::vec3(0.9f), 0.14).Ease(Easing::InQuad);
  // Starts from the present alpha, as the opening fade may not be over.
  Tween(*this).Value(_fade->Alpha, 0, 0.14, [this](float alpha) { _fade->Alpha = alpha; }).Then([this] {
    Owner().SetActive(false);
    _open->Fire(false);
  });
}

void Popup::OnFrame() {
  if (Input::WentUp("Escape")) Close();
}

}  // namespace first_scene
