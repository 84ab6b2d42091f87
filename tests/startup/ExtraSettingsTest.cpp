#include <gtest/gtest.h>

#include "game/core/ExtraSettings.hpp"

TEST(ExtraSettings, TheServersAddressEndsWithOneSlashUnlessThereIsNone) {
  game::core::ExtraSettings settings;
  for (const auto& [name, address] : {std::pair("", ""),
                                      {"https://a.example", "https://a.example/"},
                                      {"https://a.example/", "https://a.example/"}}) {
    settings._serverName = name;
    EXPECT_EQ(settings.ServerName(), address);
  }
}
