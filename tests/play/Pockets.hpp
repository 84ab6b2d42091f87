// What the player carries: four pockets, kept between runs, and how they look.
#pragma once

#include "engine/audio/Audio.hpp"
#include "engine/container/Container.hpp"
#include "engine/interface/Controls.hpp"
#include "engine/scene/Template.hpp"
#include "engine/storage/SettingsStore.hpp"

namespace first_scene {

struct PocketsChanged : engine::Signal<> {};

class Pockets {
 public:
  static constexpr int kCount = 4;

  /// The thing in a pocket by the name of its icon; "" when it is empty.
  std::string At(int pocket) const;
  void Swap(int one, int other);
  /// Into the first empty one; false when there is none.
  bool Add(const std::string& thing);

 private:
  void Put(int pocket, const std::string& thing);

  engine::SettingsStore& _store = engine::Bound();
  PocketsChanged& _changed = engine::Bound();
};

/// The row of pockets at the lower edge.
class PocketRow : public engine::Component {
 public:
  void Inject(engine::Container& container, Pockets& pockets, PocketsChanged& changed);

 private:
  void OnCreated() override;
  void Show();

  engine::TemplateRef Pocket;
  engine::Container* _container = nullptr;
  Pockets* _pockets = nullptr;

  FIELDS(PocketRow, Pocket)
};

/// One of them. What lies in it follows a finger and goes where it is let go.
class PocketSlot : public engine::Component {
 public:
  void Inject(Pockets& pockets) { _pockets = &pockets; }
  void Show(const std::string& thing);

 private:
  void OnDragBegin(engine::PointerEvent& event) override;
  void OnDrag(engine::PointerEvent& event) override;
  void OnDragEnd(engine::PointerEvent& event) override;

  engine::Ref<engine::Image> Icon;
  engine::ClipRef Moved;
  Pockets* _pockets = nullptr;

  FIELDS(PocketSlot, Icon, Moved)
};

}  // namespace first_scene
