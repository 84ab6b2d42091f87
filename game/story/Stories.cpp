#include "game/story/Stories.hpp"

#include <algorithm>

#include "engine/base/Clock.hpp"
#include "engine/base/Log.hpp"
#include "engine/base/Text.hpp"
#include "engine/scene/Describe.hpp"
#include "game/bundles/Resources.hpp"

namespace game::story {

COMPONENT(StorieWindowView)

const Storie* Stories::GetStorie(const std::string& uid) const {
  const auto found = std::ranges::find(_stories, uid, &Storie::Uid);
  return found == _stories.end() ? nullptr : &*found;
}

StoryManager::StoryManager() {
  engine::Bound<StoryStart>().Listen(this, &StoryManager::OnStart);
  engine::Bound<core::ScreenStateChange>().Listen(this, &StoryManager::OnScreenState);
}

void StoryManager::OnStart(const std::string& uid) {
  const Storie* const story = _stories.GetStorie(uid);
  if (!story || story->Steps.empty()) return engine::LogError("stories.tsv: nothing to tell in " + uid);
  _story = story;
}

void StoryManager::Step() {
  constexpr float kPeriod = 1.5f;  // seconds
  _timer += engine::clock::Delta();
  if (_timer < kPeriod) return;
  _timer = 0;
  _windows.AddInQueue<StorieWindowManager>(std::exchange(_story, nullptr));
}

void StorieWindowView::Refresh(const std::string& header, const std::string& text, const std::string& icon,
                               bool isLast) {
  _header->SetText(header);
  _text->SetText(text);
  _icon->SetSprite(bundles::ResourceManager::GetSprite(bundles::ResourceFolders::WindowSprites, icon));
  _next->Owner().SetActive(!isLast);
  _continue->Owner().SetActive(isLast);
}

void StorieWindowView::Listen(const ui::Action& onNext, const ui::Action& onClose) {
  ListenTo(_next, onNext);
  ListenTo(_continue, onClose);
  ListenToClose(onClose);
}

StorieWindowManager::StorieWindowManager() {
  engine::Bound<ui::OnLanguageChanged>().Listen(this, &StorieWindowManager::Draw);
}

void StorieWindowManager::Open(const Storie* story) {
  _currentStorie = story;
  _currentStep = 0;
  Draw();
}

void StorieWindowManager::Listen() {
  const auto next = [this] {
    ++_currentStep;
    Draw();
  };
  _view->Listen(next, OnBack());
}

void StorieWindowManager::Draw() {
  if (!_currentStorie) return;
  const std::string& uid = _currentStorie->Uid;
  _view->Refresh(_localization.Get(uid + ".Header"),
                 _localization.Get(uid + engine::Format(".Step{0:D2}", _currentStep)),
                 _currentStorie->Steps[_currentStep].Icon, _currentStep + 1 == _currentStorie->Steps.size());
}

/// Counts the slide show as seen, however the window closes.
void StorieWindowManager::HideWithAnimation(ui::Action onComplete) {
  AbstractWindowManager::HideWithAnimation(std::move(onComplete));
  if (_currentStorie) _statisticsInc.Fire(std::exchange(_currentStorie, nullptr)->Uid + ".done");
}

}  // namespace game::story
