// The arms have the sleeves of whatever the player wears.
#include <algorithm>

#include "engine/container/Bound.hpp"
#include "engine/graphics/Model.hpp"
#include "engine/scene/Asset.hpp"
#include "engine/scene/Describe.hpp"
#include "game/items/Storage.hpp"

namespace game::player {

struct Sleeves {
  struct Row {
    std::string Uid;
    engine::Color Color;  // over the white of a shirt; that of skin has none
    FIELDS(Row, Uid, Color)
  };
  std::vector<Row> List;
  FIELDS(Sleeves, List)
};

class Sleeve : public engine::Component {
 public:
  void Inject() { _equipment = engine::Bound<items::IStorage*>("equipment"); }

 private:
  void OnFrame() override {
    const items::Cell* const cell = _equipment ? _equipment->Find(items::ThingClass::Cape) : nullptr;
    const items::Item* const worn = cell ? cell->Thing() : nullptr;
    if (worn == std::exchange(_worn, worn)) return;
    const auto& sleeves = engine::Asset<Sleeves>("Sleeves").List;
    const auto found = std::ranges::find(sleeves, worn ? worn->GetUid() : "", &Sleeves::Row::Uid);
    Owner().Find<engine::Model>()->SetOverride(found == sleeves.end() ? std::nullopt
                                                                      : std::optional(found->Color));
  }

  const items::IStorage* _equipment = nullptr;
  const items::Item* _worn = nullptr;
};
COMPONENT(Sleeve)

}  // namespace game::player
