// What the frame loop has to know of scenes while nobody plays.
#pragma once

#include <string>

namespace engine {

/// A scene that binds a Restless only prepares the next one, and goes on while nobody plays.
struct Restless {};

/// True from the request for another scene until the first frames of that scene are over, and in a scene that
/// binds a `Restless`.
bool IsSceneLoading();

/// Makes the objects of a scene, without services, runs `draw` and ends them. For a picture that is shown
/// before the first scene is loaded.
void ShowBriefly(const std::string& scene, void (*draw)());

}  // namespace engine
