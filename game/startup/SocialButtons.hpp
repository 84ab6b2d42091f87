// The game's pages on social networks, with the icons of their buttons.
#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "engine/graphics/Bitmap.hpp"

namespace game::startup {

struct SocialButtonSettings {
  struct Settings {
    std::string Id, Url;
    engine::SpriteRef Icon;
    FIELDS(Settings, Id, Url, Icon)
  };

  std::vector<Settings> SocialButtons;

  const Settings* Get(const std::string& id) const {
    const auto button = std::find_if(SocialButtons.begin(), SocialButtons.end(),
                                     [&](const Settings& each) { return each.Id == id; });
    return button == SocialButtons.end() ? nullptr : &*button;
  }
  std::string GetUrl(const std::string& id) const {
    const Settings* const button = Get(id);
    return button ? button->Url : "";
  }
  FIELDS(SocialButtonSettings, SocialButtons)
};

}  // namespace game::startup
