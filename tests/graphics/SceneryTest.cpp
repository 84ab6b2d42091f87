// Pictures of small scenes: what stands where, in which colour.
#include <gmock/gmock.h>

#include "engine/app/Window.hpp"
#include "engine/base/Clock.hpp"
#include "engine/graphics/Camera.hpp"
#include "engine/graphics/DynamicResolution.hpp"
#include "engine/graphics/Effects.hpp"
#include "engine/graphics/Environment.hpp"
#include "engine/graphics/Model.hpp"
#include "engine/graphics/Renderer.hpp"
#include "engine/interface/Controls.hpp"
#include "engine/scene/Object.hpp"
#include "engine/scene/Template.hpp"
#include "engine/scene/World.hpp"

namespace engine {

const Color kRed{1, 0, 0}, kGreen{0, 1, 0};

/// A camera at the origin that looks ahead, in the light of a sun from behind and above.
struct Scenery : testing::Test {
  Scenery() {
    Window::Open({.Size = {120, 80}, .Offscreen = true});
    TheEnvironment() = {.Fog = false};
    Object& sun = Object::Make("Sun");
    sun.SetAngles({40, 20, 0});
    sun.Add<Light>();
    eye.SetTag("MainCamera");
  }
  ~Scenery() override {
    World::Clear(true);
    Renderer::Screenshot();  // waits for the graphics card, or its memory looks like a leak
  }

  static Model& Ball(const glm::vec3& at, const Color& color, float size = 1, int sides = 8) {
    ModelPart part;
    part.Sides = sides;
    part.Kind = ModelPart::Form::Ball;
    part.Size = glm::vec3(size);
    part.Color = color;
    Object& object = Object::Make("Ball");
    object.SetPosition(at);
    object.Add<Model>().SetMesh(Mesh::Make({part}));
    return *object.Find<Model>();
  }
  /// The strongest colour at a point of the picture: 'r', 'g', 'b', or '-' for black. `x` and `y` are 0 to 1.
  static char Strongest(Bitmap picture, float x, float y) {
    const std::uint8_t* pixel =
        picture.At(static_cast<int>(x * picture.width), static_cast<int>(y * picture.height));
    const auto most = std::max_element(pixel, pixel + 3);
    return *most < 20 ? '-' : "rgb"[most - pixel];
  }
  /// How many triangles a frame draws once the renderer knows which models are hidden.
  static int TrianglesAtRest() {
    for (int i = 0; i < 80; ++i) {
      Renderer::DrawFrame({});
      Renderer::Screenshot();
    }
    return Renderer::DrawnTriangles();
  }
  char Middle() { return Strongest(camera.Take(60, 40), 0.5f, 0.5f); }

  Object& eye = Object::Make("Eye");
  Camera& camera = eye.Add<Camera>();
};

TEST_F(Scenery, NearerThingsHideFartherOnes) {
  EXPECT_EQ(Middle(), 'b');  // the sky
  Ball({0, 0, 9}, kRed);
  EXPECT_EQ(Middle(), 'r');
  Model& near = Ball({0, 0, 5}, kGreen);
  EXPECT_EQ(Middle(), 'g');
  near.Owner().SetLayer(7);
  camera.Layers = LayerMask(1);
  EXPECT_EQ(Middle(), 'r');
}

TEST_F(Scenery, ColoursOfOneRendererLeaveItsMaterialAlone) {
  const auto material = std::make_shared<Material>();
  Model& left = Ball({-1, 0, 5}, {}, 1.5f);
  Model& right = Ball({1, 0, 5}, {}, 1.5f);
  for (Model* model : {&left, &right}) model->SetMaterials({material});
  material->SetColor(kRed);
  left.SetOverride(kGreen);
  const auto seen = [&] {
    const Bitmap picture = camera.Take(60, 40);
    return std::string{Strongest(picture, 0.37f, 0.5f), Strongest(picture, 0.63f, 0.5f)};
  };
  EXPECT_EQ(seen(), "gr");
  left.SetOverride(Color{1, 1, 1, 0});
  EXPECT_EQ(seen(), "br");
  left.SetOverride({});
  EXPECT_EQ(seen(), "rr");
  EXPECT_EQ(left.GetMaterials()[0], material);

  const auto over = std::make_shared<Material>();  // one material more than the mesh has parts
  over->Look = Look::Unlit;
  over->SetColor(kGreen);
  left.SetMaterials({material, over});
  EXPECT_EQ(seen(), "gr");
}

TEST_F(Scenery, WhiteThingsStayWhiteUnderStrongPaint) {
  Model& white = Ball({0, 0, 5}, {}, 1.5f);
  Bitmap plain = camera.Take(60, 40);
  white.SetOverride(Color{1.35f, 1.75f, 2.5f, 1});
  Bitmap painted = camera.Take(60, 40);
  for (int part = 0; part < 3; ++part) EXPECT_NEAR(painted.At(30, 20)[part], plain.At(30, 20)[part], 3);
}

TEST_F(Scenery, PointsAndRaysMeetTheSamePixels) {
  eye.SetPosition({3, 1, -2});
  eye.SetAngles({20, 70, 0});
  const glm::vec2 size = camera.Pixels();
  EXPECT_EQ(size, glm::vec2(120, 80));
  const glm::vec3 ahead = eye.ToWorld({0.5f, 0.25f, 4});
  const glm::vec3 point = camera.ToScreen(ahead);
  EXPECT_GT(point.x, size.x / 2);
  EXPECT_GT(point.y, size.y / 2);
  EXPECT_NEAR(point.z, 4, 1e-4);
  EXPECT_LT(glm::distance(camera.ToWorld(point), ahead), 1e-4);
  const physics::Ray ray = camera.ToRay(point);
  EXPECT_LT(glm::distance(ray.direction, glm::normalize(ahead - eye.Position())), 1e-5);

  const glm::vec3 behind = camera.ToScreen(eye.ToWorld({-0.5f, -0.25f, -4}));
  EXPECT_NEAR(behind.z, -4, 1e-4);
  EXPECT_NEAR(behind.x, point.x, 1e-3);  // what lies behind the camera is mirrored
  EXPECT_NEAR(behind.y, point.y, 1e-3);

  camera.Height = 10;
  EXPECT_NEAR(camera.ToScreen(eye.ToWorld({0, 5, 3})).y, size.y, 1e-3);
  EXPECT_LT(glm::distance(camera.ToWorld(camera.ToScreen(ahead)), ahead), 1e-4);
}

TEST_F(Scenery, LaterCamerasDrawOverEarlierOnesAndIntoSprites) {
  Ball({0, 0, 5}, kRed, 2);
  Model& marker = Ball({0, 50, 5}, kGreen, 1);
  Object& second = Object::Make("Second");
  second.SetPosition({0, 50, 0});
  Camera& over = second.Add<Camera>();
  over.Clear = false;
  over.Order = 1;
  const auto shown = [](float x) {
    Renderer::DrawFrame({});
    return Strongest(Renderer::Screenshot(), x, 0.5f);
  };
  EXPECT_EQ(shown(0.5f), 'g');
  EXPECT_EQ(shown(0.59f), 'r');
  EXPECT_EQ(Camera::Main(), &camera);

  const SpriteRef sprite = over.DrawInto(40, 40);
  EXPECT_EQ(sprite->size, glm::vec2(40));
  EXPECT_EQ(shown(0.5f), 'r');
  marker.Owner().SetActive(false);
  second.SetActive(false);
  camera.SetEnabled(false);
  EXPECT_EQ(Camera::Main(), nullptr);
}

TEST_F(Scenery, LooksShowThroughOrHide) {
  Model& thing = Ball({0, 0, 8}, kRed, 3);
  const auto material = std::make_shared<Material>();
  thing.SetMaterials({material});
  Model& screen = Ball({0, 0, 5}, kGreen, 3);
  EXPECT_EQ(Middle(), 'g');
  material->Look = Look::SeenThrough;
  EXPECT_EQ(Middle(), 'r');
  material->Look = Look::Lit;
  const auto glass = std::make_shared<Material>();
  glass->Look = Look::Transparent;
  glass->SetColor({1, 1, 1, 0.2f});
  screen.SetMaterials({glass});
  EXPECT_EQ(Middle(), 'r');

  const auto outlined = std::make_shared<Material>();
  outlined->Look = Look::Outline;
  outlined->Numbers["_Outline"] = 0.5f;
  outlined->Colors["_OutlineColor"] = kGreen;
  thing.SetMaterials({outlined});
  screen.SetOverride(Color{0, 0, 0, 0});
  EXPECT_EQ(Middle(), 'r');
  EXPECT_EQ(Strongest(camera.Take(60, 40), 0.5f, 0.5f + 1.7f / 8 / 1.155f), 'g');
}

TEST_F(Scenery, ThingsThrowShadows) {
  ModelPart ground;
  ground.Size = {20, 0.01f, 20};
  Object& floor = Object::Make("Floor");
  floor.Add<Model>().SetMesh(Mesh::Make({ground}));
  World::FindByName("Sun")->SetAngles({90, 0, 0});
  eye.SetPosition({0, 3, -6});
  eye.LookAt({0, 0, 0});
  const auto brightness = [&] { return *camera.Take(60, 40).At(30, 20); };
  const int lit = brightness();
  Model& cloud = Ball({0, 6, 0}, kRed, 2);
  EXPECT_LT(brightness(), lit * 0.8f);
  cloud.Owner().SetPosition({4, 6, 0});
  EXPECT_NEAR(brightness(), lit, 2);
}

TEST_F(Scenery, LampsLightNothingBelowTheirFloor) {
  World::FindByName("Sun")->SetActive(false);
  Ball({0, 0, 5}, kRed);
  const auto brightness = [&] { return *camera.Take(60, 40).At(30, 20); };
  const int dark = brightness();
  Object& hanging = Object::Make("Lamp");
  hanging.SetPosition({0, 2, 4});
  Light& lamp = hanging.Add<Light>();
  lamp.Kind = Light::Form::Lamp;
  EXPECT_GT(brightness(), dark + 20);
  lamp.Floor = 1;
  EXPECT_EQ(brightness(), dark);
}

TEST_F(Scenery, WhatIsHiddenIsDrawnAgainAsSoonAsItCanBeSeen) {
  const auto middle = [] {
    Renderer::DrawFrame({});
    return Strongest(Renderer::Screenshot(), 0.5f, 0.5f);
  };
  Model& near = Ball({0, 0, 6}, kRed, 4);
  const int alone = TrianglesAtRest();
  const glm::vec3 far(0, 0, 15);
  Ball(far, kGreen);
  EXPECT_EQ(TrianglesAtRest(), alone);
  EXPECT_EQ(middle(), 'r');
  eye.SetPosition({9, 0, 3});
  eye.LookAt(far);
  EXPECT_EQ(middle(), 'g');
  eye.SetPosition({0, 0, 0});
  eye.LookAt(far);
  EXPECT_EQ(TrianglesAtRest(), alone);
  near.Owner().SetActive(false);
  EXPECT_EQ(middle(), 'g');
}

TEST_F(Scenery, AtRestAThingKeepsItsGlass) {
  ModelPart box, pane;
  box.At = {-1, 0, 5};
  pane.At = {1, 0, 5};
  pane.Material = "Glass";
  const auto solid = std::make_shared<Material>(), clear = std::make_shared<Material>();
  clear->Look = Look::Transparent;
  solid->SetColor(kRed);
  clear->SetColor(kGreen);
  Model& thing = Object::Make("Thing").Add<Model>();
  thing.SetMesh(Mesh::Make({box, pane}));
  thing.SetMaterials({solid, clear});
  const auto seen = [&] {
    TrianglesAtRest();
    const Bitmap picture = camera.Take(60, 40);
    return std::string{Strongest(picture, 0.37f, 0.5f), Strongest(picture, 0.63f, 0.5f)};
  };
  EXPECT_EQ(seen(), "rg");
  clear->SetColor(kRed);
  EXPECT_EQ(seen(), "rr");
  solid->Look = Look::Transparent;
  solid->SetColor(kGreen);
  EXPECT_EQ(seen(), "gr");
}

TEST_F(Scenery, BesideWhatIsSeenALargerModelCanBeHidden) {
  Ball({0, 0, 6}, kRed);
  Ball({1.45f, 0, 15}, kGreen, 0.3f);
  Ball({0, 0, 5}, kGreen).Owner().SetLocalScale(glm::vec3(0));  // a ball without a size hides nothing
  const int others = TrianglesAtRest();
  Ball({0, 0, 15}, kGreen, 0.5f, 20);
  EXPECT_EQ(TrianglesAtRest(), others);
  eye.SetPosition({0.5f, 0, 0});
  Renderer::DrawFrame({});
  EXPECT_GT(Renderer::DrawnTriangles(), others);
  eye.SetPosition({0, 0, 0});
  EXPECT_EQ(TrianglesAtRest(), others);
}

TEST_F(Scenery, WhoeverStandsStillSeesTheSameWithFewerTriangles) {
  Ball({0, 0, 6}, kRed);
  Ball({0.4f, 0, 9}, kGreen, 1.5f, 20);
  const int atRest = TrianglesAtRest();
  const Bitmap picture = Renderer::Screenshot();
  for (const float height : {0.1f, 0.f}) {
    eye.SetPosition({0, height, 0});
    Renderer::DrawFrame({});
  }
  EXPECT_GT(Renderer::DrawnTriangles(), atRest);
  EXPECT_EQ(Renderer::Screenshot().pixels, picture.pixels);
}

TEST_F(Scenery, TheWorldIsLeftOutOnlyBehindAWindowThatHidesIt) {
  const auto behind = [] {  // draws no interface, to show what is left out behind the window
    Renderer::DrawFrame({});
    return Strongest(Renderer::Screenshot(), 0.5f, 0.5f);
  };
  Ball({0, 0, 5}, kRed, 4);
  EXPECT_EQ(behind(), 'r');
  Object& window = Copy(TemplateFromText(R"({
    "Canvas": {"Reference": [120, 80]}, "Group": {},
    "children": [{"name": "Panel", "Rect": {"Size": [100, 70]}, "Image": {}, "Opaque": {"Rim": 5}}]
  })"));
  EXPECT_EQ(behind(), 'r');  // the panel isn't laid out yet
  World::FrameCallbacks();
  Canvas::LayOutAll();
  EXPECT_NE(behind(), 'r');
  window.Find<Group>()->Alpha = 0.9f;
  EXPECT_EQ(behind(), 'r');
  window.Find<Group>()->Alpha = 1;
  Image& panel = *window.FindBelow<Image>();
  panel.Color.a = 0.9f;
  EXPECT_EQ(behind(), 'r');
  panel.Color.a = 1;
  EXPECT_NE(behind(), 'r');
  window.SetActive(false);
  EXPECT_EQ(behind(), 'r');
}

TEST_F(Scenery, AVeilLiesBesideItsWindowAndOverAnEarlierOne) {
  Object& canvas = Copy(TemplateFromText(R"({
    "Canvas": {"Reference": [120, 80]},
    "children": [
      {"Rect": {"Size": [500, 500]}, "Image": {"Color": "#FF0000"}},
      {"Rect": {"Size": [100, 70]}, "Image": {"Color": "#00FF00"}, "Opaque": {"Rim": 5}},
      {"name": "Later", "Rect": {"Size": [500, 500]}, "Image": {"Color": "#0000FF"}}
    ]
  })"));
  World::FrameCallbacks();
  const auto row = [] {  // colours from the left edge to the middle
    Renderer::DrawFrame([] { Canvas::DrawAll(); });
    const Bitmap picture = Renderer::Screenshot();
    std::string colors;
    for (const float x : {0.01f, 0.07f, 0.11f, 0.14f, 0.5f}) colors += Strongest(picture, x, 0.5f);
    return colors;
  };
  EXPECT_EQ(row(), "bbbbb");
  canvas.Child("Later")->SetActive(false);
  EXPECT_EQ(row(), "rrggg");
}

TEST_F(Scenery, BehindAWindowTheWorldIsAtMostOnePictureLate) {
  Model& ball = Ball({0, 0, 5}, kRed, 9);
  Copy(TemplateFromText(R"({
    "Canvas": {"Reference": [120, 80]},
    "children": [{"Rect": {"Size": [60, 60]}, "Image": {}, "Opaque": {"Rim": 5}}]
  })"));
  World::FrameCallbacks();
  Canvas::LayOutAll();
  const auto beside = [] {
    Renderer::DrawFrame({});
    return Strongest(Renderer::Screenshot(), 0.1f, 0.5f);
  };
  for (int picture = 0; picture < 4; ++picture) EXPECT_EQ(beside(), 'r') << picture;
  ball.Owner().SetActive(false);
  beside();
  EXPECT_EQ(beside(), 'b');
  ball.Owner().SetActive(true);
  eye.SetAngles({0, 5, 0});  // a turn of the camera shows the ball at once
  EXPECT_EQ(beside(), 'r');
  eye.SetAngles({0, 180, 0});
  EXPECT_EQ(beside(), 'b');
  Renderer::SetAntialiasing(false);
  eye.SetAngles({0, 0, 0});
  EXPECT_EQ(beside(), 'r');
  Renderer::SetAntialiasing(true);
}

TEST_F(Scenery, ASmallerWorldShowsTheSameWithSignsOfTheirOwnSize) {
  Ball({-1, 0, 5}, kRed, 1.5f);
  Object& arm = Object::Make("Arm");
  Camera& over = arm.Add<Camera>();
  over.Clear = false;
  over.Order = 1;
  over.Layers = LayerMask(1u << 3);
  camera.Layers = LayerMask(~(1u << 3));
  Ball({0, -1.5f, 6}, kRed, 1).Owner().SetLayer(3);
  for (const glm::vec3& at : {glm::vec3(1, 0, 5), {-1, 0, 7}, {0, -0.9f, 3}}) {
    Object& sign = Copy(TemplateFromText(R"({
      "Canvas": {"Where": "World"}, "Rect": {"Size": [1, 1]}, "Image": {"Color": "#00FF00"}
    })"));
    sign.SetPosition(at);
  }
  Canvas::LayOutAll();
  for (const float part : {1.f, 0.5f}) {
    Renderer::SetRenderScale(part);
    Renderer::DrawFrame({});
    const Bitmap picture = Renderer::Screenshot();
    EXPECT_EQ(Strongest(picture, 0.37f, 0.5f), 'r') << part;  // the ball hides a sign
    EXPECT_EQ(Strongest(picture, 0.63f, 0.5f), 'g') << part;
    EXPECT_EQ(Strongest(picture, 0.5f, 0.28f), 'r') << part;  // the arm is drawn over all, even nearer signs
  }
  Renderer::SetRenderScale(1);
}

TEST(DynamicResolution, FollowsTheTimeThatPicturesTake) {
  DynamicResolution size;
  const auto play = [&](double picture, double seconds, int rows = 1080) {
    for (double time = 0; time < seconds; time += picture) size.Take(picture, rows);
    return size.Part();
  };
  EXPECT_EQ(play(0.03, 20), 1);
  size.Take(2, 1080);  // a scene was loaded
  EXPECT_EQ(play(0.03, 20), 1);
  EXPECT_LT(play(0.06, 9), 1);
  const float settled = play(0.03, 9);
  EXPECT_EQ(play(0.03, 20), settled);
  EXPECT_NEAR(play(0.2, 60), 480 / 1080.f, 1e-5);
  EXPECT_EQ(play(0.2, 60, 400), 1);  // a small window stays as it is
  EXPECT_LT(play(0.06, 9), 1);
  EXPECT_EQ(play(0.01, 60), 1);
}

TEST(DynamicResolution, SwingsOnlyWhereTheCardSmoothsTooSlowly) {
  const auto play = [](auto picture) {
    DynamicResolution size;
    for (double time = 0, last = 0; time < 120; time += last)
      size.Take(last = picture(time, size.Part() == 1 && !size.Swings()), 1080);
    return std::pair(size.Swings(), size.Part());
  };
  EXPECT_EQ(play([](double, bool isByCard) { return isByCard ? 0.04 : 0.02; }), std::pair(true, 1.f));
  const auto busy = [](double time, bool) { return std::fmod(time, 60) < 40 ? 0.013 : 0.045; };
  EXPECT_FALSE(play(busy).first);
}

TEST_F(Scenery, PartsWithinOthersAreLeftOut) {
  ModelPart box, inner, sticksOut;
  inner.Size = glm::vec3(0.5f);
  sticksOut.Size = {0.5f, 0.5f, 2};
  const auto triangles = [&](const ModelPart& other) {
    return Mesh::Make({box, other})->Groups()[0].vertices.size() / 3;
  };
  EXPECT_EQ(triangles(inner), 12u);
  EXPECT_EQ(triangles(sticksOut), 24u);
  inner.Material = "Glass";  // glass may show what is inside
  EXPECT_EQ(Mesh::Make({box, inner})->Groups()[1].vertices.size(), 36u);
}

TEST_F(Scenery, WaterStandsWhereItIsSeen) {
  Water& water = Object::Make("Ocean").Add<Water>();
  water.Waves = 0.5f;
  water.Deep = water.Shallow = kRed;
  TheEnvironment().SkyTop = TheEnvironment().SkyHorizon = TheEnvironment().FogColor = kGreen;
  float highest = -1, lowest = 1;
  for (int i = 0; i < 200; ++i) {
    clock::Advance(0.1);
    const float height = water.HeightAt({3, 0, 40});
    highest = std::max(highest, height);
    lowest = std::min(lowest, height);
    // A level camera sees the surface just below the middle of the picture.
    if (i % 50) continue;
    eye.SetPosition({0, 1.5f, 0});
    const Bitmap picture = camera.Take(60, 40);
    EXPECT_EQ(Strongest(picture, 0.5f, 0.6f), 'g');
    EXPECT_EQ(Strongest(picture, 0.5f, 0.1f), 'r');
  }
  EXPECT_THAT(highest, testing::AllOf(testing::Gt(0.2f), testing::Le(0.5f)));
  EXPECT_THAT(lowest, testing::AllOf(testing::Lt(-0.2f), testing::Ge(-0.5f)));
}

TEST_F(Scenery, TheSeaRollsOnAfterHours) {
  const Water& water = Object::Make("Ocean").Add<Water>();
  float height = water.HeightAt({}), leap = 0;
  for (const double end = clock::Game() + 7300; clock::Game() < end;) {
    clock::Advance(0.25);
    leap = std::max(leap, std::abs(water.HeightAt({}) - std::exchange(height, water.HeightAt({}))));
  }
  EXPECT_LT(leap, 0.1f);
}

/// One frame of a twentieth of a second.
void Frame() {
  clock::Advance(0.05);
  World::FrameCallbacks();
  World::LateFrameCallbacks();
  World::EndFrame();
}

TEST_F(Scenery, ParticlesFlyTheirTime) {
  Object& fire = Object::Make("Fire");
  fire.SetActive(false);
  Particles& smoke = fire.Add<Particles>();
  Particles& sparks = Object::Make("Sparks", &fire).Add<Particles>();
  smoke.Rate = 100;
  smoke.Life = smoke.Time = 0.5f;
  sparks.Rate = 0;
  sparks.Burst = 7;
  sparks.PlayAtOnce = false;
  fire.SetActive(true);
  Frame();
  EXPECT_EQ(smoke.GetParticles().size(), 5u);
  EXPECT_TRUE(sparks.GetParticles().empty());
  smoke.PlayAt({0, 0, 9});
  Frame();
  EXPECT_EQ(sparks.GetParticles().size(), 7u);
  EXPECT_NEAR(sparks.GetParticles()[0].place.z, 9, 0.2);
  smoke.Stop();
  Frame();
  EXPECT_EQ(smoke.GetParticles().size(), 5u);
  for (int i = 0; i < 30; ++i) Frame();
  EXPECT_TRUE(smoke.GetParticles().empty());
}

TEST_F(Scenery, ParticlesFlyAsWideAsTheirSpread) {
  for (const float spread : {0.f, 60.f, 90.f, 180.f}) {
    Particles& burst = Object::Make("Burst").Add<Particles>();
    burst.Rate = 0;
    burst.Burst = 500;
    burst.Spread = spread;
    burst.Play();
    Frame();
    float widest = 0;
    for (const Particles::Particle& particle : burst.GetParticles())
      widest = std::max(widest, glm::degrees(std::acos(glm::normalize(particle.speed).y)));
    EXPECT_LT(widest, spread + 0.1f);
    EXPECT_GT(widest, spread * 0.9f - 0.1f);
  }
}

TEST_F(Scenery, ADropBeforeTheEyesHidesNothing) {
  Particles& splash = Object::Make("Splash").Add<Particles>();
  splash.Rate = splash.Speed = 0;
  splash.Burst = 1;
  splash.Lit = false;
  splash.Colors.Keys = {{0, kRed}};
  for (const auto& [ahead, seen] : {std::pair{0.8f, 'r'}, {0.11f, 'b'}}) {
    splash.PlayAt({0, 0, ahead});
    Frame();
    EXPECT_EQ(Middle(), seen);
    splash.Stop();
    for (int i = 0; i < 30; ++i) Frame();
  }
}

TEST_F(Scenery, PanesVeilOnlyWhatShinesBehindThem) {
  const auto glass = std::make_shared<Material>();
  glass->Look = Look::Transparent;
  glass->SetColor({0, 0, 0, 0.5f});
  Ball({0, 0, 6}, kGreen, 3).SetMaterials({glass});
  Object& fire = Object::Make("Fire");
  WorldSprite& flame = fire.Add<WorldSprite>();
  flame.Sprite = MakeSprite("plain", {1, 1, {255, 255, 255, 255}});
  flame.Color = kRed;
  for (const auto& [away, red] : {std::pair{3.f, 255}, {9.f, 128}}) {
    fire.SetPosition({0, 0, away});
    EXPECT_NEAR(*camera.Take(60, 40).At(30, 20), red, 2) << away;
  }
}

TEST_F(Scenery, LinesSpritesAndTextsStandInTheWorld) {
  Line& line = Object::Make("Line").Add<Line>();
  line.Points = {{-3, 0, 5}, {3, 0, 5}};
  line.Width = 1;
  line.Colors.Keys = {{0, kRed}, {0.5f, kRed}, {0.51f, kGreen}};
  Line& other = Object::Make("Other").Add<Line>();
  EXPECT_NE(line.Material, other.Material);
  line.Points = {{-3, 0, 5}, {0, 0, 5}, {3, 0, 5}};
  const Bitmap picture = camera.Take(60, 40);
  EXPECT_EQ(Strongest(picture, 0.3f, 0.5f), 'r');
  EXPECT_EQ(Strongest(picture, 0.7f, 0.5f), 'g');

  Object& heart = Object::Make("Heart");
  heart.SetPosition({0, 0, 4});
  WorldSprite& sprite = heart.Add<WorldSprite>();
  sprite.Sprite = MakeSprite("plain", {1, 1, {255, 255, 255, 255}});
  sprite.Color = kRed;
  EXPECT_EQ(Middle(), 'r');
  Object& name = Object::Make("Name");
  name.SetPosition({0, 0, 3.9f});
  WorldText& text = name.Add<WorldText>();
  text.Text = "█";
  text.Color = kGreen;
  text.Height = 2;
  EXPECT_EQ(Middle(), 'g');
  sprite.Order = 1;
  EXPECT_EQ(Middle(), 'r');
}

}  // namespace engine
