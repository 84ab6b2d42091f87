#pragma once

namespace engine {

/// What the program holds, with what it draws into where there is no graphics card.
int HeldMegabytes();

}  // namespace engine
