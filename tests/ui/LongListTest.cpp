#include <gmock/gmock.h>

#include "engine/container/Container.hpp"
#include "game/ui/LongList.hpp"
#include "tests/interface/TouchedScreen.hpp"

namespace {

using game::ui::LongList;
using testing::ElementsAre;

struct LongLists : TouchedScreen {
  LongLists() {
    list.Inject(services);
    Frame();
  }
  void ShowMany(int count) {
    list.Show(std::vector<int>(count, 0), [this](int place, engine::Object& row) {
      row.SetName(std::to_string(place));
      ++filled;
    });
    Frame();
  }
  std::vector<std::string> Seen() const {
    std::map<float, std::string> seen;  // from the top
    for (const engine::Object* row : content.Children())
      if (row->IsActive()) seen[-row->Position().y] = row->Name();
    std::vector<std::string> names;
    for (const auto& [place, name] : seen) names.push_back(name);
    return names;
  }

  engine::Container services;
  LongList& list =
      Show<LongList>(R"({"use": "Widgets/LongList", "Rect": {"Size": [200, 130]}})");  // rows 52 high
  const engine::Object& content = *list.Owner().Child("Content");
  int filled = 0;
};

TEST_F(LongLists, MakesNoMoreRowsThanAreSeen) {
  ShowMany(1000);
  EXPECT_THAT(Seen(), ElementsAre("0", "1", "2"));
  list.ScrollTo(500);
  EXPECT_THAT(Seen(), testing::Contains("500"));
  for (int place = 500; place < 520; ++place) {
    list.ScrollTo(place);
    Frame();
  }
  EXPECT_THAT(Seen(), testing::Contains("519"));
  EXPECT_LT(content.Children().size(), 8u);
  filled = 0;
  for (int frame = 0; frame < 10; ++frame) Frame();
  EXPECT_EQ(filled, 0);  // no row is filled while nothing moves
  list.ScrollTo(999);
  EXPECT_EQ(Seen().back(), "999");
  ShowMany(2);
  EXPECT_THAT(Seen(), ElementsAre("0", "1"));
}

TEST_F(LongLists, FollowsTheFinger) {
  ShowMany(20);
  Press({540, 360});
  for (float y = 370; y <= 480; y += 10) Move({540, y});
  EXPECT_THAT(Seen(), testing::Not(testing::Contains("0")));
  Release({540, 480});
  list.Lock(true);
  EXPECT_THAT(Seen(), ElementsAre("0", "1", "2"));
}

}  // namespace
