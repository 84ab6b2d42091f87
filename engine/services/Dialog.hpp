// The dialogs of the stand-ins for outside services, such as the store's: the templates in
// `data/resources/Services/`. They are shown in front of everything.
#pragma once

#include <functional>

#include "engine/interface/Controls.hpp"
#include "engine/services/ServiceStubs.hpp"

namespace engine {

/// Asks the player something. Any of the fields may be left out. Escape presses the Refuse button.
class Dialog : public Component {
 public:
  /// The answer is Agree, Refuse or Postpone; Fail when there is no such dialog.
  static void Show(const Question& question, std::function<void(Conduct)> answer);
  /// Whether a dialog waits for the player.
  static bool IsShown() { return _shown; }

 private:
  void OnCreated() override;
  void OnFrame() override;
  void Answer(Conduct conduct);

  Ref<Button> Agree, Refuse, Postpone;
  float Seconds = 0;  // after which the dialog agrees by itself; 0 waits for ever
  Ref<Label> Countdown;
  Ref<Image> Ring;
  std::function<void(Conduct)> _answer;
  static inline Ref<Dialog> _shown;
  float _passed = 0;

  FIELDS(Dialog, Agree, Refuse, Postpone, Seconds, Countdown, Ring)
};

}  // namespace engine
