#include "engine/services/Review.hpp"

namespace engine {
namespace {

class TestReview : public Review {
 public:
  explicit TestReview(Outside& outside) : _outside(outside) {}

  void Prepare(Ref<Alive> owner, Answer done) override { Ask(owner, done, {}); }
  void Show(Ref<Alive> owner, Answer done) override { Ask(owner, done, {"Review"}); }

 private:
  void Ask(Ref<Alive> owner, const Answer& done, const Question& question) {
    _outside.Ask(
        Service::Review, owner,
        [=](Conduct conduct) { done(conduct == Conduct::Fail ? "the test prompt doesn't work" : ""); },
        question);
  }

  Outside& _outside;
};

}  // namespace

std::unique_ptr<Review> MakeTestReview(Outside& outside) { return std::make_unique<TestReview>(outside); }

}  // namespace engine
