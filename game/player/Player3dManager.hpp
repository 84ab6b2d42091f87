// The player as a figure that wears what the player wears, to be turned with a finger. It stands far below
// the sea before a camera of its own, whose picture the inventory shows.
#pragma once

#include "engine/container/Bound.hpp"
#include "engine/graphics/Camera.hpp"
#include "game/core/PlayerSignals.hpp"
#include "game/core/WindowSignals.hpp"
#include "game/items/Items.hpp"
#include "game/player/Armor.hpp"
#include "game/ui/Joypads.hpp"

namespace game::player {

enum class TypeBodyParts { Arms, Legs, Body, Head, Foots, Hands };
NAMES(TypeBodyParts, Arms, Legs, Body, Head, Foots, Hands)

struct Cloth {
  std::string Uid;  // of the item, and the name of its object on the figure
  items::ThingClass Type = items::ThingClass::Hat;
  std::vector<TypeBodyParts> DisableBodyParts;  // what it hides
  std::optional<engine::Color> Sleeve;          // over the white of the usual ones, as the player sees them
  FIELDS(Cloth, Uid, Type, DisableBodyParts, Sleeve)
};

class ClothData {
 public:
  /// None for an unknown uid, which the log tells.
  const Cloth* GetCloth(const std::string& uid) const;
  const std::vector<std::string>& GetDefaultSet() const { return _defaultSet; }

 private:
  std::vector<Cloth> _clothData;
  std::vector<std::string> _defaultSet;  // worn in the place of a kind that is missing
  FIELDS(ClothData, _clothData, _defaultSet)
};

class Player3dView : public engine::Component {
 public:
  static inline engine::SpriteRef TargetTexture;  // what its camera sees; none without a figure

  void Inject(core::Pause& pause, core::CharacteristicChanged& characteristicChanged,
              const ClothData& clothData);

  /// Also tells everybody what was put on and taken off.
  void UpdateCloth();
  void SetAngle(float angle);

 private:
  void OnCreated() override;
  void OnDestroyed() override { TargetTexture = nullptr; }
  void OnFrame() override;
  void OnPause(bool isPause);

  std::vector<std::string> Worn() const;  // a uid for each place, "" where nothing is worn
  void TellChanges(const std::vector<std::string>& worn);
  void Put(const Cloth& cloth);

  engine::Ref<engine::Object> _player, _bodyParts, _clothes;
  int _width = 520, _height = 816;  // of its picture
  FIELDS(Player3dView, _player, _bodyParts, _clothes, _width, _height)

  engine::Ref<engine::Camera> _camera;
  core::CharacteristicChanged* _characteristicChanged = nullptr;
  const ClothData* _clothData = nullptr;
  items::IStorage* _equipment = nullptr;
  std::vector<std::string> _currentCloth;
  bool _isPause = false;
};

class Player3dManager : public engine::IInitializable {
 public:
  void Initialize() override { _view->UpdateCloth(); }
  void Listen(ui::UITouchpad& touchpad);

 private:
  void OnMoveX(float delta);

  engine::Ref<Player3dView> _view = engine::Bound();
  float _angle = 0;
};

}  // namespace game::player
