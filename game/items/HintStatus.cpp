#include "game/items/HintStatus.hpp"

#include <algorithm>
#include <stdexcept>

#include "engine/app/Window.hpp"
#include "engine/base/Clock.hpp"
#include "engine/input/Input.hpp"
#include "engine/interface/Hover.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/World.hpp"
#include "game/items/DragItemCell.hpp"
#include "game/items/ResultSlot.hpp"
#include "game/shop/PlayersAsBuyers.hpp"
#include "game/ui/SceneObjectHelpers.hpp"

namespace game::items {
namespace {

bool HasButtonAt(const engine::Object& object, const glm::vec2& point) {
  const auto buttons = object.FindAllBelow<ui::UISimpleButton>();
  return std::any_of(buttons.begin(), buttons.end(), [&](const ui::UISimpleButton* button) {
    return button->Owner().Find<engine::Rect>()->Contains(point);
  });
}

}  // namespace

COMPONENT(HintStatusObject)
COMPONENT(HintStatusObjectButton)
COMPONENT(HintStatusView)
COMPONENT(HintWithButtonView)
COMPONENT(HintStatusComponent)

void HintStatusObject::SetData(const HintStatusData& data) {
  _header->SetText(data.Header);
  _text->SetText(data.Text);
}

void HintStatusObject::Resize() {
  Fit(_textRect->Height() - _textRect->GetPosition().y + _textRect->LowerLeftOffset().x);
}

void HintStatusObject::Fit(float height) {
  _box->SetHeight(height);
  _box->SetPosition(_place);
  engine::Canvas::LayOutNow(Owner());
  const auto& screen = *Owner().FindAbove<engine::Canvas>()->Owner().Find<engine::Rect>();
  const auto corner = [](const engine::Rect& rect, const glm::vec2& point) {
    return glm::vec2(rect.Owner().ToWorld({point, 0}));
  };
  const glm::vec2 below = corner(screen, screen.From()) - corner(*_box, _box->From());
  const glm::vec2 beyond = corner(*_box, _box->To()) - corner(screen, screen.To());
  const glm::vec2 aside = glm::max(below, 0.f) - glm::max(beyond, 0.f);
  _box->Owner().SetPosition(_box->Owner().Position() + glm::vec3(aside, 0));
}

void HintStatusObjectButton::SetData(const HintStatusData& data) {
  const bool isBuyer = *shop::PlayersAsBuyers::IsBuyer;
  _text->SetText(data.Text);
  _textVideoButton->SetText(data.VideoButtonText);
  ui::SceneObjectHelpers::SetActive(_paidButton, data.IsVideoButton);
  if (data.IsVideoButton) {
    _paidButton->Listen(data.OnButtonClick);
    ui::SceneObjectHelpers::ShowEither(_videoVariantButton, _dublonVariantButton, !isBuyer);
    if (isBuyer) _iconPaid->SetSprite(data.ButtonIcon);
  }
  const bool hasItem = data.ButtonIcon && !data.IsVideoButton;
  ui::SceneObjectHelpers::SetActive(_button, hasItem);
  if (!hasItem) return;
  _button->SetData(data.ButtonIcon, data.ButtonCount);
  _button->Listen(data.OnButtonClick);
}

void HintStatusObjectButton::Resize() {
  const bool hasButton = _button->Owner().IsActiveItself() || _paidButton->Owner().IsActiveItself();
  const float foot = hasButton ? 60 : 10;
  _textRect->SetPosition({_textRect->GetPosition().x, foot});
  Fit(_textRect->Height() + _textRect->LowerLeftOffset().x + foot);
}

void HintStatusView::Show(const HintStatusData& data) {
  _data = data;
  Owner().FindOrAdd<engine::Rect>().SetOffsets({0, 0}, {0, 0});
  for (size_t direction = 0; direction < _hints.size(); ++direction)
    _hints[direction]->SetActive(direction == static_cast<size_t>(data.Direction));
  _hint = _hints.at(static_cast<size_t>(data.Direction));
  Owner().MoveToLast();
  Owner().FindOrAdd<engine::Group>().TakesPointer = true;
  StopRoutines();
  _hint->GetAnimator().Play("Idle");
  _hint->SetData(_data);
  Owner().SetPosition({_data.Point, Owner().Position().z});
  Run(Open());
}

engine::Routine HintStatusView::Open() {
  co_await engine::EndOfFrame{};
  _hint->Resize();
  _hint->GetAnimator().SetBool("visible", true);
  _isWait = true;
  co_await engine::Seconds{_data.Seconds};
  co_await Close();
}

engine::Routine HintStatusView::Close() {
  _isWait = false;
  _hint->GetAnimator().SetBool("visible", false);
  co_await engine::EndOfFrame{};  // lets the press that closes the bubble reach its button
  Owner().FindOrAdd<engine::Group>().TakesPointer = false;
  co_await engine::Seconds{_hint->GetAnimator().State().Length};
  Unshow();
}

void HintStatusView::OnFrame() {
  const engine::Finger& pointer = engine::Input::Pointer();
  if (!_isWait || _data.IsNoCloseByPress || !(pointer.wentDown || pointer.wentUp)) return;
  // A press on the bubble's own button closes the bubble only when the finger lets go.
  if (pointer.wentDown == HasButtonAt(Owner(), pointer.pressed)) return;
  StopRoutines();
  Run(Close());
}

void HintStatusView::Unshow() {
  _isWait = false;
  ui::Do(std::exchange(_data.OnClose, nullptr));
}

void HintStatusView::PointAt(const glm::vec2& point) {
  if (!_hint || point == _data.Point) return;
  _data.Point = point;
  Owner().SetPosition({point, Owner().Position().z});
  _hint->Resize();
}

IHintStatusView* HintStatusManager::Show(const glm::vec2& point, const std::string& uid,
                                         HintDirection direction, HintType type, HintViewType viewType,
                                         ui::Action onClose, bool noCloseByPress) {
  IHintStatusView* const view =
      viewType == HintViewType::CenterWithButton ? static_cast<IHintStatusView*>(_viewButton) : _view;
  if (!Init(uid, view)) return nullptr;
  HintStatusData data;
  data.Uid = data.LocalKey = uid;
  SetTexts(data, type);
  data.Point = point;
  data.Direction = direction;
  data.IsNoCloseByPress = noCloseByPress;
  data.OnClose = [onClose, object = engine::Ref(view->Object())] {
    ui::Do(onClose);
    ui::SceneObjectHelpers::Deactivate(object);
  };
  view->Show(data);
  return view;
}

void HintStatusManager::ShowStatus(const glm::vec2& point, const std::string& uid, HintDirection direction,
                                   bool noCloseByPress) {
  Show(point, uid, direction, HintType::Status, HintViewType::Base, nullptr, noCloseByPress);
}

IHintStatusView* HintStatusManager::ShowHintButton(HintStatusData data) {
  if (!Init(data.LocalKey, _viewButton)) return nullptr;
  if (data.IsVideoButton)
    data.VideoButtonText = engine::Upper(_localizationManager.Get("Hint.Text", data.LocalKey + ".Video"));
  if (data.Text.empty()) SetTexts(data, HintType::Status);
  const bool isHigh = data.Point.y * 2 > static_cast<float>(engine::Window::Size().y);
  data.Direction = isHigh ? HintDirection::Under : HintDirection::Above;
  data.OnClose = [onClose = data.OnClose, view = _viewButton] {
    ui::Do(onClose);
    ui::SceneObjectHelpers::Deactivate(view);
  };
  _viewButton->Show(data);
  return _viewButton;
}

bool HintStatusManager::Init(const std::string& uid, IHintStatusView* view) {
  _iView = view;
  if (!view || uid.empty() || (view->Object()->IsActiveItself() && _previous == uid)) return false;
  _previous = uid;
  view->Show();
  return true;
}

void HintStatusManager::SetTexts(HintStatusData& data, HintType type) {
  const std::string& uid = data.LocalKey;
  switch (type) {
    case HintType::Status:
      if (const Description& description = _descriptions.GetDescription(uid); !description.ID.empty()) {
        data.Header = _localizationManager.Get(description.TitleKey);
        data.Text = _localizationManager.Get(description.TextKey);
        return;
      }
      data.Header = _localizationManager.Get("Hint.Header", uid);
      data.Text = _localizationManager.Get("Hint.Text", uid);
      return;
    case HintType::Item:
      data.Header = _localizationManager.Get(uid, "Name");
      data.Text = _localizationManager.Get(uid, "Description");
      return;
  }
  throw std::out_of_range("type");
}

void HintStatusManager::Close() {
  if (!_iView || !_iView->Object()->IsActiveItself()) return;
  _iView->Object()->SetActive(false);
  _iView->Unshow();
}

void HintStatusComponent::OnCreated() { Init(); }

void HintStatusComponent::Init() {
  _cell = Owner().Find<UIDragItemCell>();
  _slot = Owner().Find<UIUpgradableResultSlot>();
  _button = Owner().Find<ui::UISimpleButton>();
  if (!_button || _button->IsBlocked()) _button = Owner().Add<ui::UISimpleButton>();
  if (_viewType != HintViewType::CenterWithButton) _button->Listen([this] { Click(); });
}

void HintStatusComponent::OnDisabled() {
  if (_hintStatusManager) _hintStatusManager->Close();
}

void HintStatusComponent::Set(const std::string& uid, engine::Object* point, const glm::vec2& shift,
                              HintDirection direction) {
  _uid = uid;
  _point = point;
  _shift = shift;
  _direction = direction;
}

glm::vec2 HintStatusComponent::Point() const {
  const engine::Object& object = _point ? *_point : Owner();
  const auto* const canvas = object.FindAbove<engine::Canvas>();
  return glm::vec2(object.Position()) + _shift * (canvas ? canvas->Scale() : 1);
}

void HintStatusComponent::Click() {
  if (_isCellAsItem) return ClickByCellAsItem();
  if (_cell && _cell->IsItem()) return;  // the item has a description of its own
  Open(_slot ? HintType::Item : HintType::Status);
}

void HintStatusComponent::ShowAlone() {
  for (auto* hint : engine::World::FindAll<HintStatusComponent>(engine::Search::InactiveToo))
    hint->IShowNow = hint == this;
}

void HintStatusComponent::Open(HintType type) {
  ShowAlone();
  _hint = _hintStatusManager
              ? _hintStatusManager->Show(Point(), _uid, _direction, type, _viewType, OnClose(), false)
              : nullptr;
}

ui::Action HintStatusComponent::OnClose() {
  return [self = engine::Ref(*this)] {
    if (self) self->CloseHint();
  };
}

void HintStatusComponent::SetHintWithButton(const std::string& uid, const std::string& localKey,
                                            ui::Action onButtonClick,
                                            std::function<void(HintStatusDataBase&)> onHintClick) {
  _uid = uid;
  _viewType = HintViewType::CenterWithButton;
  _onButtonClick = std::move(onButtonClick);
  _data = {};
  _data.Uid = uid;
  _data.LocalKey = localKey;
  _data.OnButtonClick = [this] { OnButtonClick(); };
  _data.OnHintClick = std::move(onHintClick);
  _button->Unlisten();
  _button->Listen([this] { ClickForButton(); });
}

void HintStatusComponent::ClickForButton() {
  if (_isClickDisable) return;
  if (_data.OnHintClick) _data.OnHintClick(_data);
  ShowAlone();
  _data.Point = Point();
  _data.OnClose = OnClose();
  _hint = _hintStatusManager ? _hintStatusManager->ShowHintButton(_data) : nullptr;
}

void HintStatusComponent::UnListen() {
  if (_button) _button->Unlisten();
}

void HintStatusComponent::DisableHint() {
  _isClickDisable = true;
  if (_hint) _hint->Unshow();
}

void HintStatusComponent::OpenAtRest() {
  constexpr double kGlance = 0.4;  // seconds
  const double now = engine::clock::Real();
  if (engine::Hovered() != &Owner()) {
    _restTime = now;
    _isSeen = false;
  } else if (!_isSeen && now > _restTime + kGlance) {
    _isSeen = true;
    _viewType == HintViewType::CenterWithButton ? ClickForButton() : Click();
  }
}

void HintStatusComponent::OnLateFrame() {
  if (_isForRest) OpenAtRest();
  if (IShowNow && _hint) _hint->PointAt(Point());
}

}  // namespace game::items
