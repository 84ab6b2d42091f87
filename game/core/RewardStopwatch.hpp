// A reward that comes round again: when it falls due, what may be drawn, and who hands it out. Nothing in the
// game uses it at present.
#pragma once

#include <memory>
#include <vector>

#include "engine/container/Container.hpp"
#include "game/core/Timestamp.hpp"

namespace game::core {

enum class RewardType {
  Coins,
  CoinsMedium,
  CoinsLarge,
  CoinsLarge1,
  CoinsLarge2,
  CoinsLarge3,
  CoinsLarge4,
  CoinsLarge5,
  CoinsLarge6
};

struct IReward {
  virtual ~IReward() = default;
};
struct Reward : IReward {
  RewardType Kind = RewardType::Coins;
  float Amount = 0;
  FIELDS(Reward, Kind, Amount)
};
struct RandomReward : Reward {
  int Chance = 0;
  FIELDS_AFTER(Reward, RandomReward, Chance)
};

/// Draws the rewards on offer.
struct IRewardMagic {
  virtual ~IRewardMagic() = default;
  virtual std::vector<std::shared_ptr<IReward>> Trick() = 0;
};
/// Hands out a reward.
struct IRewardUtilizator {
  virtual ~IRewardUtilizator() = default;
  virtual void Utilize(IReward& reward) = 0;
};

/// Keeps the moment of the next reward by a trusted clock. While that clock has no answer, the device's clock
/// counts, corrected by how far it was off last time.
class RewardStopwatch : public engine::IInitializable, public engine::IDisposable {
 public:
  struct Settings {
    float DelayToRefreshTimestampIfFail = 5;                       // seconds
    std::int64_t FirstRewardDelay = 14'400, RewardDelay = 86'400;  // seconds
    FIELDS(Settings, DelayToRefreshTimestampIfFail, FirstRewardDelay, RewardDelay)
  };

  void Initialize() override;
  void Dispose() override;

  /// Starts anew; -1 seconds stand for the usual delay.
  void Reset(std::int64_t delay);
  /// Ticks until the reward; -1 while unknown.
  Ticks Delay();
  bool IsDone() { return Delay() == 0; }
  Ticks RewardTimestamp();  // when the reward falls due

 private:
  void WhenTimeFetched(bool isValid, Ticks timestamp);

  IDataService& _dataService = engine::Bound();
  ITimestamp& _datetime = engine::Bound();
  OnTimeFetched& _onTimeFetched = engine::Bound();
  Settings& _settings = engine::Bound();
};

class RewardController {
 public:
  Ticks Delay() { return _stopwatch.Delay(); }
  bool IsDone() { return _stopwatch.IsDone(); }
  std::vector<std::shared_ptr<IReward>> GetRewards() { return _magic.Trick(); }
  void Utilize(IReward& reward) {
    _utilizator.Utilize(reward);
    _stopwatch.Reset(-1);
  }

 private:
  RewardStopwatch& _stopwatch = engine::Bound();
  IRewardUtilizator& _utilizator = engine::Bound();
  IRewardMagic& _magic = engine::Bound();
};

}  // namespace game::core
