// How far a download is, for whoever shows it.
#pragma once

#include <algorithm>
#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "engine/base/EnumNames.hpp"
#include "engine/base/Fields.hpp"

namespace game::bundles {

enum class ProgressType {
  Simple,  // counted in parts
  Full     // counted in bytes
};
NAMES(ProgressType, Simple, Full)

struct IProgressView {
  virtual ~IProgressView() = default;
  virtual void RefreshProgress(std::int64_t total, std::int64_t current, ProgressType type) = 0;
};

/// What the player reads during a download.
struct ProgressTexts {
  struct Row {
    int Percent = 0;  // how much has come when the text appears
    std::string LocalizationKey;
    FIELDS(Row, Percent, LocalizationKey)
  };

  void AfterLoad() { std::ranges::stable_sort(Texts, std::greater(), &Row::Percent); }
  const std::string& GetLocalizationKey(int percent) const {
    const auto row = std::ranges::find_if(Texts, [=](const Row& each) { return each.Percent <= percent; });
    return (row == Texts.end() ? Texts.back() : *row).LocalizationKey;
  }

  std::vector<Row> Texts;  // the highest percentage first
  FIELDS(ProgressTexts, Texts)
};

}  // namespace game::bundles
