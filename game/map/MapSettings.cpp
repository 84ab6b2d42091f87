// Binds places, panels and sounds of the small map in `LocationMap.hpp`. The present scenes don't show it.
#include "engine/scene/Asset.hpp"
#include "engine/scene/Bind.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/Scenes.hpp"
#include "game/core/AudioPlayer.hpp"
#include "game/map/LocationMap.hpp"
#include "game/map/MapEventPanel.hpp"
#include "game/startup/SidePanel.hpp"

namespace game::map {

class MapSettings : public engine::Installer {
  void Install(engine::Container& scene) override {
    engine::BindCopy<startup::SidePanel>(scene, _sidePanel);
    engine::BindCopy<EventPanel>(scene, _eventPanel);
    engine::BindCopy<CameraPanel>(scene, _mapCamPanel);
    scene.BindInstance(*_dataBase);
    engine::BindFound<core::AudioPlayer>(scene);
    for (const engine::TemplateRef& place : _dataBase->_locations)
      engine::BindCopy<LocationView>(scene, place).Id(place->Find<LocationView>()->Uid()).AtStart();
  }

  engine::TemplateRef _sidePanel, _eventPanel, _mapCamPanel;
  engine::AssetRef<LocationsDb> _dataBase;
  FIELDS(MapSettings, _sidePanel, _eventPanel, _mapCamPanel, _dataBase)
};
COMPONENT(MapSettings)

}  // namespace game::map
