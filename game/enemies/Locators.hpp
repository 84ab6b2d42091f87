// Whom an enemy sees. A locator tells its controller where to go, and whether there is anybody at all.
#pragma once

#include <set>

#include "engine/scene/Tween.hpp"
#include "game/enemies/DamageRecipientsLocatorManager.hpp"

namespace game::enemies {

/// Looks around again and again, except in a pause.
class AbstractLocator : public engine::Component, public ILocator {
 public:
  void Inject(DamageRecipientsLocatorManager& recipients) { _recipients = &recipients; }
  void InitializeLocator(ILocatorController& controller, float radius) override;
  void SetPause(bool pause) override;
  void SetRadius(float radius) { _radius = radius; }

 protected:
  virtual void Look() = 0;  // only with a controller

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
  /// Whether it sees somebody who is this way, and this far, from it.
  virtual bool IsInSight(const glm::vec3& /*way*/) const { return true; }

 private:
  void Look() override;

  float _stopRadius = 0.5f;  // it goes no nearer
  FIELDS_AFTER(AbstractLocator, PlayerLocator, _stopRadius)
};

/// Finds only whom it faces, so that one can steal past behind its back. Whom it hunts it doesn't lose again.
class ZombieVision : public PlayerLocator {
 public:
  void InitializeLocator(ILocatorController& controller, float radius) override;

 private:
  bool IsInSight(const glm::vec3& way) const override;

  float _angle = 140;  // how wide it sees, in degrees
  float _hearing = 2;  // metres at which it notices everybody
  FIELDS_AFTER(PlayerLocator, ZombieVision, _angle, _hearing)

  bool _isHurt = false;
};

/// Sends its enemy from one workshop of the dove to another. No template has one at present.
class PlayerIdler : public AbstractLocator {
 public:
  PlayerIdler() { _timeInterval = 1; }

 private:
  void Look() override;
};

/// Locators of strangers. A body has one for sitting still and one for hunting, and only that of its mood
/// works.
class AbstractBotLocator : public AbstractLocator, public IBotLocator {
 public:
  void SetBotAsActive(bool active) override { _isActiveBot = active; }

 protected:
  bool _isActiveBot = false;
};

/// Notices who comes into view, and remembers where that was.
class BotLocator : public AbstractBotLocator {
  void InitializeLocator(ILocatorController& controller, float radius) override;
  void Look() override;
  bool IsInView(const glm::vec3& point) const;

  float _viewWidth = 9;  // metres
  FIELDS_AFTER(AbstractLocator, BotLocator, _viewWidth)

  float _viewLength = 0;
  std::optional<glm::vec3> _seen;
};

/// Goes for the most important target around, and keeps to whom it has chosen.
class ActiveBotLocator : public AbstractBotLocator {
  void InitializeLocator(ILocatorController& controller, float radius) override;
  void Look() override;
  bool IsChoice(const AbstractDamageRecipient& target) const;

  std::set<int> _discovered;  // by the ids of their objects
  bool _hunts = false;
};

}  // namespace game::enemies
