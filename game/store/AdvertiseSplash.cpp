#include "game/store/AdvertiseSplash.hpp"

#include "engine/scene/Describe.hpp"

namespace game::store {

COMPONENT(AdvertiseSplash)

}  // namespace game::store
