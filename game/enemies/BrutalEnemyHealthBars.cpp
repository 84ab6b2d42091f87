#include "game/enemies/BrutalEnemyHealthBars.hpp"

namespace game::enemies {

void BrutalEnemyHealthBars::Create(const IEnemyManager& enemy) {
  if (!enemy.GetObject()) return;
  _healthBarManager.Remove(*enemy.GetObject());
  const EnemyModel& model = enemy.GetModel();
  player::UIHealthBarPanel* const bar = _healthBarManager.Create(*enemy.GetObject(), model.MaxHP);
  if (!bar) return;
  if (model.Index.Uid == "Bot")
    bar->InitBot(model.Name, model.Level);
  else
    bar->InitEnemy(model.Name, model.MarkerIcon);
  bar->Distance = model.PlayerDetectionRadius;
}

void BrutalEnemyHealthBars::Destroy(const IEnemyManager& enemy) {
  if (enemy.GetObject()) _healthBarManager.Remove(*enemy.GetObject());
}

void BrutalEnemyHealthBars::Show(const IEnemyManager& enemy, bool isShow) {
  auto* const bar = enemy.GetObject() ? _healthBarManager.GetPanel(*enemy.GetObject()) : nullptr;
  if (!bar) return;
  bar->KeepInView(isShow);
  bar->Show(isShow);
}

}  // namespace game::enemies
