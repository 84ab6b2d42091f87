#include "game/startup/MyVideoPlayer.hpp"

#include "engine/input/Input.hpp"
#include "engine/scene/Describe.hpp"
#include "game/save/SaveDataManager.hpp"

namespace game::startup {

COMPONENT(MyVideoPlayer)

/// True for players who have seen the intro, or who have a saved game and so don't need it.
bool MyVideoPlayer::IsKnown() const {
  return _dataService->Has(save::SaveDataManager::VERSION_KEY) || _dataService->GetInt(SAVE_KEY) > 0;
}

void MyVideoPlayer::ShowVideo(ui::Action onEnd) {
  if (IsKnown()) return ui::Do(onEnd);
  _onEnd = std::move(onEnd);
  if (_music) _music->FadeTo(nullptr, 1);
  _skipButton->Owner().SetActive(true);
  _skipButton->Listen([this] { EndShow(); });
  _film->Owner().SetActive(true);
  _film->Play();
}

void MyVideoPlayer::OnFrame() {
  const bool isPlaying = _film->IsPlaying(), isSkipped = isPlaying && engine::Input::WentDown("Escape");
  if (isPlaying) _startPlay = true;
  if (_startPlay && (!isPlaying || isSkipped)) EndShow();
}

void MyVideoPlayer::EndShow() {
  _startPlay = false;
  _film->Stop();
  _splashImage->SetActive(true);
  _skipButton->Unlisten();
  _skipButton->Owner().SetActive(false);
  _film->Owner().SetActive(false);
  _dataService->SetInt(SAVE_KEY, _dataService->GetInt(SAVE_KEY) + 1);
  _dataService->Save(false);
  ui::Do(std::exchange(_onEnd, nullptr));
}

}  // namespace game::startup
