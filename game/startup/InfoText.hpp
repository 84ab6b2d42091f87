#pragma once

#include "engine/interface/Controls.hpp"

namespace game::startup {

/// Makes a link of each part of its label's text that stands in [brackets]. A press on the link opens its
/// page.
class InfoText : public engine::Component {
 public:
  /// The rectangle around a link, relative to the text's pivot.
  struct Bounds2D {
    glm::vec2 min{INFINITY}, max{-INFINITY};
    void AddPoint(const glm::vec2& point);
    bool Inside(const glm::vec2& point) const;
  };
  const std::vector<Bounds2D>& Bounds();
  void SetLinks(std::vector<std::string> links) { _links = std::move(links); }

 private:
  struct Link {
    size_t from, to;  // indices of letters
  };

  void OnFrame() override { TakeText(); }
  void OnClick(engine::PointerEvent& event) override;
  void TakeText();
  void MoveButton();

  std::string _text;                // without its brackets
  std::vector<std::string> _links;  // the pages, in the order of the text
  std::vector<Link> _places;
  std::vector<Bounds2D> _bounds;
  FIELDS(InfoText, _links)
};

}  // namespace game::startup
