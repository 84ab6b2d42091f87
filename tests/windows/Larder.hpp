// Shows what there is to eat. A press on something eats it.
#pragma once

#include "game/ui/Buttons.hpp"
#include "game/ui/List.hpp"
#include "game/ui/WindowBases.hpp"

namespace game::items {

struct Food {
  std::string Name, Icon;
  int Count = 0;
  FIELDS(Food, Name, Icon, Count)
};

struct Eaten : engine::Signal<std::string> {};  // the name of the food

class LarderView : public ui::SlidingWindowPrefab {
 public:
  void SetFood(const std::vector<Food>& food) { _food->Show(food); }
  void Listen(const std::function<void(int)>& onFood, const ui::Action& onClose) {
    ListenTo(_food, onFood);
    ListenTo(_done, onClose);
    ListenToClose(onClose);
  }

 private:
  engine::Ref<ui::List> _food;
  engine::Ref<ui::UISimpleButton> _done;
  FIELDS(LarderView, _food, _done)
};

/// Opened with the food that there is.
class LarderManager : public ui::AbstractWindowManager<LarderView>,
                      public ui::IPopUp,
                      public ui::IOpen<std::vector<Food>> {
 public:
  void Open(std::vector<Food> food) override {
    _food = std::move(food);
    _view->SetFood(_food);
  }
  void Listen() override {
    _view->Listen([this](int place) { OnFood(place); }, OnBack());
  }

 private:
  void OnFood(int place) {
    _eaten.Fire(_food[place].Name);
    Close();
  }

  Eaten& _eaten = engine::Bound();
  std::vector<Food> _food;
};

}  // namespace game::items
