#include "engine/services/Logins.hpp"

#include <set>

#include "engine/base/Fields.hpp"
#include "engine/storage/Files.hpp"

namespace engine {
namespace {

struct Ids {
  std::string Device, Advertising, Social, Games;

  FIELDS(Ids, Device, Advertising, Social, Games)
};

class StubLogins : public Logins, public Alive {
 public:
  explicit StubLogins(ServiceStubs& stubs) : _stubs(stubs) {
    const auto known = files::Read(File());
    if (!known) return;
    JsonReader(*known).Value(_ids);
    using std::filesystem::perms;
    std::error_code error;  // earlier versions let everybody read the file
    std::filesystem::permissions(File(), perms::owner_read | perms::owner_write, error);
  }

  void RequestDeviceId(Ref<Alive> owner, IdAnswer done) override { Request(&Ids::Device, owner, done); }
  void RequestAdvertisingId(Ref<Alive> owner, IdAnswer done) override {
    Request(&Ids::Advertising, owner, done);
  }

  void Login(Account account, Ref<Alive> owner, std::function<void(const LoginAnswer&)> done) override {
    const bool social = account == Account::Social;
    const auto answer = [=, this](Conduct conduct) {
      const bool agreed = conduct == Conduct::Agree;
      if (agreed) _loggedIn.insert(account);
      if (!owner) return;
      if (agreed)
        done({.UserId = Get(social ? &Ids::Social : &Ids::Games)});
      else if (conduct == Conduct::Fail)
        done({.Error = "the test login doesn't work"});
      else
        done({.Cancelled = true});
    };
    _stubs.Ask(social ? Service::Social : Service::Games, *this, answer, {"Login"});
  }

  void Logout(Account account) override { _loggedIn.erase(account); }
  bool IsLoggedIn(Account account) const override { return _loggedIn.contains(account); }

 private:
  static Path File() { return files::Saved() / "ids.json"; }

  void Request(std::string Ids::*id, Ref<Alive> owner, IdAnswer done) {
    _stubs.Ask(Service::Ids, *this, [=, this](Conduct conduct) {
      if (!owner) return;
      if (conduct == Conduct::Fail)
        done("", "the test ids don't work");
      else
        done(Get(id), "");
    });
  }

  const std::string& Get(std::string Ids::*id) {
    std::string& value = _ids.*id;
    if (value.empty()) {
      // Not from the shared generator: a seeded game has to play the same way without the file.
      value = files::NewName(files::Saved()).filename();
      files::WritePrivate(File(), ToText(_ids));
    }
    return value;
  }

  ServiceStubs& _stubs;
  Ids _ids;
  std::set<Account> _loggedIn;
};

}  // namespace

std::unique_ptr<Logins> MakeStubLogins(ServiceStubs& stubs) { return std::make_unique<StubLogins>(stubs); }

}  // namespace engine
