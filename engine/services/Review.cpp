#include "engine/services/Review.hpp"

namespace engine {
namespace {

class StubReview : public Review {
 public:
  explicit StubReview(ServiceStubs& stubs) : _stubs(stubs) {}

  void Prepare(Ref<Alive> owner, Answer done) override { Ask(owner, done, {}); }
  void Show(Ref<Alive> owner, Answer done) override { Ask(owner, done, {"Review"}); }

 private:
  void Ask(Ref<Alive> owner, const Answer& done, const Question& question) {
    _stubs.Ask(
        Service::Review, owner,
        [=](Conduct conduct) { done(conduct == Conduct::Fail ? "the test prompt doesn't work" : ""); },
        question);
  }

  ServiceStubs& _stubs;
};

}  // namespace

std::unique_ptr<Review> MakeStubReview(ServiceStubs& stubs) { return std::make_unique<StubReview>(stubs); }

}  // namespace engine
