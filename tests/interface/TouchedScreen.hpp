// A screen of 1080 x 720 with a canvas that tests touch with their fingers, frame by frame.
#pragma once

#include <gtest/gtest.h>

#include "engine/app/App.hpp"
#include "engine/app/Window.hpp"
#include "engine/input/Input.hpp"
#include "engine/interface/Controls.hpp"
#include "engine/scene/Template.hpp"
#include "engine/scene/World.hpp"

struct TouchedScreen : testing::Test {
  TouchedScreen() {
    engine::Window::Open({.Size = {1080, 720}, .Offscreen = true});
    engine::Window::SetSize({1080, 720});
    canvas = &engine::Object::Make("Canvas");
    canvas->Add<engine::Canvas>();
  }
  ~TouchedScreen() override {
    engine::World::Clear(true);
    engine::Input::ReleaseAll();
    Frame();
  }

  /// A control from JSON text, its middle at a point of the screen.
  template <class T>
  T& Show(const std::string& json, const glm::vec2& middle = {540, 360}) const {
    engine::Object& object = engine::Copy(engine::TemplateFromText(json), canvas);
    object.SetPosition({middle, 0});
    Frame();
    return *object.Find<T>();
  }

  static void Frame(double seconds = 0.02) { engine::RunFrame(seconds); }
  static void Play(double seconds) {
    for (; seconds > 0.001; seconds -= 0.02) Frame();
  }
  static void Press(const glm::vec2& point, int finger = 0) {
    engine::Input::PressFinger(finger, point, true);
    Frame();
  }
  static void Move(const glm::vec2& point, int finger = 0) {
    engine::Input::MoveFinger(finger, point);
    Frame();
  }
  static void Release(const glm::vec2& point, int finger = 0) {
    engine::Input::PressFinger(finger, point, false);
    Frame();
  }

  engine::Object* canvas;
};
