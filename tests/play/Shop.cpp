// Lets scripts put things into the mailbox, and read what waits there.
#include "engine/app/Script.hpp"
#include "engine/scene/Scenes.hpp"
#include "game/shop/ModernShopManager.hpp"

namespace shop_scripts {

using namespace game;

const engine::script::Command kMail("mail ITEM [NUMBER]", [](std::string item, std::optional<int> number) {
  engine::Scenes::Services().Get<shop::ModernShopManager>().AddItems({{item, number.value_or(1)}});
});

const engine::script::Report kMailbox("mailbox", [] {
  std::string text;
  for (const auto& message : engine::Scenes::Services().Get<shop::MailManager>().GetMessages())
    text += message.Item + " " + std::to_string(message.Quantity) + "\n";
  return text.empty() ? "empty" : text;
});

}  // namespace shop_scripts
