// The player's figure in the inventory, which wears the same clothes and can be turned. It stands far below
// the sea, in front of a camera of its own.
#pragma once

#include "engine/container/Bound.hpp"
#include "engine/graphics/Camera.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/items/Items.hpp"
#include "game/player/Armor.hpp"
#include "game/player/BotClothEquipment.hpp"
#include "game/ui/Joypads.hpp"

namespace game::player {

class Player3dView : public engine::Component {
 public:
  static inline engine::SpriteRef TargetTexture;  // what the figure's camera sees; none without a figure

  void Inject(core::CharacteristicChanged& characteristicChanged);

  /// Dresses the figure, and fires `core::CharacteristicChanged` for what was put on and taken off.
  void UpdateCloth();
  void SetAngle(float angle);
  /// The figure's camera draws only while the figure is on the screen.
  void SetSeen(bool isSeen) { _camera->SetEnabled(isSeen); }
  /// Puts the figure where `player` is, for a camera that sees the player from outside. Null puts the figure
  /// back before its own camera.
  void StandIn(const engine::Object* player);

 private:
  void OnCreated() override;
  void OnDestroyed() override { TargetTexture = nullptr; }
  void OnFrame() override;

  std::vector<std::string> Worn() const;  // a uid for each place, "" where nothing is worn
  void TellChanges(const std::vector<std::string>& worn);

  engine::Ref<BotClothEquipment> _player;
  int _width = 520, _height = 816;  // of the camera's texture
  FIELDS(Player3dView, _player, _width, _height)

  engine::Ref<engine::Camera> _camera;
  core::CharacteristicChanged* _characteristicChanged = nullptr;
  items::IStorage* _equipment = nullptr;
  std::vector<std::string> _currentCloth;
};

class Player3dManager : public engine::IInitializable {
 public:
  void Initialize() override { _view->UpdateCloth(); }
  void Listen(ui::UITouchpad& touchpad);
  void SetSeen(bool isSeen) {
    if (_view) _view->SetSeen(isSeen);
  }

 private:
  void OnMoveX(float delta);

  engine::Ref<Player3dView> _view = engine::Bound();
  float _angle = 0;
};

}  // namespace game::player
