// Tooltips: small bubbles that explain an icon, an item or a control, and point at it. By default a bubble
// closes after five seconds or at the next tap. Some bubbles have buttons.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/items/DescriptionBase.hpp"
#include "game/ui/Buttons.hpp"
#include "game/ui/Localization.hpp"
#include "game/ui/WindowBases.hpp"

namespace game::items {
class UIDragItemCell;
}

namespace game::items {

class UIUpgradableResultSlot;

enum class HintDirection { Under, Above, Left, Right };  // where the bubble is, seen from the explained thing
NAMES(HintDirection, Under, Above, Left, Right)
enum class HintType { Status, Item };  // Item: with the item's own name and description
enum class HintViewType { Base, CenterWithButton };
NAMES(HintViewType, Base, CenterWithButton)

struct HintStatusDataBase {
  std::string Uid;
  std::string LocalKey;                                  // key of the bubble's texts
  std::string Header, Text;                              // replace LocalKey's texts unless Text is empty
  std::function<void(HintStatusDataBase&)> OnHintClick;  // fills in the buttons before the bubble opens
  ui::Action OnButtonClick;
  engine::SpriteRef ButtonIcon;  // none: no item is offered
  int ButtonCount = 1;           // how many of the item
  std::string VideoButtonText;
  bool IsVideoButton = false;
};

struct HintStatusData : HintStatusDataBase {
  glm::vec2 Point{0};  // on the screen
  HintDirection Direction = HintDirection::Under;
  double Seconds = 5;  // until the bubble closes by itself
  bool IsNoCloseByPress = false;
  ui::Action OnClose;
};

/// One shape of bubble.
class HintStatusObjectAbstract : public engine::Component {
 public:
  virtual void SetData(const HintStatusData& data) = 0;
  virtual void Resize() = 0;  // fits the bubble around its text, after the layout
  void SetActive(bool on) { Owner().SetActive(on); }
  engine::Animator& GetAnimator() const { return *Owner().Find<engine::Animator>(); }
};

class HintStatusObject : public HintStatusObjectAbstract {
 public:
  void SetData(const HintStatusData& data) override;
  void Resize() override;

 protected:
  void OnCreated() override { _place = _box->GetPosition(); }
  /// Gives the box this height, and moves it aside where it would leave the screen.
  void Fit(float height);

  engine::Ref<engine::Rect> _box, _textRect;
  engine::Ref<engine::Label> _header, _text;
  glm::vec2 _place{0};  // of the box
  FIELDS(HintStatusObject, _box, _textRect, _header, _text)
};

class HintStatusObjectButton : public HintStatusObject {
 public:
  void SetData(const HintStatusData& data) override;
  void Resize() override;

 private:
  engine::Ref<ui::UIButtonTextIconCount> _button;
  engine::Ref<ui::UISimpleButton> _paidButton;
  engine::Ref<engine::Object> _videoVariantButton, _dublonVariantButton;
  engine::Ref<engine::Label> _textVideoButton;
  engine::Ref<engine::Image> _iconPaid;
  FIELDS_AFTER(HintStatusObject, HintStatusObjectButton, _button, _paidButton, _videoVariantButton,
               _dublonVariantButton, _textVideoButton, _iconPaid)
};

struct IHintStatusView {
  virtual ~IHintStatusView() = default;
  virtual engine::Object* Object() = 0;
  virtual void Show(const HintStatusData& data) = 0;
  virtual void Show() = 0;
  virtual void Unshow() = 0;                         // hides the bubble without animation
  virtual void PointAt(const glm::vec2& point) = 0;  // moves the bubble to the point
};

class HintStatusView : public ui::SlidingWindowPrefab, public IHintStatusView {
 public:
  using ui::SlidingWindowPrefab::Show;
  engine::Object* Object() override { return &Owner(); }
  void Show(const HintStatusData& data) override;
  void Show() override { ui::SlidingWindowPrefab::Show(nullptr); }
  void Unshow() override;
  void PointAt(const glm::vec2& point) override;

 private:
  void OnFrame() override;
  engine::Routine Open();
  engine::Routine Close();

  std::vector<engine::Ref<HintStatusObjectAbstract>> _hints;  // by direction
  HintStatusData _data;
  engine::Ref<HintStatusObjectAbstract> _hint;  // the shape in use
  bool _isWait = false;                         // open, until a tap or the end of its time
  FIELDS(HintStatusView, _hints)
};

class HintWithButtonView : public HintStatusView {};

class HintStatusManager {
 public:
  /// Opens a bubble and returns its view. Null when `uid` is empty, or when this bubble is open already.
  IHintStatusView* Show(const glm::vec2& point, const std::string& uid, HintDirection direction,
                        HintType type, HintViewType viewType, ui::Action onClose, bool noCloseByPress);
  void ShowStatus(const glm::vec2& point, const std::string& uid, HintDirection direction,
                  bool noCloseByPress);
  IHintStatusView* ShowHintButton(HintStatusData data);
  void Close();

 private:
  bool Init(const std::string& uid, IHintStatusView* view);
  void SetTexts(HintStatusData& data, HintType type);

  engine::Ref<HintStatusView> _view = engine::Bound();
  engine::Ref<HintWithButtonView> _viewButton = engine::Bound();
  engine::Ref<IHintStatusView> _iView;  // the last view that was used
  ui::LocalizationManager& _localizationManager = engine::Bound();
  const DescriptionBase& _descriptions = engine::Bound();
  std::string _previous;
};

/// Opens a hint at a tap on its object, and with `_isForRest` also when the mouse rests on it.
class HintStatusComponent : public engine::Component {
 public:
  void Inject(HintStatusManager* hintStatusManager) { _hintStatusManager = hintStatusManager; }

  const std::string& Uid() const { return _uid; }
  void Set(const std::string& uid, engine::Object* point, const glm::vec2& shift, HintDirection direction);
  void SetUid(const std::string& uid) { _uid = uid; }
  void SetCellAsItem() { _isCellAsItem = true; }
  void SetClickDisable(bool on) { _isClickDisable = on; }
  void ChangeDataUid(const std::string& dataUid) { _data.Uid = dataUid; }
  /// Turns the hint into one with buttons, which `onHintClick` fills in just before the hint opens.
  void SetHintWithButton(const std::string& uid, const std::string& localKey, ui::Action onButtonClick,
                         std::function<void(HintStatusDataBase&)> onHintClick);
  void Init();
  void Click();
  void ClickByCellAsItem() { Open(HintType::Item); }
  void ClickForButton();
  void OnButtonClick() { ui::Do(_onButtonClick); }
  void UnListen();
  void CloseHint() { IShowNow = false; }
  void DisableHint();

  bool IShowNow = false;  // this hint is the open one

 private:
  void OnCreated() override;
  void OnDisabled() override;
  void OnLateFrame() override;
  void OpenAtRest();
  void ShowAlone();
  void Open(HintType type);
  ui::Action OnClose();  // for the view, which may outlive this component
  glm::vec2 Point() const;

  std::string _uid;
  engine::Ref<engine::Object> _point;  // what the hint points at; by default this object
  glm::vec2 _shift{0};                 // from that point, in units
  HintDirection _direction = HintDirection::Under;
  HintViewType _viewType = HintViewType::Base;
  bool _isForRest = false;  // also opens when the mouse rests on the object
  FIELDS(HintStatusComponent, _uid, _point, _shift, _direction, _viewType, _isForRest)

  double _restTime = 0;  // since when the mouse rests on the object
  bool _isSeen = false;
  bool _isCellAsItem = false, _isClickDisable = false;
  ui::Action _onButtonClick;
  engine::Ref<IHintStatusView> _hint;
  engine::Ref<ui::UISimpleButton> _button;
  engine::Ref<UIDragItemCell> _cell;
  engine::Ref<UIUpgradableResultSlot> _slot;
  HintStatusManager* _hintStatusManager = nullptr;
  HintStatusData _data;
};

}  // namespace game::items
