// Colours the sleeves in first person like the cape that the player wears.
#include "engine/graphics/Model.hpp"
#include "engine/scene/Describe.hpp"
#include "game/player/Player3dManager.hpp"

namespace game::player {

class Sleeve : public engine::Component {
 public:
  void Inject(const ClothData* clothes) {
    _clothes = clothes;
    _equipment = engine::Bound<items::IStorage*>("equipment");
    _worn = nullptr;
    Show();
  }

 private:
  void OnFrame() override {
    const items::Cell* const cell = _equipment ? _equipment->Find(items::ThingClass::Cape) : nullptr;
    const items::Item* const worn = cell ? cell->Thing() : nullptr;
    if (worn != std::exchange(_worn, worn)) Show();
  }

  void Show() {
    if (!_clothes) return;
    const Cloth* const cloth =
        _worn ? _clothes->GetCloth(_worn->GetUid()) : _clothes->GetDefault(items::ThingClass::Cape);
    Owner().Find<engine::Model>()->SetOverride(cloth ? cloth->Sleeve : std::nullopt);
  }

  const ClothData* _clothes = nullptr;
  const items::IStorage* _equipment = nullptr;
  const items::Item* _worn = nullptr;
};
COMPONENT(Sleeve)

}  // namespace game::player
