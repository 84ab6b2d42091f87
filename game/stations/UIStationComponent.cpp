#include "game/stations/UIStationComponent.hpp"

#include "engine/scene/Describe.hpp"

namespace game::stations {

COMPONENT(UIStationComponent)

}  // namespace game::stations
