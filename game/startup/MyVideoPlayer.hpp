// The intro before the first game. It isn't shown again once it has ended or the player has skipped it.
#pragma once

#include "engine/audio/Audio.hpp"
#include "engine/interface/Film.hpp"
#include "game/core/DataService.hpp"
#include "game/ui/Buttons.hpp"

namespace game::startup {

class MyVideoPlayer : public engine::Component {
 public:
  static constexpr const char* SAVE_KEY = "my.video.showed";

  void Inject(core::IDataService& dataService) { _dataService = &dataService; }
  /// `onEnd` runs at once when there is nothing to show. After the intro a still image stays until the scene
  /// ends.
  void ShowVideo(ui::Action onEnd);
  void EndShow();

 private:
  void OnFrame() override;
  bool IsKnown() const;

  engine::Ref<engine::Film> _film;
  engine::Ref<ui::UISimpleButton> _skipButton;
  engine::Ref<engine::Object> _splashImage;
  engine::Ref<engine::AudioSource> _music;  // fades out for the intro
  core::IDataService* _dataService = nullptr;
  ui::Action _onEnd;
  bool _startPlay = false;  // the intro has begun

  FIELDS(MyVideoPlayer, _film, _skipButton, _splashImage, _music)
};

}  // namespace game::startup
