// A fixture for tests that write authored files of their own.
#pragma once

#include <gtest/gtest.h>

#include "engine/base/Log.hpp"
#include "engine/scene/Asset.hpp"
#include "engine/scene/Template.hpp"
#include "engine/scene/World.hpp"
#include "engine/storage/Files.hpp"
#include "tests/TempFolder.hpp"

struct Authoring : testing::Test {
  Authoring() {
    engine::files::LayOver(folder.Get());
    engine::ReleaseTemplates();  // earlier tests may have read other files
    engine::ForgetAssets();
  }
  ~Authoring() override {
    engine::World::Clear(true);
    engine::ReleaseTemplates();
    engine::ForgetAssets();
    engine::StopListeningToLog(listening);
  }
  void Write(const std::string& file, const std::string& text) const {
    engine::files::Write(folder / file, text);
  }

  TempFolder folder;
  std::vector<std::string> log;
  int listening = engine::ListenToLog(
      [this](const std::string& message, const std::string&, engine::LogLevel) { log.push_back(message); });
};
