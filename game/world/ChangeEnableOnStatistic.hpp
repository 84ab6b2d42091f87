#pragma once

#include "engine/scene/Object.hpp"
#include "game/save/GameDataSaver.hpp"

namespace game::world {

/// Shows `_enable` in place of `_disable` once a counter such as "repair.Bunker1" has grown.
class ChangeEnableOnStatistic : public engine::Component {
 public:
  void Inject(save::GameDataChange* change, save::GameDataSaver* saver);

 private:
  void OnCreated() override;
  void OnChange(std::string name, int value);
  void Swap();

  std::string _triggerStatArg1;  // the counter's name
  engine::Ref<engine::Object> _disable, _enable;
  float _delay = 0;  // seconds to wait when the counter grows while the object exists
  save::GameDataChange* _gameDataChange = nullptr;
  save::GameDataSaver* _gameDataSaver = nullptr;
  FIELDS(ChangeEnableOnStatistic, _triggerStatArg1, _disable, _enable, _delay)
};

}  // namespace game::world
