// Popups about missing room on the device, and about the larder and the water tank.
#pragma once

#include "game/ui/Localization.hpp"
#include "game/ui/PopupViews.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::stations {
class StationManager;
}

namespace game::windows {

struct NotEnoughStorageSpaceData {
  std::string Uid;     // of the popup's text
  int NeedSpace = 0;   // megabytes
  ui::Action OnClose;  // closes the window, or leaves the scene
};

class NotEnoughStorageSpaceWindowManager : public ui::AbstractWindowManager<ui::UIPopupWindow1Button>,
                                           public ui::IOpen<NotEnoughStorageSpaceData> {
 public:
  using Data = NotEnoughStorageSpaceData;

  void Open(Data data) override { _data = std::move(data); }
  void Listen() override;

 private:
  ui::LocalizationManager& _localization = engine::Bound();
  Data _data;
};

/// Opened with the kind of storage, such as "FoodStorage". The popup's button closes the popup and the window
/// below, and leads to the storage or its recipe. Nothing in the game opens these popups at present.
class StatusStoragePopupManager : public ui::AbstractWindowManager<ui::UIGoToStatusStoragePopup>,
                                  public ui::IPopUp,
                                  public ui::IOpen<std::string> {
 public:
  void Open(std::string storage) override { _storage = std::move(storage); }
  void Listen() override;
  /// Hides the popup at once, because another window opens.
  void HideWithAnimation(ui::Action onComplete) override { onComplete(); }

 protected:
  struct Keys {
    std::string Header, Description, Button;
  };
  virtual Keys Texts() const = 0;
  virtual void Lead() = 0;

  std::string _storage;
  ui::WindowsController& _windows = engine::Bound();

 private:
  void OnOk();

  ui::LocalizationManager& _localization = engine::Bound();
};

/// For a storage that isn't built yet. Leads to its recipe.
class BuildStatusStoragePopupManager : public StatusStoragePopupManager {
 private:
  Keys Texts() const override;
  void Lead() override;
};

/// For a storage that is built. Opens it.
class GoToStatusStoragePopupManager : public StatusStoragePopupManager {
 private:
  Keys Texts() const override;
  void Lead() override;

  stations::StationManager& _stations = engine::Bound();
};

}  // namespace game::windows
