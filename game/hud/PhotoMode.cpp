#include "game/hud/PhotoMode.hpp"

#include "engine/base/Clock.hpp"
#include "engine/base/Log.hpp"
#include "engine/graphics/Renderer.hpp"
#include "engine/input/Input.hpp"
#include "engine/scene/Describe.hpp"

namespace game::hud {
namespace {

/// "dove_2031-05-04_12-30-00.jpg", with "_2" and so on after the time when the folder has a photo of that
/// second.
engine::Path NewFile(const engine::Path& folder) {
  const std::string name = "dove_" + engine::clock::DateText(engine::clock::Local());
  engine::Path file = folder / (name + ".jpg");
  for (int number = 2; engine::files::Exists(file); ++number)
    file = folder / (name + "_" + std::to_string(number) + ".jpg");
  return file;
}

}  // namespace

COMPONENT(UIPhotoModeView)
COMPONENT(TwoButtonView)

void UIPhotoModeView::Listen(PhotoCamera& camera, const ui::Action& onAction, const ui::Action& onHome) {
  _camera = camera;
  const auto steadily = [](float value) { return value * 60 * static_cast<float>(engine::clock::Delta()); };
  _move->Listen([=, this](float x) { _camera->Turn(-steadily(x)); },
                [=, this](float y) { _camera->Tilt(steadily(y)); });
  _look->Listen([this](float x) { _camera->Turn(x * 8); }, [this](float y) { _camera->Approach(y); });
  ListenTo(_action, onAction);
  ListenToClose(onHome);
  _trouble->SetText("");
}

void UIPhotoModeView::Unlisten() {
  AbstractWindowPrefab::Unlisten();
  _move->StopMove();
  _move->Unlisten();
  _look->StopMove();
  _look->Unlisten();
  _camera = nullptr;
}

void UIPhotoModeView::OnFrame() {
  if (engine::Input::WentDown("Space")) _action->Click();
  if (const float wheel = engine::Input::Wheel(); wheel != 0 && _camera) _camera->Approach(wheel * 0.5f);
}

engine::Routine UIPhotoModeView::TakePicture(std::function<void(const engine::Bitmap&)> onPicture) {
  _controls->SetActive(false);
  _watermark->SetActive(true);
  co_await engine::EndOfFrame();
  engine::Renderer::DrawFrame(engine::Canvas::DrawAll, engine::Renderer::Multisampling::Always);
  const engine::Bitmap picture = engine::Renderer::Screenshot();
  _controls->SetActive(true);
  _watermark->SetActive(false);
  onPicture(picture);
}

void UIPhotoModeView::Tell(const std::string& text) { _trouble->SetText(text); }

void PhotoModeManager::Show() {
  _analytics.PhotoOpen();
  _camera->Show(true);
  AbstractWindowManager::Show();
}

void PhotoModeManager::Hide(ui::Action onComplete) {
  if (_camera) _camera->Show(false);
  AbstractWindowManager::Hide(std::move(onComplete));
}

void PhotoModeManager::Listen() {
  const auto shoot = [this] { _view->Shoot([this](const engine::Bitmap& picture) { OnPicture(picture); }); };
  _view->Listen(*_camera, shoot, OnBack());
}

void PhotoModeManager::OnPicture(const engine::Bitmap& picture) {
  const engine::Path file = engine::files::Saved() / "dove.jpg";
  if (!engine::files::Write(file, picture.Jpeg())) {
    engine::LogError("[PhotoMode] no picture in " + file.string());
    return _view->Tell(_localization.Get("Photo.NotSaved"));
  }
  _analytics.PhotoCreate();
  _windows.Window<TwoButtonManager, Photo>().Fire({engine::MakeSprite("Photo", picture), file});
}

void TwoButtonView::Listen(const ui::Action& onShare, const ui::Action& onSave, const ui::Action& onClose) {
  ListenTo(_share, onShare);
  ListenTo(_save, onSave);
  ListenToClose(onClose);
}

void TwoButtonView::SetImage(const engine::SpriteRef& picture) {
  _picture->SetSprite(picture);
  ShowHint("");
}

void TwoButtonView::ShowHint(const std::string& text) { _hint->SetText(text); }

void TwoButtonManager::Open(Photo photo) {
  _photo = std::move(photo);
  _view->SetImage(_photo.Sprite);
}

void TwoButtonManager::Listen() {
  _view->Listen([this] { OnShare(); }, [this] { OnSave(); }, OnBack());
}

void TwoButtonManager::OnShare() {
  _phone.Share(_localization.Get("Sharing.Header"), _localization.Get("Sharing.Text"), _photo.File);
  _analytics.PhotoShare();
}

void TwoButtonManager::OnSave() {
  constexpr const char* kPermission = "android.permission.WRITE_EXTERNAL_STORAGE";
  if (!_phone.Has(kPermission)) return _phone.Request(kPermission);
  const engine::Path folder = _phone.Downloads();
  const auto picture = engine::files::Read(_photo.File);
  const engine::Path file = NewFile(folder.empty() ? engine::files::Saved() / "Pictures" : folder);
  const bool isSaved = picture && engine::files::Write(file, *picture);
  if (isSaved) _analytics.PhotoDownload();
  _view->ShowHint(isSaved ? _localization.GetText("Photo.Saved", file.string())
                          : _localization.Get("Photo.NotSaved"));
}

}  // namespace game::hud
