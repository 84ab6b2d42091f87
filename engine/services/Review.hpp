// The platform's own prompt that asks the player to rate the game.
#pragma once

#include <memory>
#include <string>

#include "engine/services/ServiceStubs.hpp"

namespace engine {

class Review {
 public:
  virtual ~Review() = default;

  /// Gets an error, which is empty when the call worked. The prompt doesn't tell what the player did.
  using Answer = std::function<void(const std::string& error)>;
  virtual void Prepare(Ref<Alive> owner, Answer done) = 0;  // has to come before `Show`
  virtual void Show(Ref<Alive> owner, Answer done) = 0;
};

std::unique_ptr<Review> MakeStubReview(ServiceStubs& stubs);

}  // namespace engine
