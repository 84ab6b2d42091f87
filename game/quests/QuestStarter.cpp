#include "game/quests/QuestStarter.hpp"

#include "game/core/SaveSwitches.hpp"
#include "game/quests/NewHudQuestManager.hpp"
#include "game/quests/QuestsDatabase.hpp"
#include "game/quests/QuestsNewManager.hpp"

namespace game::quests {

bool QuestStarter::ShowButton() {
  const QuestEntry* const first = _journal.FirstQuest();
  const Quest* const quest = first ? _quests.Get(first->Uid) : nullptr;
  const bool isThere = !core::SaveSwitches::SandboxEnabled && (!first || (quest && !quest->Quiet));
  _hud.ShowButton(isThere, first);
  return isThere;
}

void QuestStarter::AddQuestToWindow(const QuestEntry& entry) {
  _journal.StartQuest(entry);
  ShowButton();
  const Quest* const quest = _quests.Get(entry.Uid);
  if (quest && !quest->Message) _hud.ShowNewQuest();  // a lesson says itself what is next
}

void QuestStarter::RefreshQuest(const QuestEntry& entry) { _journal.RefreshQuest(entry); }

void QuestStarter::DoneQuest(const QuestEntry& entry, bool withPrize) {
  _journal.DoneQuest(entry, withPrize);
  ShowButton();
}

void QuestStarter::Listen(std::function<void(const Quest&, bool isDoubled)> onDone) {
  _journal.ListenDone(std::move(onDone));
}
void QuestStarter::Unlisten() { _journal.ListenDone(nullptr); }

}  // namespace game::quests
