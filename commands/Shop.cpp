// Lets scripts put things into the mailbox, read what waits there, pay, and see what is for sale.
#include <sstream>

#include "engine/app/Script.hpp"
#include "engine/scene/Scenes.hpp"
#include "game/items/TryRemoveItems.hpp"
#include "game/player/PlayerManager.hpp"
#include "game/progression/ExpBuyWindow.hpp"
#include "game/shop/ModernShopManager.hpp"
#include "game/shop/RegularIAPs.hpp"
#include "game/shop/ShowShopUID.hpp"

namespace shop_scripts {

using namespace game;

const engine::script::Command kMail("mail ITEM [NUMBER]", [](std::string item, std::optional<int> number) {
  engine::Scenes::Services().Get<shop::ModernShopMail>().AddItems({{item, number.value_or(1)}});
});

const engine::script::Report kMailbox("mailbox", [] {
  std::string text;
  for (const auto& message : engine::Scenes::Services().Get<shop::MailManager>().GetMessages())
    text += message.Item + " " + std::to_string(message.Quantity) + "\n";
  return text.empty() ? "empty" : text;
});

const engine::script::Command kPay("pay PRODUCT CONDUCT", [](std::string product, engine::Conduct conduct) {
  engine::Scenes::RunServices().Get<engine::ServiceStubs>().Set(engine::Service::Store, conduct);
  engine::Scenes::Services().Get<shop::ModernShopManager>().Buy({.Product = product});
});

const engine::script::Command kPacks("packs", [] {
  engine::Container& scene = engine::Scenes::Services();
  auto& panel = scene.Get<shop::UIRegularIAPsPanel>();
  const auto buy = [&scene](const std::string& uid) {
    scene.Get<shop::ModernShopManager>().Buy({.Product = uid, .Placement = "bank"});
  };
  std::vector<store::Goods> packs;
  for (const store::Goods& goods : scene.Get<store::GoodsDataBase>().All())
    if (goods.Uid.starts_with("nuclear_coins")) packs.push_back(goods);
  panel.SetRecipes(packs, scene.Get<store::IAPsDataBase>().GetAll());
  panel.VideoCell().SwitchTimer(1, 1);
  panel.Attach();
  panel.Listen([=](const store::Goods& goods) { buy(goods.Uid); }, [=] { buy("coins_video"); }, nullptr);
});

const engine::script::Command kPrice("price PRODUCT", [](std::string product) {
  engine::Container& scene = engine::Scenes::Services();
  auto& prices = scene.Get<shop::ShowShopUID>();
  prices.Owner().SetActive(true);
  prices.ShowUid(product, scene.Get<shop::MarketProxy>().Price(product));
});

const engine::script::Command kLack("lack ITEM NUMBER", [](std::string item, int number) {
  engine::Scenes::Services().Get<items::TryRemoveItems>().Fire({.Ingredients = {{{item}, nullptr, number}}});
});

const engine::script::Command kAdvance("advance LEVEL", [](int level) {
  engine::Scenes::Services()
      .Get<ui::WindowsController>()
      .Window<progression::ExpBuyWindowManager, int>()
      .Fire(level);
});

/// The dublons that the store has sold, as its log tells.
int DublonsSold() {
  int sold = 0;
  const auto& products = engine::Scenes::Services().Get<store::IAPsDataBase>();
  std::istringstream log(engine::files::Read(engine::files::Saved() / "services.log").value_or(""));
  for (std::string line; std::getline(log, line);)
    if (const size_t at = line.find("Store: sold "); at != std::string::npos)
      if (const store::IAPItem* const item = products.Get(line.substr(at + 12)))
        for (const auto& reward : item->Rewards) sold += reward.Thing.Is("Dublon") ? reward.Amount : 0;
  return sold;
}

/// Comes in pairs: the second `purse` fails unless the player has got just the dublons that were paid for
/// since the first.
const engine::script::Command kPurse("purse", [] {
  static std::optional<int> before;
  const int own = engine::Scenes::Services().Get<player::PlayerManager>().GetPlayerJson()->Dublon;
  const int now = own - DublonsSold();
  if (const auto then = std::exchange(before, before ? std::nullopt : std::optional(now));
      then && *then != now)
    throw std::runtime_error("paid for, but not there: Dublon " + std::to_string(*then - now));
});

}  // namespace shop_scripts
