// The film that opens the first game. Whoever has seen it, or skipped it, never sees it again.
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
  /// `onEnd` comes at once when there is nothing to show. The last picture stays until the scene ends.
  void ShowVideo(ui::Action onEnd);
  void EndShow();

 private:
  void OnFrame() override;
  bool IsKnown() const;

  engine::Ref<engine::Film> _film;
  engine::Ref<ui::UISimpleButton> _skipButton;
  engine::Ref<engine::Object> _splashImage;
  engine::Ref<engine::AudioSource> _music;  // makes way for the film
  core::IDataService* _dataService = nullptr;
  ui::Action _onEnd;
  bool _startPlay = false;  // it has been seen running

  FIELDS(MyVideoPlayer, _film, _skipButton, _splashImage, _music)
};

}  // namespace game::startup
