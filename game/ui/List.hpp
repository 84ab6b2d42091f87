// A list fills itself: `_fish->Show(records)` makes a row for each record, like the one that the template
// has.
#pragma once

#include <functional>
#include <string>
#include <type_traits>
#include <vector>

#include "engine/base/Numbers.hpp"
#include "engine/interface/Controls.hpp"

namespace game::ui {

class List : public engine::Component {
 public:
  void Inject(engine::Container& scene) { _scene = &scene; }

  /// Makes a row for each record and fills it. A child of the row shows the field of the same name: a label
  /// shows a text or number, an image the sprite of that name, and a bool switches the child on or off.
  /// Fields without such a child are left out.
  template <class Record>
  void Show(const std::vector<Record>& records) {
    SetRows(records.size());
    for (size_t index = 0; index < records.size(); ++index) Fill(*_rows[index], records[index]);
  }

  engine::Object& RowAt(size_t place) const { return *_rows[place]; }

  /// In a scroll area: scrolls this row to the top, or as near to it as the end of the list allows.
  void ScrollTo(size_t row);

  /// A press on a row calls `onRow` with its index.
  void Listen(std::function<void(int)> onRow) { _onRow = std::move(onRow); }
  void Unlisten() { _onRow = nullptr; }

 private:
  struct Filler {
    const engine::Object& row;

    void operator()(const char* name, const std::string& text) const;
    void operator()(const char* name, const engine::SpriteRef& sprite) const;
    void operator()(const char* name, const bool& is) const;
    template <class Number>
    requires std::is_arithmetic_v<Number>
    void operator()(const char* name, const Number& number) const {
      (*this)(name, engine::NumberText(number));
    }
    template <class Other>
    void operator()(const char*, const Other&) const {}
  };

  template <class Record>
  static void Fill(const engine::Object& row, Record record) {
    Filler filler{row};
    if constexpr (std::is_pointer_v<Record>)
      Fill(row, *record);
    else
      EachField(filler, record);
  }
  void SetRows(size_t count);

  engine::Ref<engine::Object> Row;
  std::vector<engine::Ref<engine::Object>> _rows;  // rows beyond the last record are switched off
  std::function<void(int)> _onRow;
  engine::Container* _scene = nullptr;
  FIELDS(List, Row)
};

}  // namespace game::ui
