// Windows about what is still to be downloaded: how much it is, what to do without a network, and how far it
// has come.
#pragma once

#include "engine/interface/Film.hpp"
#include "game/bundles/BundleList.hpp"
#include "game/bundles/Progress.hpp"
#include "game/save/InternetReachability.hpp"
#include "game/ui/Buttons.hpp"
#include "game/ui/Localization.hpp"
#include "game/ui/WindowBases.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::analytics {
class AnalyticsManager;
class AnalyticsPoldra;
}  // namespace game::analytics

namespace game::windows {

/// Calls back when there is a network, or after some seconds without one.
class WaitInternet : public engine::Component {
 public:
  void Inject(save::IInternetReachability& internet) { _internet = &internet; }

  void Show(ui::Action onEnd);
  void Stop();

 private:
  void OnFrame() override;

  double _waitTime = 15;  // seconds
  double _end = 0;
  ui::Action _onEnd;
  save::IInternetReachability* _internet = nullptr;
  FIELDS(WaitInternet, _waitTime)
};

class WaitLoadingWindow : public ui::SlidingWindowPrefab {
 public:
  void SetButtonName(const std::string& name) { _buttonName->SetText(name); }
  void SetDescription(const std::string& text) { _description->SetText(text); }
  /// Plays the film if `isVideo`. A still image is shown without the film, and until the film begins.
  void ShowVideo(bool isVideo);
  void EnableWaitInternet(const ui::Action& onEnd);
  void Listen(const ui::Action& onOk, const ui::Action& onClose, const ui::Action& onHelp);
  void Unlisten() override;
  void Hide(ui::Action onComplete) override;

 private:
  void ShowPicture(bool isVideo);

  engine::Ref<ui::UISimpleButton> _okButton, _closeButton, _helpButton;
  engine::Ref<engine::Label> _buttonName, _description;
  engine::Ref<WaitInternet> _waitInternet;
  engine::Ref<engine::Film> _video;
  engine::Ref<engine::Object> _image;
  FIELDS(WaitLoadingWindow, _okButton, _closeButton, _helpButton, _buttonName, _description, _waitInternet,
         _video, _image)
};

struct WaitLoadingMapWindowAnswer {
  ui::Action OnOk, OnClose;
  bool Repeat = false;  // the download has failed before
  bool ShowVideo = false;
};

/// Asks whether to download what the map needs. Nothing in the game opens this window at present.
class WaitLoadingWindowManager : public ui::AbstractWindowManager<WaitLoadingWindow>,
                                 public ui::IPopUp,
                                 public ui::IOpen<WaitLoadingMapWindowAnswer> {
 public:
  void Open(WaitLoadingMapWindowAnswer answer) override;
  void Listen() override;
  /// Hides the window at once, because the map may open.
  void HideWithAnimation(ui::Action onComplete) override { onComplete(); }

 private:
  void OnButton();
  void OnOk();
  void OnClose();
  void Tell(const std::string& step);

  ui::LocalizationManager& _localization = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  const bundles::BundleList& _bundles = engine::Bound();
  const save::IInternetReachability& _internet = engine::Bound();
  analytics::AnalyticsManager& _analytics = engine::Bound();
  analytics::AnalyticsPoldra& _events = engine::Bound();
  WaitLoadingMapWindowAnswer _answer;
  int _clicks = 0;      // presses of the download button so far
  bool _isNew = false;  // opened, but not shown yet
};

class HelpLoadingWindow : public ui::SlidingWindowPrefab {
 public:
  void Listen(const ui::Action& onClose);

 private:
  engine::Ref<ui::UISimpleButton> _ok;
  FIELDS(HelpLoadingWindow, _ok)
};

class HelpLoadingWindowManager : public ui::AbstractWindowManager<HelpLoadingWindow>, public ui::IPopUp {
 public:
  void Listen() override { _view->Listen(OnBack()); }
};

class DownloadAssetsWindowView : public ui::AbstractWindowPrefab {
 public:
  /// Closes only by its button, since a press beside the window is too easily made.
  void Listen(const ui::Action& onClose) { ListenTo(_closeButton, onClose); }
  void RefreshProgress(std::int64_t total, std::int64_t current, bundles::ProgressType type);
  void SetStage(const std::string& text) { _progressText->SetText(text); }
  void ResetView();  // shows the texts and the bar

  static int Percent(std::int64_t total, std::int64_t current);
  static std::string GetKB(std::int64_t bytes);  // in kilobytes, such as "1 234 567"

 private:
  engine::Ref<engine::Label> _downloadedText, _progressText, _percentText;
  engine::Ref<engine::Slider> _progressBar;
  engine::Ref<ui::UISimpleButton> _closeButton;
  FIELDS(DownloadAssetsWindowView, _downloadedText, _progressText, _percentText, _progressBar, _closeButton)
};

class DownloadAssetsWindowManager : public ui::AbstractWindowManager<DownloadAssetsWindowView>,
                                    public ui::IPausesTime,
                                    public bundles::IProgressView {
 public:
  engine::Signal<> Left;  // fired when the player closes the window before the end

  void Show() override;
  void Listen() override;
  void RefreshProgress(std::int64_t total, std::int64_t current, bundles::ProgressType type) override;

 private:
  const bundles::ProgressTexts& _texts = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
};

}  // namespace game::windows
