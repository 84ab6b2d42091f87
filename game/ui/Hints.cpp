#include "game/ui/Hints.hpp"

#include <algorithm>

#include "engine/scene/Describe.hpp"
#include "game/startup/SplashScreenDownloader.hpp"

namespace game::ui {
namespace {

/// The part of the player's saved options that has the language.
struct SavedOptions {
  ui::Language Language = ui::Language::English;
  FIELDS(SavedOptions, Language)
};

}  // namespace

COMPONENT(HintView)

void Hints::AfterLoad() {
  std::vector<Hint> visible = _hints;
  std::erase_if(visible, [](const Hint& hint) { return !hint.Visible; });
  std::stable_sort(visible.begin(), visible.end(),
                   [](const Hint& one, const Hint& other) { return one.Order < other.Order; });
  _orderedHints.clear();
  for (const Hint& hint : visible) _orderedHints.push_back(hint.Uid);
}

const std::string& Hints::GetRandom() const {
  return Get(engine::Chance().Int(0, static_cast<int>(_hints.size())));
}

void HintView::Inject(core::IDataService& dataService, LocalizationManager& localization,
                      ILocalizationLanguage& language, Hints& hints) {
  _dataService = &dataService;
  _localization = &localization;
  _language = &language;
  _hints = &hints;
}

void HintView::OnCreated() {
  if (_hintPanel) _hintPanel->SetActive(false);
  if (!_dataService) return;
  if (const auto options = _dataService->GetObject<SavedOptions>("Settings.All"))
    _language->SetCurrentLanguage(options->Language);
  if (!_dataService->Has(HINT_SHOW)) _dataService->SetInt(HINT_SHOW, 0);
  Run(Wait());
}

engine::Routine HintView::Wait() {
  co_await engine::RealSeconds{startup::SplashScreenDownloader::Pause};
  ShowHint();
}

void HintView::ShowHint() {
  if (_hints->IsEmpty() || !_hintPanel || !_hint) return;
  _hintPanel->SetActive(true);
  std::string uid;
  if (_isRandom) {
    uid = _hints->GetRandom();
  } else {
    const int index = _dataService->GetInt(HINT_SHOW);
    uid = _hints->Get(index);
    _dataService->SetInt(HINT_SHOW, index + 1);
  }
  _hint->SetText(_localization->Get("Hints." + uid));
}

}  // namespace game::ui
