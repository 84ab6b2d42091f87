// Shows the game on this device and the one from the cloud side by side, to choose one of them. Nothing in
// the game opens this window at present.
#pragma once

#include "game/ui/Buttons.hpp"
#include "game/ui/Localization.hpp"
#include "game/ui/WindowBases.hpp"

namespace game::startup {

struct SaveToChoose {
  int Level = 0, Dublons = 0;
  std::int64_t Time = 0;  // when the game was last left or uploaded, in milliseconds since 1970
  ui::Action OnClick;
};

/// Describes a save. `place` is "Local" or "Server".
std::string TextOf(ui::LocalizationManager& texts, const SaveToChoose& save, const std::string& place);

struct SelectData {
  SaveToChoose Local, Server;
};

class SelectProgressPanel : public ui::UISimpleButton {
 public:
  void Set(const std::string& text) { _text->SetText(text); }

 private:
  engine::Ref<engine::Label> _text;
  FIELDS(SelectProgressPanel, _text)
};

class SelectProgressWindow : public ui::AbstractWindowPrefab {
 public:
  void Inject(ui::LocalizationManager& localization) { _localizationManager = &localization; }

  void SetPanels(const SelectData& data);
  void Listen(const ui::Action& onLocal, const ui::Action& onServer);

 private:
  engine::Ref<SelectProgressPanel> _local, _server;
  engine::Ref<engine::Label> _header;
  ui::LocalizationManager* _localizationManager = nullptr;
  FIELDS(SelectProgressWindow, _local, _server, _header)
};

class SelectProgressWindowManager : public ui::AbstractWindowManager<SelectProgressWindow>,
                                    public ui::IPopUp,
                                    public ui::IOpen<SelectData> {
 public:
  void Open(SelectData data) override { _data = std::move(data); }
  void Listen() override;

 private:
  SelectData _data;
};

}  // namespace game::startup
