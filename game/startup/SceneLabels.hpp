// Small parts of the interface that show one thing. The present scenes have none.
#pragma once

#include "engine/interface/Controls.hpp"

namespace game::startup {

/// How much a food gives: "+5".
class FoodDescriptionStatus : public engine::Component {
 public:
  void Show(bool show) { Owner().SetActive(show); }
  void SetText(int count) { _count->SetText((count > 0 ? "+" : "") + std::to_string(count)); }

 private:
  engine::Ref<engine::Label> _count;
  FIELDS(FoodDescriptionStatus, _count)
};

/// Says in every scene, over everything else, that this is a test build.
class TestMessage : public engine::Component {
 private:
  void OnCreated() override { Owner().KeepBetweenScenes(); }
};

}  // namespace game::startup
