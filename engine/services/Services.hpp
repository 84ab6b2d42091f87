// Every outside service at once, as the desktop has them.
#pragma once

#include "engine/container/Container.hpp"

namespace engine {

/// Binds `ServiceStubs`, `Store`, `Ads`, `Logins`, `Analytics`, `Phone`, `Notifications`, `Review` and
/// `Native`, for the whole run.
void BindServices(Container& container);

}  // namespace engine
