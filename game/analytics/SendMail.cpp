#include "game/analytics/SendMail.hpp"

#include "engine/app/Device.hpp"
#include "engine/base/Log.hpp"
#include "engine/scene/Describe.hpp"
#include "game/core/Strings.hpp"
#include "server/LocalServer.hpp"

namespace game::analytics {
namespace {

/// Whether nobody on the way can read what is sent to this address.
bool IsPrivate(const std::string& address) {
  return address.starts_with("https://") || engine::IsLocalhost(address);
}

}  // namespace

COMPONENT(SendMailWindow)

void SendMailWindow::Listen(const ui::Action& onSend, const std::function<void(int)>& onVariant,
                            const std::function<void(std::string)>& onInputChanged,
                            const ui::Action& onClose) {
  ListenTo(_close, onClose);  // a press beside the window doesn't close it, or what was typed would be lost
  ListenTo(_sendButton, onSend);
  for (int index = 0; index < static_cast<int>(_variants.size()); ++index)
    ListenTo(_variants[index], onVariant, index);
  _input->Changed.Add(onInputChanged);
}

void SendMailWindow::SetTexts(const std::string& text, const std::string& send) {
  _text->SetText(text);
  _sendLabel->SetText(send);
}

void SendMailWindow::Unlisten() {
  SlidingWindowPrefab::Unlisten();
  _input->Changed.RemoveAll();
}

void SendMailManager::Listen() {
  TellWhereItGoes();
  _view->Listen([this] { OnSend(); }, [this](int index) { Set(index, !_states.at(index)); },
                [this](const std::string& text) { OnInputChanged(text); }, OnBack());
  for (int index = 0; index <= INDEX_OTHER; ++index) _view->SetVariant(index, _states[index]);
}

void SendMailManager::TellWhereItGoes() {
  if (!engine::IsLocalhost(_address))
    return _view->SetTexts(_localization.Get("Label.FeedbackText"), _localization.Get("Label.Send"));
  const engine::Path letters = engine::files::Saved() / server::LocalServer::kLetters;
  _view->SetTexts(_localization.GetText("Label.FeedbackStays", letters.string()),
                  _localization.Get("Label.FeedbackKeep"));
}

void SendMailManager::Set(int index, bool state) {
  _states.at(index) = state;
  _view->SetVariant(index, state);
}

void SendMailManager::OnInputChanged(const std::string& text) {
  _otherString = text;
  Set(INDEX_OTHER, !text.empty());
}

engine::HttpRequest SendMailManager::Form() const {
  const auto tick = [this](int index) { return std::string(_states[index] ? "1" : "0"); };
  const engine::Phone::Facts device = _phone.GetFacts();
  return {.Url = _address,
          .Method = engine::HttpMethod::Post,
          .Form = {{"graphics", tick(0)},
                   {"gameplay", tick(1)},
                   {"errors", tick(2)},
                   {"interface", tick(3)},
                   {"other", core::Helpers::ToUtf8(_otherString)},
                   {"platform", device.Platform},
                   {"app_version", engine::device::Version()},
                   {"device_manufacturer", device.Name},
                   {"device_model", device.Model}}};
}

/// Sends the form and closes it at once, without waiting for the server.
void SendMailManager::OnSend() {
  engine::LogInfo("[Poldra] Send");
  Close();
  if (!IsPrivate(_address)) return engine::LogError("[Poldra] no safe way to send it");
  _http.Send(Form(), this, [](const engine::HttpResponse& response) {
    if (response.IsError())
      engine::LogError("[Poldra] " + response.Error);
    else
      engine::LogInfo("[Poldra] Form upload complete!");
  });
}

}  // namespace game::analytics
