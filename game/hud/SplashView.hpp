// Announces what the player has got: an icon, a title and some lines below.
#pragma once

#include "engine/interface/Controls.hpp"
#include "engine/scene/Animator.hpp"

namespace game::hud {

struct SplashSub {
  std::string Icon, Text, Background;
};

struct ItemAdd {
  std::string Icon, Name;
  std::vector<SplashSub> Subs;
};

class SubMessage : public engine::Component {
 public:
  void Set(const SplashSub& sub);

 private:
  engine::Ref<engine::Image> _icon, _background;
  engine::Ref<engine::Label> _lable;
  FIELDS(SubMessage, _icon, _lable, _background)
};

class SplashView : public engine::Component {
 public:
  /// Shows what was got, after the banner of a new level if there is one. An empty icon or name leaves the
  /// previous one.
  void ShowItemGet(const ItemAdd& item);
  void DisableAllSubs();
  bool IsAnimate() const { return _animItem && _animItem->ClipName() == "SplashReward"; }

 private:
  void OnCreated() override {
    if (!_animItem) _animItem = Owner().Find<engine::Animator>();
  }

  engine::Ref<engine::Animator> _animItem;  // this object's, unless the template names one
  engine::Ref<engine::Image> _itemImage;
  engine::Ref<engine::Label> _itemTitle;
  std::vector<engine::Ref<SubMessage>> _messages;  // as many lines as there is room for
  FIELDS(SplashView, _animItem, _itemImage, _itemTitle, _messages)
};

}  // namespace game::hud
