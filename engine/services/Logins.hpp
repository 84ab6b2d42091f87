// Who plays: the ids of this device, and logins at a social network and at the platform's game service.
#pragma once

#include <memory>
#include <string>

#include "engine/services/ServiceStubs.hpp"

namespace engine {

enum class Account { Social, Games };

struct LoginAnswer {
  std::string UserId;  // empty when the login failed
  std::string Error;
  bool Cancelled = false;
};

class Logins {
 public:
  virtual ~Logins() = default;

  using IdAnswer = std::function<void(const std::string& id, const std::string& error)>;
  /// Asks for the id of this installation, which never changes.
  virtual void RequestDeviceId(Ref<Alive> owner, IdAnswer done) = 0;
  virtual void RequestAdvertisingId(Ref<Alive> owner, IdAnswer done) = 0;

  virtual void Login(Account account, Ref<Alive> owner, std::function<void(const LoginAnswer&)> done) = 0;
  virtual void Logout(Account account) = 0;
  virtual bool IsLoggedIn(Account account) const = 0;
};

/// A stand-in in which the player has one account at each service, made at the first login.
std::unique_ptr<Logins> MakeStubLogins(ServiceStubs& stubs);

}  // namespace engine
