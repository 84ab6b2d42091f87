// A form for feedback: four subjects to tick, and the player's own words.
#pragma once

#include <array>

#include "engine/network/Http.hpp"
#include "engine/services/Phone.hpp"
#include "game/ui/Buttons.hpp"
#include "game/ui/Localization.hpp"
#include "game/ui/WindowBases.hpp"

namespace game::analytics {

class SendMailWindow : public ui::SlidingWindowPrefab {
 public:
  void Listen(const ui::Action& onSend, const std::function<void(int)>& onVariant,
              const std::function<void(std::string)>& onInputChanged, const ui::Action& onClose);
  void Unlisten() override;
  void SetTexts(const std::string& text, const std::string& send);
  void SetVariant(int index, bool state) { _variants.at(index)->SetCheckImage(state); }

 private:
  engine::Ref<engine::Label> _text, _sendLabel;
  engine::Ref<ui::UISimpleButton> _sendButton, _close;
  std::vector<engine::Ref<ui::UICheckButton>> _variants;
  engine::Ref<engine::InputField> _input;
  FIELDS(SendMailWindow, _text, _sendLabel, _sendButton, _close, _variants, _input)
};

class SendMailManager : public ui::AbstractWindowManager<SendMailWindow>,
                        public ui::IPopUp,
                        public engine::Alive {
 public:
  void Listen() override;

 private:
  static constexpr int INDEX_OTHER = 4;  // the tick for the player's own words

  void TellWhereItGoes();
  void Set(int index, bool state);
  void OnInputChanged(const std::string& text);
  void OnSend();
  engine::HttpRequest Form() const;

  engine::Http& _http = engine::Bound();
  engine::Phone& _phone = engine::Bound();
  ui::LocalizationManager& _localization = engine::Bound();
  const std::string& _address = engine::Bound("FeedbackUrl");
  std::array<bool, INDEX_OTHER + 1> _states{};  // what is ticked, also when the form opens again
  std::string _otherString;
};

}  // namespace game::analytics
