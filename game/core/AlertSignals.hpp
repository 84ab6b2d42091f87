// Short notices over the play screen.
#pragma once

#include <string>

#include "engine/base/EnumNames.hpp"
#include "engine/container/Signal.hpp"

namespace game::core {

enum class AlertTypes { First, Second, SecondEnemy, SecondPermanent };
NAMES(AlertTypes, First, Second, SecondEnemy, SecondPermanent)

struct AlertsShow : engine::Signal<std::string> {};  // the uid of a row of the table of alerts
struct NoticeShow : engine::Signal<std::string> {};  // a text or its key, for a moment on the first line
struct AlertsHide : engine::Signal<AlertTypes> {};   // the kind of notice
struct TutorialAlertsShow : engine::Signal<std::string> {};  // a text or its key, for the first line
struct TutorialAlertsHide : engine::Signal<> {};

}  // namespace game::core
