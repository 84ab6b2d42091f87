// Small windows that tell the player about the world outside the game, such as that there is no network or a
// new version.
#pragma once

#include "game/startup/ProgressPopups.hpp"
#include "game/ui/Localization.hpp"

namespace game::analytics {
class AnalyticsManager;
}
namespace game::core {
class LevelManager;
}
namespace game::startup {
class SocialManager;
}

namespace game::windows {

/// Tells how to be rid of advertisements. Nothing in the game opens this popup at present.
class NoAdvManager : public ui::AbstractWindowManager<ui::UIInfoWindowNoAdv>, public ui::IPopUp {
 public:
  void Listen() override { _view->Listen(OnBack(), OnBack()); }
  /// Opens the offers of the shop.
  void OnGotoBank();

 private:
  ui::WindowsController& _windows = engine::Bound();
};

class NoInternetWithShark : public ui::UIPopupWindow1Button {
 public:
  void SetHeader(const std::string& text) { _header->SetText(text); }

 private:
  engine::Ref<engine::Label> _header;
  FIELDS_AFTER(ui::UIPopupWindow1Button, NoInternetWithShark, _header)
};

struct NoInternetData {
  std::string Uid;  // of the texts, which may tell of something else than the network
  ui::Action OnClose = nullptr;
  std::string Detail = "";  // filled into the description
};

class NoInternetWithSharkManager : public ui::AbstractWindowManager<NoInternetWithShark>,
                                   public ui::IPopUp,
                                   public ui::IOpen<NoInternetData> {
 public:
  using Data = NoInternetData;

  void Open(Data data) override { _data = std::move(data); }
  void Listen() override;

 private:
  void OnClose();

  ui::LocalizationManager& _localization = engine::Bound();
  Data _data;
};

struct LoginErrorData {
  ui::Action OnRepeat;
  bool OkButtonShow = true, CloseButtonShow = true;
};

/// Tells that the game may still be open on another device, or that the cloud doesn't answer. Closing the
/// popup leads back to the title. Nothing in the game opens it at present.
class LoginErrorPopupManager : public ui::AbstractWindowManager<startup::LoginErrorPopup>,
                               public ui::IOpen<LoginErrorData> {
 public:
  using Data = LoginErrorData;

  void Open(Data data) override { _data = std::move(data); }
  void Listen() override;

 private:
  core::LevelManager& _levels = engine::Bound();
  Data _data;
};

class UIUpdatesAnnounceView : public ui::SlidingWindowPrefab {
 public:
  void SetVersion(const std::string& text) { _version->SetText(text); }
  void ShowMore(bool isThere) { _more->Owner().SetActive(isThere); }
  void Listen(const ui::Action& onMore, const ui::Action& onClose);

 private:
  engine::Ref<engine::Label> _version;
  engine::Ref<ui::UISimpleButton> _more;
  FIELDS(UIUpdatesAnnounceView, _version, _more)
};

/// Announces a new version. A button leads to the game's page in a social network. Nothing in the game opens
/// this popup at present.
class UpdatesAnnounceManager : public ui::AbstractWindowManager<UIUpdatesAnnounceView>, public ui::IPopUp {
 public:
  void Listen() override;

 private:
  std::string GetPage() const;
  void OnClose();
  void OnMore();

  ui::LocalizationManager& _localization = engine::Bound();
  const startup::SocialManager& _social = engine::Bound();
  analytics::AnalyticsManager& _analytics = engine::Bound();
};

}  // namespace game::windows
