#include <gmock/gmock.h>

#include "game/core/DeferredSignal.hpp"

namespace deferred_signal_test {

using testing::ElementsAre;

struct Answer : game::core::DeferredSignal<int> {};

struct Listener {
  explicit Listener(Answer& answer) : answer(answer) {}
  void OnAnswer(int value) {
    if (fails) throw std::runtime_error("not yet");
    if (value == 2 && heard.size() == 1) answer.Fire(9);
    heard.push_back(value);
  }
  Answer& answer;
  bool fails = false;
  std::vector<int> heard;
};

TEST(DeferredSignal, KeepsWhatNobodyHeardForTheNextListener) {
  Answer answer;
  Listener first(answer), second(answer);
  for (int value : {1, 2, 3}) answer.Fire(value);
  first.fails = true;
  EXPECT_THROW(answer.Listen(&first, &Listener::OnAnswer), std::runtime_error);
  first.fails = false;
  answer.Listen(&first, &Listener::OnAnswer);
  EXPECT_THAT(first.heard, ElementsAre(1, 2, 3, 9));
  answer.Listen(&second, &Listener::OnAnswer);
  answer.Fire(4);
  EXPECT_THAT(first.heard, ElementsAre(1, 2, 3, 9, 4));
  EXPECT_THAT(second.heard, ElementsAre(4));

  answer.Unlisten(&first, &Listener::OnAnswer);
  answer.Unlisten(&second, &Listener::OnAnswer);
  answer.Fire(5);
  answer.Listen(&second, &Listener::OnAnswer);
  EXPECT_THAT(second.heard, ElementsAre(4, 5));
  EXPECT_THROW(answer.Listen(&second, &Listener::OnAnswer), engine::SignalError);
  answer.LateDispose();
  EXPECT_THROW(answer.LateDispose(), engine::SignalError);
}

}  // namespace deferred_signal_test
