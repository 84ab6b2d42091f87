// Scenes are files in `data/scenes/<Name>.json`: a list of objects in the form of templates. Components
// derived from Installer, in the order of the tree, compose the scene's services. "Run.json", if there is
// one, is loaded once before the first scene; its objects and services live as long as the program.
#pragma once

#include <memory>
#include <string>

#include "engine/container/Container.hpp"
#include "engine/scene/Component.hpp"

namespace engine {

/// Binds services of its scene. Objects of the scene exist by then, but only their `OnAuthored` has run.
class Installer : public Component {
 public:
  virtual void Install(Container& container) = 0;
};

/// A scene change under way. A routine can wait for it: `co_await Until{[=] { return change->IsDone(); }}`.
class SceneChange {
 public:
  float Progress() const { return _progress; }  // 0, and 1 once the new scene runs
  bool IsDone() const { return _progress >= 1; }

 private:
  friend class Scenes;
  float _progress = 0;
};

class Scenes {
 public:
  /// Changes the scene when the frame is over, or right after a scene's start when called during that. The
  /// caller's next lines still run, but the services of the old scene tick no more. The last of several
  /// requests counts.
  static void Load(const std::string& name);
  /// Like `Load`, but the old scene runs for one more frame, which can show a loading screen.
  static std::shared_ptr<const SceneChange> LoadLater(const std::string& name);

  /// The new scene's name, from before its services are made.
  static const std::string& ActiveName();
  static Container& Services();     // of the running scene; also finds services of the run
  static Container& RunServices();  // of the whole program
  /// True from `Load` until the new scene starts: the old one's services tick no more.
  static bool IsLeaving();

  // For the frame loop.
  /// An unknown name or a mistake in the scene raises a ContentError, with which the program has to end.
  static void ChangeIfAsked();
  static void Close();  // ends the scene, then the run
};

}  // namespace engine
