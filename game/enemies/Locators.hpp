// Locators look for targets. They tell the enemy's brain whether there is a target, and where to go.
#pragma once

#include <set>

#include "engine/scene/Tween.hpp"
#include "game/enemies/DamageRecipientsLocatorManager.hpp"

namespace game::enemies {

/// Calls `Look` again and again, except in a pause.
class AbstractLocator : public engine::Component, public ILocator {
 public:
  void Inject(DamageRecipientsLocatorManager& recipients) { _recipients = &recipients; }
  void InitializeLocator(ILocatorController& controller, float radius) override;
  void SetPause(bool pause) override;
  void SetRadius(float radius) { _radius = radius; }

 protected:
  virtual void Look() = 0;  // not called before there is a controller

  DamageRecipientsLocatorManager* _recipients = nullptr;
  engine::Ref<ILocatorController> _controller;
  float _radius = 10;
  float _timeInterval = 0.5f;  // seconds between two looks
  FIELDS(AbstractLocator, _timeInterval)

 private:
  void OnEnabled() override;
  void OnDisabled() override { _looking.Stop(); }

  engine::RunningTween _looking;
  bool _isPause = false;
};

/// Sees the player within its radius.
class PlayerLocator : public AbstractLocator {
 protected:
  /// Whether the enemy sees the player, to whom `way` leads.
  virtual bool IsInSight(const glm::vec3& /*way*/) const { return true; }

 private:
  void Look() override;

  float _stopRadius = 0.5f;  // metres; the enemy doesn't see a player who is nearer
  FIELDS_AFTER(AbstractLocator, PlayerLocator, _stopRadius)
};

/// The enemy sees the player only when it faces him, so that he can steal past behind its back. While it
/// hunts, and once it was hit, it sees all around.
class ZombieVision : public PlayerLocator {
 public:
  void InitializeLocator(ILocatorController& controller, float radius) override;

 private:
  bool IsInSight(const glm::vec3& way) const override;

  float _angle = 140;  // width of the enemy's view, in degrees
  float _hearing = 2;  // metres within which the enemy always notices the player
  FIELDS_AFTER(PlayerLocator, ZombieVision, _angle, _hearing)

  bool _isHurt = false;
};

/// Sends its enemy from one workshop of the dove to another. No template has this component at present.
class PlayerIdler : public AbstractLocator {
 public:
  PlayerIdler() { _timeInterval = 1; }

 private:
  void Look() override;
};

/// Locators of strangers. A body has a `BotLocator` for defence and an `ActiveBotLocator` for hunting.
/// `SetBotAsActive` tells which of them works.
class AbstractBotLocator : public AbstractLocator, public IBotLocator {
 public:
  void SetBotAsActive(bool active) override { _isActiveBot = active; }

 protected:
  bool _isActiveBot = false;
};

/// Remembers where a target was last in view, and sends the stranger there while any target is near.
class BotLocator : public AbstractBotLocator {
  void InitializeLocator(ILocatorController& controller, float radius) override;
  void Look() override;
  bool IsInView(const glm::vec3& point) const;

  float _viewWidth = 9;  // metres
  FIELDS_AFTER(AbstractLocator, BotLocator, _viewWidth)

  float _viewLength = 0;
  std::optional<glm::vec3> _seen;
};

/// Sends the stranger to the most important target around. He notices a target that he has hunted before from
/// twice as far away.
class ActiveBotLocator : public AbstractBotLocator {
  void InitializeLocator(ILocatorController& controller, float radius) override;
  void Look() override;
  bool IsChoice(const AbstractDamageRecipient& target) const;

  std::set<int> _discovered;  // ids of the objects of targets hunted before
  bool _hunts = false;
};

}  // namespace game::enemies
