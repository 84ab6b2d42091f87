// What a phone has and a desktop does in its own way. The rest of the machine is `engine/app/Device.hpp`.
#pragma once

#include <memory>
#include <string>

#include "engine/services/ServiceStubs.hpp"
#include "engine/storage/Files.hpp"

namespace engine {

class Phone {
 public:
  virtual ~Phone() = default;

  struct Facts {
    std::string Platform, Name, Model;
    int ApiLevel;
  };
  virtual Facts GetFacts() const = 0;
  /// Where the player looks for saved pictures; empty when there is no such folder.
  virtual Path Downloads() const = 0;
  virtual bool IsInstalled(const std::string& app) const = 0;

  virtual bool Has(const std::string& permission) const = 0;
  /// Asks the player; what they decide shows in `Has`.
  virtual void Request(const std::string& permission) = 0;

  /// Lets the player share a file, with a title and a text.
  virtual void Share(const std::string& title, const std::string& text, const Path& file) = 0;
  /// Shows a message outside the game.
  virtual void Notify(const std::string& title, const std::string& message) = 0;
};

/// The desktop in place of a phone. It has every permission, unless a test sets another conduct, and shares a
/// file by opening the file's folder. Nothing appears on it while a script plays or the game runs without a
/// screen.
std::unique_ptr<Phone> MakeDesktopPhone(ServiceStubs& stubs);

}  // namespace engine
