#include "game/hud/EnemyPointer.hpp"

#include "engine/scene/Describe.hpp"
#include "game/ui/Sprites.hpp"

namespace game::hud {

COMPONENT(UIStaticENSPanel)

void UIStaticENSPanel::SetIcon(const std::string& icon) { ui::UISupport::SetSprite(_icon, icon); }

void UIStaticENSPanel::Show(bool cond) {
  Owner().SetActive(cond);
  Owner().MoveToLast();
}

void StaticENSManager::Listen() {
  if (std::exchange(_isListen, true)) return;
  _view->Listen([this] { OnLookAt(); });
  _enemyList = _enemies.GetManagers();  // enemies may have come or gone since `Unlisten`
  _create.Listen(this, &StaticENSManager::OnCreate);
  _destroy.Listen(this, &StaticENSManager::OnDestroy);
}

void StaticENSManager::Unlisten() {
  if (!std::exchange(_isListen, false)) return;
  _create.Leave(this, &StaticENSManager::OnCreate);
  _destroy.Leave(this, &StaticENSManager::OnDestroy);
  _enemyList.clear();
  _nearest = nullptr;
  _view->Show(false);
  AbstractPanelManager::Unlisten();
}

void StaticENSManager::LateStep() {
  std::erase_if(_enemyList, [](const auto* enemy) { return !enemy->GetObject(); });
  enemies::IEnemyManager* const nearest = FindNearest();
  if (nearest == std::exchange(_nearest, nearest)) return;
  if (nearest) _view->SetIcon(nearest->GetModel().MarkerIcon);
  _view->Show(nearest);
}

enemies::IEnemyManager* StaticENSManager::FindNearest() const {
  const auto distance = [this](const enemies::IEnemyManager* enemy) {
    return glm::distance(enemy->GetObject()->Position(), _player.GetPosition());
  };
  const auto found = std::ranges::min_element(_enemyList, {}, distance);
  return found == _enemyList.end() ? nullptr : *found;
}

void StaticENSManager::OnLookAt() {
  constexpr float kTime = 0.1f;  // seconds
  if (!_nearest) return;
  if (const engine::Object* const body = _nearest->GetObject()) {
    _lockInput.Fire(kTime);
    _lookAt.Fire(body->Position(), kTime);
  }
  _statisticsInc.Fire("interface.enemy." + _nearest->GetUid());
}

void StaticENSManager::OnDestroy(enemies::IEnemyManager& enemy, bool isDespawned) {
  if (enemy.GetTruncateUid() == "SpiderTutorial.1") _analytics.Event("island.spider.killed");
  if (!isDespawned) _statisticsInc.Fire("player.kill." + enemy.GetTruncateUid());
  std::erase(_enemyList, &enemy);
  if (_nearest != &enemy) return;
  _nearest = nullptr;
  _view->Show(false);
}

}  // namespace game::hud
