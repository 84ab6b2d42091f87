// One hint for the player while the game loads; each start shows the next.
#pragma once

#include "engine/interface/Controls.hpp"
#include "game/core/DataService.hpp"
#include "game/ui/Localization.hpp"

namespace game::ui {

struct Hint {
  std::string Uid;
  int Order = 0;
  bool Visible = true;
  FIELDS(Hint, Uid, Order, Visible)
};

class Hints {
 public:
  void AfterLoad();  // sorts the visible hints
  bool IsEmpty() const { return _orderedHints.empty(); }
  const std::string& Get(int index) const { return _orderedHints[index % _orderedHints.size()]; }
  const std::string& GetRandom() const;

 private:
  std::vector<Hint> _hints;
  std::vector<std::string> _orderedHints;
  FIELDS(Hints, _hints)
};

class HintView : public engine::Component {
 public:
  static constexpr const char* HINT_SHOW = "hint.show";

  void Inject(core::IDataService& dataService, LocalizationManager& localization,
              ILocalizationLanguage& language, Hints& hints);

 private:
  void OnCreated() override;
  engine::Routine Wait();
  void ShowHint();

  engine::Ref<engine::Object> _hintPanel;
  engine::Ref<engine::Label> _hint;
  bool _isRandom = false;
  core::IDataService* _dataService = nullptr;
  LocalizationManager* _localization = nullptr;
  ILocalizationLanguage* _language = nullptr;
  Hints* _hints = nullptr;

  FIELDS(HintView, _hintPanel, _hint, _isRandom)
};

}  // namespace game::ui
