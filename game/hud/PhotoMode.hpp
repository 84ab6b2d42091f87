// The photo mode: the camera circles around the player on the dove, and each photo can be saved or shared.
#pragma once

#include "engine/services/Phone.hpp"
#include "game/analytics/AnalyticsPoldra.hpp"
#include "game/hud/PhotoCamera.hpp"
#include "game/ui/Buttons.hpp"
#include "game/ui/Joypads.hpp"
#include "game/ui/Localization.hpp"
#include "game/ui/WindowBases.hpp"
#include "game/ui/WindowsController.hpp"

namespace game::hud {

class UIPhotoModeView : public ui::AbstractWindowPrefab {
 public:
  void Listen(PhotoCamera& camera, const ui::Action& onAction, const ui::Action& onHome);
  void Unlisten() override;
  /// Takes a picture of the screen without the controls, but with the game's name in a corner.
  void Shoot(std::function<void(const engine::Bitmap&)> onPicture) { Run(TakePicture(std::move(onPicture))); }
  void Tell(const std::string& text);

 private:
  void OnFrame() override;
  engine::Routine TakePicture(std::function<void(const engine::Bitmap&)> onPicture);

  engine::Ref<ui::UIStick> _move;
  engine::Ref<ui::UITouchpad> _look;
  engine::Ref<ui::UISimpleButton> _action;
  engine::Ref<engine::Object> _controls, _watermark;
  engine::Ref<engine::Label> _trouble;
  FIELDS(UIPhotoModeView, _move, _look, _action, _controls, _watermark, _trouble)

  engine::Ref<PhotoCamera> _camera;
};

class PhotoModeManager : public ui::AbstractWindowManager<UIPhotoModeView>, public ui::IPausesTime {
 public:
  void Show() override;
  void Hide(ui::Action onComplete) override;
  void Listen() override;

 private:
  void OnPicture(const engine::Bitmap& picture);

  engine::Ref<PhotoCamera> _camera = engine::Bound();
  ui::WindowsController& _windows = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  analytics::AnalyticsPoldra& _analytics = engine::Bound();
};

class TwoButtonView : public ui::SlidingWindowPrefab {
 public:
  void Listen(const ui::Action& onShare, const ui::Action& onSave, const ui::Action& onClose);
  void SetImage(const engine::SpriteRef& picture);
  /// Tells whether the photo was saved, and where.
  void ShowHint(const std::string& text);

 private:
  engine::Ref<ui::UISimpleButton> _share, _save;
  engine::Ref<engine::Image> _picture;
  engine::Ref<engine::Label> _hint;
  FIELDS(TwoButtonView, _share, _save, _picture, _hint)
};

struct Photo {
  engine::SpriteRef Sprite;
  engine::Path File;
};

/// Asks what to do with a photo.
class TwoButtonManager : public ui::AbstractWindowManager<TwoButtonView>,
                         public ui::IPopUp,
                         public ui::IOpen<Photo> {
 public:
  void Open(Photo photo) override;
  void Listen() override;

 private:
  void OnShare();
  void OnSave();

  engine::Phone& _phone = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  analytics::AnalyticsPoldra& _analytics = engine::Bound();
  Photo _photo;
};

}  // namespace game::hud
