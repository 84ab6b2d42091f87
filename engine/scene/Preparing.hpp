// What the frame loop has to know of scenes while nobody plays.
#pragma once

#include <string>

namespace engine {

/// A scene that binds this one only prepares what comes, and goes on while nobody plays.
struct Restless {};

/// True from the wish for another scene until that has had its first frames, and in a scene that has a
/// `Restless`.
bool IsPreparing();

/// The objects of a scene, without services, are there for this call. For before the run begins.
void Glimpse(const std::string& scene, void (*draw)());

}  // namespace engine
