// How far a download is, for whoever shows it.
#pragma once

#include <algorithm>
#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/Fields.hpp"
#include "engine/base/Names.hpp"

namespace game::bundles {

enum class ProgressType {
  Simple,  // of parts that have no size
  Full     // of bytes
};
NAMES(ProgressType, Simple, Full)

struct IProgressView {
  virtual ~IProgressView() = default;
  virtual void RefreshProgress(std::int64_t total, std::int64_t current, ProgressType type) = 0;
};

/// What the player reads meanwhile.
struct ProgressTexts {
  struct Row {
    int Percent = 0;  // from which on
    std::string LocalizationKey;
    FIELDS(Row, Percent, LocalizationKey)
  };

  /// `Texts` begin with the lowest.
  const std::string& Get(int percent) const {
    const auto next = std::ranges::upper_bound(Texts, percent, {}, &Row::Percent);
    return (next == Texts.begin() ? next : std::prev(next))->LocalizationKey;
  }

  std::vector<Row> Texts;
  FIELDS(ProgressTexts, Texts)
};

}  // namespace game::bundles
