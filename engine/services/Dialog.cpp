#include "engine/services/Dialog.hpp"

#include <algorithm>
#include <cmath>

#include "engine/base/Clock.hpp"
#include "engine/base/Log.hpp"
#include "engine/base/Numbers.hpp"
#include "engine/base/Text.hpp"
#include "engine/input/Input.hpp"
#include "engine/scene/Describe.hpp"
#include "engine/scene/Scenes.hpp"
#include "engine/scene/SeparateWorld.hpp"
#include "engine/scene/Template.hpp"

namespace engine {

COMPONENT(Dialog)

void Dialog::Show(const Question& question, std::function<void(Conduct)> answer) {
  Object* original = FindTemplate("Services/" + question.Dialog);
  if (!original) {
    LogError("there is no dialog Services/" + question.Dialog);
    return answer(Conduct::Fail);
  }
  Object& object = Instantiate(Scenes::RunServices(), *original);
  object.KeepBetweenScenes();
  const std::vector<FormatValue> values(question.Values.begin(), question.Values.end());
  for (Label* label : object.FindAllBelow<Label>()) label->SetText(FormatValues(label->GetText(), values));
  _shown = object.Find<Dialog>();
  _shown->_answer = std::move(answer);
}

void Dialog::OnCreated() {
  const std::pair<Button*, Conduct> buttons[] = {
      {Agree, Conduct::Agree}, {Refuse, Conduct::Refuse}, {Postpone, Conduct::Postpone}};
  for (const auto& [button, conduct] : buttons)
    if (button) button->Clicked.Add([this, conduct = conduct] { Answer(conduct); });
}

void Dialog::OnFrame() {
  if (Refuse && Input::WentDown("Escape")) return Answer(Conduct::Refuse);
  if (Seconds <= 0) return;
  _passed += clock::RealDelta();
  if (Countdown)
    Countdown->SetText(NumberText(static_cast<int>(std::ceil(std::max(0.f, Seconds - _passed)))));
  if (Ring) Ring->Fill = std::min(1.f, _passed / Seconds);
  if (_passed >= Seconds) Answer(Conduct::Agree);
}

void Dialog::Answer(Conduct conduct) {
  if (!_answer) return;
  Owner().Destroy();
  const SeparateWorld::Visit game(
      nullptr);  // the answer runs in the game's world, where the question came from
  std::exchange(_answer, nullptr)(conduct);
}

}  // namespace engine
