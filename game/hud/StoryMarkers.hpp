// A thing that the story wants to be used shows a dot from afar, and from near a card that says what it is.
#pragma once

#include "engine/container/Container.hpp"
#include "game/hud/UiPointer.hpp"
#include "game/ui/Buttons.hpp"
#include "game/ui/Translation.hpp"

namespace game::hud {

struct MarkerSettingsData {
  struct Story {
    std::string Diary;  // the step of the story that marks something
    std::string Key;    // of the card's texts
    std::string Icon;
    FIELDS(Story, Diary, Key, Icon)
  };

  // Both return "" when no row fits.
  std::string GetIconForStoryMarker(const std::string& key) const;
  std::string GetKeyForDiary(const std::string& diary) const;

  std::vector<Story> _stories;
  FIELDS(MarkerSettingsData, _stories)
};

class StoryMarkerView : public engine::Component {
 public:
  void Set(const std::string& key, const std::string& icon);
  void ListenButton(ui::Action click) { _button->Listen(std::move(click)); }
  /// Shows the whole card, or only its title and picture.
  void SetSize(bool isBig);
  /// Fades the card in or out. A card that has faded out is switched off.
  void Show(bool on);
  /// Puts the card as near to `point` as it fits into the free part of the screen, from the lower left corner
  /// to `free`.
  void Place(const glm::vec3& point, const glm::vec2& free);
  void SetAlpha(float alpha) { _alpha->Alpha = alpha; }

  engine::Ref<engine::Object> Anchor;

 private:
  engine::Ref<ui::Translation> _header, _body, _buttonText;
  engine::Ref<engine::Image> _image;
  engine::Ref<ui::UISimpleButton> _button;
  engine::Ref<engine::Group> _alpha;
  float _timeAnimate = 0.5f;
  FIELDS(StoryMarkerView, _header, _body, _buttonText, _image, _button, _alpha, _timeAnimate)

  bool _isOn = false;
  engine::RunningTween _fade;
};

class StoryMarkerController {
 public:
  StoryMarkerView& Create(const std::string& key, ui::Action click, engine::Object& anchor);
  /// To call in each frame. Shows the card while the camera is near its anchor and sees the anchor.
  void Show(StoryMarkerView& view) const;
  /// Shows or hides the card at once.
  void ChangeOn(StoryMarkerView& view, bool on) const { view.Owner().SetActive(on); }

 private:
  const MarkerSettingsData& _settings = engine::Bound();
  const UiPointer& _uiPointer = engine::Bound();
  engine::Container& _scene = engine::Bound();
};

}  // namespace game::hud
