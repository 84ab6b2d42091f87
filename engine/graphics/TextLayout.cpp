#include "engine/graphics/TextLayout.hpp"

#include <unicode/brkiter.h>
#include <unicode/ubidi.h>
#include <unicode/uchar.h>
#include <unicode/unistr.h>

#include <algorithm>
#include <cmath>
#include <numeric>

#include "engine/base/Numbers.hpp"
#include "engine/graphics/Fonts.hpp"

namespace engine {
namespace {

struct Look {
  float size = 1;
  bool bold = false, italic = false, isTagged = false;
  engine::Color color = {};
};

/// A text without its tags, and how each of its parts looks.
struct Marked {
  icu::UnicodeString text;
  struct Part {
    int end;
    Look look;
  };
  std::vector<Part> parts;

  Marked(const std::string& source, const Look& plain, const TextStyle& style = {}) {
    std::vector<std::pair<std::string, Look>> open{{"", plain}};
    size_t from = 0;
    const auto add = [&](size_t to) {
      auto part = icu::UnicodeString::fromUTF8({source.data() + from, static_cast<int>(to - from)});
      text += style.Capitals ? part.toUpper(icu::Locale::getRoot()) : part;
      if (text.length() > (parts.empty() ? 0 : parts.back().end))
        parts.push_back({text.length(), open.back().second});
    };
    for (size_t at = style.Tags ? source.find('<') : source.npos; at != source.npos;
         at = source.find('<', at + 1)) {
      const size_t end = source.find('>', at);
      if (end == source.npos) break;
      const std::string tag = source.substr(at + 1, end - at - 1);
      std::optional<Look> look;
      if (tag.starts_with('/')) {
        if (open.size() == 1 || open.back().first != tag.substr(1)) continue;
      } else {
        look = Changed(open.back().second, tag);
        if (!look) continue;
      }
      add(at);
      from = end + 1;
      if (look)
        open.emplace_back(tag.substr(0, tag.find('=')), *look);
      else
        open.pop_back();
    }
    add(source.size());
    // Control characters, as names may hold, become invisible ones, so that all others keep their indices.
    for (int at = 0; at < text.length(); ++at)
      if (text[at] != u'\n' && u_iscntrl(text[at]))
        text.setCharAt(at, u_isspace(text[at]) ? u' ' : u'\u2060');
  }

  static std::optional<Look> Changed(Look look, const std::string& tag) {
    const size_t equals = tag.find('=');
    const std::string name = tag.substr(0, equals);
    const std::string value = equals == tag.npos ? "" : tag.substr(equals + 1);
    if (tag == "b") {
      look.bold = true;
    } else if (tag == "i") {
      look.italic = true;
    } else if (name == "color") {
      const auto color = Color::FromText(value);
      if (!color) return std::nullopt;
      look.color = *color;
      look.isTagged = true;
    } else if (name == "size") {
      const auto size = ToNumber<float>(value);
      if (!size || *size <= 0 || *size > 500) return std::nullopt;
      look.size = *size;
    } else {
      return std::nullopt;
    }
    return look;
  }

  const Look& LookAt(int at) const {
    return std::upper_bound(parts.begin(), parts.end() - 1, at,
                            [](int place, const Part& part) { return place < part.end; })
        ->look;
  }
};

/// Consecutive letters with one font, look and direction.
struct Run {
  int from, to;
  const Look* look;
  fonts::GlyphStyle style;
  UBiDiLevel level;
  std::vector<fonts::ShapedGlyph> glyphs;
};

class Setter {
 public:
  Setter(const std::string& source, const TextStyle& style, float scale)
      : _style(style),
        _scale(scale),
        _marked(source, {style.Size, style.Bold, false, false, style.Color}, style),
        _text(_marked.text.getBuffer(), _marked.text.length()),
        _cursors(_text.size() + 1) {}

  TextLayout Set() {
    if (_text.empty()) {
      _layout.cursors = {{0, -Baseline(LineHeight(_style.Size), _style.Size) / _scale}};
      return std::move(_layout);
    }
    for (int from = 0; from <= static_cast<int>(_text.size());) {
      const int end = std::min(_text.find(u'\n', from), _text.size());
      SetParagraph(from, end);
      from = end + 1;
    }
    Align();
    NumberLetters();
    return std::move(_layout);
  }

 private:
  float LineHeight(float size) const { return std::round(size * _style.LineHeight * _scale); }
  /// Places the baseline so that capitals stand in the middle of their line.
  float Baseline(float height, float size) const { return std::round((height + 0.72f * size * _scale) / 2); }

  void SetParagraph(int from, int end) {
    _runs.clear();
    _advances.assign(end - from + 1, 0);
    _from = from;
    FindRuns(from, end);
    for (Run& run : _runs) {
      run.glyphs = fonts::Shape(_text, run.from, run.to, run.style, run.level % 2 != 0);
      for (const fonts::ShapedGlyph& glyph : run.glyphs) _advances[glyph.at - from] += glyph.advance;
    }
    do {
      const int next = LineEnd(from, end);
      SetLine(from, next);
      from = next;
    } while (from < end);
  }

  void FindRuns(int from, int end) {
    const std::vector<UBiDiLevel> levels = Levels(from, end);
    int font = -1;
    for (int at = from; at < end;) {
      UChar32 letter;
      int next = at;
      U16_NEXT(_text.data(), next, end, letter);
      const Look& look = _marked.LookAt(at);
      // Marks, spaces and points take the font of the word before them, if that has them.
      font = fonts::FontOf(letter, look.bold, u_isalnum(letter) ? -1 : font);
      const fonts::GlyphStyle style{font, std::max(1, static_cast<int>(std::lround(look.size * _scale))),
                                    look.italic, look.bold && fonts::IsOnlyRegular(font)};
      const UBiDiLevel level = levels.empty() ? 0 : levels[at - from];
      if (_runs.empty() || _runs.back().look != &look || _runs.back().style != style ||
          _runs.back().level != level)
        _runs.push_back({at, at, &look, style, level, {}});
      _runs.back().to = at = next;
    }
  }

  /// The direction of each letter: odd levels run from right to left. Empty when all letters run from left to
  /// right.
  std::vector<UBiDiLevel> Levels(int from, int end) const {
    constexpr char16_t kFirstRightToLeft = 0x590;
    if (std::all_of(_text.begin() + from, _text.begin() + end,
                    [](char16_t letter) { return letter < kFirstRightToLeft; }))
      return {};
    UErrorCode error = U_ZERO_ERROR;
    UBiDi* const order = ubidi_open();
    ubidi_setPara(order, _text.data() + from, end - from, UBIDI_DEFAULT_LTR, nullptr, &error);
    const UBiDiLevel* const levels = ubidi_getLevels(order, &error);
    std::vector<UBiDiLevel> result;
    if (U_SUCCESS(error)) result.assign(levels, levels + (end - from));
    ubidi_close(order);
    return result;
  }

  static icu::BreakIterator* Breaks() {
    static icu::BreakIterator* const breaks = [] {
      UErrorCode error = U_ZERO_ERROR;
      return icu::BreakIterator::createLineInstance(icu::Locale::getRoot(), error);
    }();
    return breaks;
  }

  /// Where the line that begins at `from` ends: after a word, or inside a word that is wider than the line.
  int LineEnd(int from, int end) {
    if (_style.Width <= 0) return end;
    const float room = _style.Width * _scale + 0.5f;
    float width = 0;
    int at = from;
    for (; at < end; ++at) {
      width += _advances[at - _from];
      if (width > room && !u_isUWhiteSpace(_text[at])) break;
    }
    if (at == end) return end;
    icu::BreakIterator* const breaks = Breaks();
    breaks->setText(_marked.text);
    const int word = breaks->isBoundary(at) ? at : breaks->preceding(at);
    if (word > from) return word;
    // A letter and its marks stay together.
    while (at > from && _advances[at - _from] == 0) --at;
    if (at > from) return at;
    do ++at;
    while (at < end && _advances[at - _from] == 0);
    return at;
  }

  void SetLine(int from, int end) {
    std::vector<const Run*> runs;
    std::vector<UBiDiLevel> levels;
    float size = 0;
    for (const Run& run : _runs) {
      if (run.from >= std::max(end, from + 1) || run.to <= from) continue;
      runs.push_back(&run);
      levels.push_back(run.level);
      size = std::max(size, run.look->size);
    }
    if (runs.empty()) size = _marked.LookAt(from).size;
    std::vector<int> order(runs.size());
    std::iota(order.begin(), order.end(), 0);
    if (std::any_of(levels.begin(), levels.end(), [](UBiDiLevel level) { return level > 0; }))
      ubidi_reorderVisual(levels.data(), static_cast<int>(levels.size()), order.data());

    const float height = LineHeight(size), baseline = _bottom - Baseline(height, size);
    int seen = end;  // spaces at the end take no room
    while (seen > from && u_isUWhiteSpace(_text[seen - 1])) --seen;
    Line line{_layout.glyphs.size(), from, end};
    float pen = 0;
    for (const int index : order) pen = SetRun(*runs[index], from, end, seen, pen, baseline, line);
    const bool isRightToLeft = !levels.empty() && levels.back() % 2 != 0;
    if (end == static_cast<int>(_text.size()) || _text[end] == u'\n')
      _cursors[end] = {isRightToLeft ? 0 : pen, baseline};
    _lines.push_back(line);
    _bottom -= height;
    _layout.size.x = std::max(_layout.size.x, std::ceil(line.width) / _scale);
    _layout.size.y = -_bottom / _scale;
    ++_layout.lines;
  }

  struct Line {
    size_t firstGlyph;
    int from, end;
    float width = 0;
  };

  float SetRun(const Run& run, int from, int end, int seen, float pen, float baseline, Line& line) {
    const bool isRightToLeft = run.level % 2 != 0;
    for (const fonts::ShapedGlyph& glyph : run.glyphs) {
      if (glyph.at < from || glyph.at >= end || (isRightToLeft && glyph.at >= seen)) continue;
      const fonts::GlyphImage& image = fonts::Draw(glyph.glyph, run.style);
      if (image.sheet) {
        const glm::vec2 place(std::round(pen + glyph.offset.x), baseline + std::round(glyph.offset.y));
        if (_layout.sheets.empty() || _layout.sheets.back() != image.sheet)
          _layout.sheets.push_back(image.sheet);
        _layout.glyphs.push_back({image.sheet.get(), (place + image.from) / _scale,
                                  (place + image.to) / _scale, image.textureFrom, image.textureTo,
                                  run.look->color, run.look->isTagged, static_cast<size_t>(glyph.at)});
      }
      if (glyph.advance > 0) _cursors[glyph.at] = {isRightToLeft ? pen + glyph.advance : pen, baseline};
      pen += glyph.advance;
      if (glyph.at < seen) line.width = std::max(line.width, pen);
    }
    return pen;
  }

  void Align() {
    const float room = _style.Width > 0 ? _style.Width : _layout.size.x;
    const float part = static_cast<float>(_style.Align) / 2;
    for (size_t index = 0; index < _lines.size(); ++index) {
      const Line& line = _lines[index];
      const float shift = std::round((room * _scale - line.width) * part) / _scale;
      const size_t last = index + 1 < _lines.size() ? _lines[index + 1].firstGlyph : _layout.glyphs.size();
      for (size_t glyph = line.firstGlyph; glyph < last; ++glyph) {
        _layout.glyphs[glyph].from.x += shift;
        _layout.glyphs[glyph].to.x += shift;
      }
      const bool isLast = line.end == static_cast<int>(_text.size()) || _text[line.end] == u'\n';
      for (int at = line.from; at < line.end + isLast; ++at) {
        // The letters of a joined glyph share the position of the first.
        if (_cursors[at] == glm::vec2(0) && at > line.from) {
          _cursors[at] = _cursors[at - 1];
          continue;
        }
        _cursors[at] = _cursors[at] / _scale + glm::vec2(shift, 0);
      }
    }
  }

  /// Changes the letters' indices from UTF-16 units to code points.
  void NumberLetters() {
    std::vector<size_t> numbers(_text.size() + 1);
    size_t number = 0;
    for (size_t at = 0; at <= _text.size(); ++at) {
      if (at < _text.size() && U16_IS_TRAIL(_text[at])) {
        numbers[at] = number - 1;
        continue;
      }
      numbers[at] = number++;
      _layout.cursors.push_back(_cursors[at]);
    }
    for (TextLayout::Glyph& glyph : _layout.glyphs) glyph.letter = numbers[glyph.letter];
  }

  const TextStyle& _style;
  const float _scale;
  const Marked _marked;
  const std::u16string_view _text;
  std::vector<glm::vec2> _cursors;
  std::vector<Run> _runs;        // of the present paragraph
  std::vector<float> _advances;  // of the paragraph's letters
  int _from = 0;
  std::vector<Line> _lines;
  float _bottom = 0;
  TextLayout _layout;
};

}  // namespace

TextLayout TextLayout::Make(const std::string& text, const TextStyle& style, float scale) {
  return Setter(text, style, scale > 0 ? scale : 1).Set();
}

std::string TextLayout::Plain(const std::string& text) {
  std::string plain;
  Marked(text, {}).text.toUTF8String(plain);
  return plain;
}

}  // namespace engine
