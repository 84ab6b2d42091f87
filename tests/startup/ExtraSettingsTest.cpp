#include <gtest/gtest.h>

#include "game/startup/ExtraSettings.hpp"

TEST(ExtraSettings, TheServersAddressEndsWithOneSlashUnlessThereIsNone) {
  game::startup::ExtraSettings settings;
  for (const auto& [name, address] : {std::pair("", ""),
                                      {"https://a.example", "https://a.example/"},
                                      {"https://a.example/", "https://a.example/"}}) {
    settings._serverName = name;
    EXPECT_EQ(settings.ServerName(), address);
  }
}
