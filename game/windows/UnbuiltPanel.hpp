// Stands for a panel that isn't there yet, and says so when it is shown.
#pragma once

#include "engine/base/Log.hpp"
#include "game/ui/Unbuilt.hpp"
#include "game/windows/Panels.hpp"

namespace game::windows {

template <class Family>
class UnbuiltPanel : public Family, public ui::IUnbuilt {
 public:
  void Attach(engine::Object*) override { engine::NotBuilt("the panel " + this->Uid()); }
  void Detach() override {}
  void Listen() override {}
  void Unlisten() override {}
};

}  // namespace game::windows
