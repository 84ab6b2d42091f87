// Small views, most of them of an item and its amount.
#pragma once

#include "game/ui/Buttons.hpp"

namespace game::ui {

/// Tells in an animation what the player has just made, such as "+3 plank".
class UIHintSlot : public engine::Component {
 public:
  void Show(int count, const std::string& icon);
  void Show(int count, const std::string& icon, const std::string& name);

 private:
  void OnCreated() override;

  engine::Ref<engine::Animator> _animator;  // by default this object's animator
  engine::Ref<engine::Label> _text;
  engine::Ref<engine::Image> _icon, _outline;
  engine::Ref<engine::Object> _updateGrid;  // laid out anew at once, since the text changes its width
  FIELDS(UIHintSlot, _animator, _text, _icon, _outline, _updateGrid)
};

class UIIslandRewardCell : public engine::Component {
 public:
  void Set(const std::string& icon, const std::string& amount);

 private:
  engine::Ref<engine::Image> _image;
  engine::Ref<engine::Label> _count;
  FIELDS(UIIslandRewardCell, _image, _count)
};

class UIQuestReward : public engine::Component {
 public:
  void Set(const std::string& icon, int count);
  void Set(int count);

 private:
  engine::Ref<engine::Image> _icon;
  engine::Ref<engine::Label> _count;
  FIELDS(UIQuestReward, _icon, _count)
};

/// No template uses this at present.
class UIIconAcpected : public engine::Component {
 public:
  void Set(const std::string& value);
  void Alpha(float alpha);

 private:
  engine::Ref<engine::Image> _icon;
  FIELDS(UIIconAcpected, _icon)
};

/// No template uses this at present.
class UISimpleInteractableButton : public UISimpleButton {
 public:
  void SetSpriteActive();
  void SetSpriteDeactive();

 private:
  engine::SpriteRef mDeactiveSprite, mActiveSprite;
  FIELDS(UISimpleInteractableButton, mDeactiveSprite, mActiveSprite)
};

}  // namespace game::ui
