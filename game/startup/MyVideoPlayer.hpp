// The film that opens the first game. It is shown only once, also when it was skipped.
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
  /// `onEnd` runs at once when there is nothing to show. After the film a still image stays until the scene
  /// ends.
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
  bool _startPlay = false;  // the film has begun

  FIELDS(MyVideoPlayer, _film, _skipButton, _splashImage, _music)
};

}  // namespace game::startup
