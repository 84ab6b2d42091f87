// Lets the story put strangers on the island where the player is, and dots over what he should find.
#pragma once

#include <map>

#include "game/core/GameTimer.hpp"
#include "game/enemies/BotGenerator.hpp"

namespace game::enemies {

struct IPlaceBotGenerator {
  /// Gets the new stranger, or null when he couldn't be made, such as without a free place.
  using OnCreate = std::function<void(IEnemyManager*)>;

  virtual ~IPlaceBotGenerator() = default;
  virtual bool IsPlaces() const = 0;
  virtual IEnemyManager* Create(const std::string& uid) = 0;
  virtual void DeferredCreate(const std::string& uid, float seconds, OnCreate onCreate) = 0;
  /// Removes all strangers, and stops those who were still to come.
  virtual void DestroyAll() = 0;
};

class IslandBotGenerator : public IPlaceBotGenerator {
 public:
  IslandBotGenerator() {
    engine::Bound<core::EndGameTimer>().Listen(this, &IslandBotGenerator::OnEndGameTimer);
  }

  bool IsPlaces() const override { return FindPlace() != nullptr; }
  IEnemyManager* Create(const std::string& uid) override;
  void DeferredCreate(const std::string& uid, float seconds, OnCreate onCreate) override;
  void DestroyAll() override;

 private:
  struct DeferredBotCreateValue {
    std::string Uid;
    OnCreate Created;
  };

  static BotSpawnPointOnIslandComponent* FindPlace();
  void OnEndGameTimer(int id);

  IBotGenerator& _botGenerator = engine::Bound();
  core::GameTimer& _gameTimer = engine::Bound();
  std::map<int, DeferredBotCreateValue> _deferredIds;  // strangers still to come, by the ids of their timers
};

/// Puts a dot `height` above an object. The dot shows while the player is between `minDistance` and
/// `maxDistance` away. All in metres.
struct IDotMarkerCreator {
  virtual ~IDotMarkerCreator() = default;
  virtual void CreateMarker(engine::Object& object, float height, float minDistance, float maxDistance) = 0;
  virtual void RemoveMarker(engine::Object& object) = 0;
};

class DotMarkerCreator : public IDotMarkerCreator {
 public:
  void CreateMarker(engine::Object& object, float height, float minDistance, float maxDistance) override;
  void RemoveMarker(engine::Object& object) override;

 private:
  hud::SceneMarkerSystem& _sceneMarkerSystem = engine::Bound();
};

}  // namespace game::enemies
