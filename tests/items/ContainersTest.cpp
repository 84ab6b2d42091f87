/*
 * Checks that containers made by one factory keep their things through stacking, random moves,
 * saving and loading. The tests fill a belt and a backpack, write them into a PlayerJson,
 * sometimes damage it, and load it into the same factory or a second one. Pointers taken before a
 * load are read again after it, so loading has to refill the existing storages rather than replace
 * them. Saved things that find no cell are expected in the factory's Taken.
 */
#include <gmock/gmock.h>

#include "engine/base/Lasting.hpp"
#include "engine/base/Log.hpp"
#include "engine/base/Random.hpp"
#include "engine/scene/Asset.hpp"
#include "game/items/ContainersFactory.hpp"
#include "tests/container/MadeOf.hpp"
#include "tests/save/SaveFixture.hpp"

namespace containers_test {

using namespace game;
using namespace game::items;

struct Containers : SaveFixture {
  const Items& items = engine::Asset<Items>("Items");
  // The members are built from top to bottom: the factory needs the items, and the belt and the
  // backpack need the factory.
  const engine::Owned<ContainersFactory> factory = MadeIn<ContainersFactory>(*services, items);
  std::shared_ptr<StackContainer> belt = factory->Stack(factory->Container("Belt", 5));
  std::shared_ptr<StackContainer> backpack = factory->Stack(factory->Container("Backpack", 10));
  const core::ThingType log{"Log"}, axe{"Axe"};
};

TEST_F(Containers, StackAcrossCellsAndTakeAllOrNothing) {
  // The order of the list is the order of filling: ten stacks go to the ten backpack cells, and
  // the other 2 * stack + 3 logs to the belt.
  const auto both = factory->SuperStack({backpack->Storage, belt->Storage});
  const int stack = items.Get("Log").StackSize;
  EXPECT_TRUE(both->Put(log, 12 * stack + 3));
  EXPECT_EQ(both->Count(log), 12 * stack + 3);
  EXPECT_EQ(belt->Count(log), 2 * stack + 3);
  // The belt has two full cells, one with 3 logs and two empty ones, so 3 * stack - 3 more fit.
  // Three whole stacks are 3 too many, while GetFitAmount answers with the part that fits.
  EXPECT_FALSE(both->IsEnoughSpace(log, 3 * stack));
  EXPECT_EQ(both->GetFitAmount(log, 9 * stack), 3 * stack - 3);
  // One log more than the belt holds: the removal is refused as a whole, so the next line still
  // finds all the logs.
  EXPECT_FALSE(belt->Remove(log, 2 * stack + 4));
  EXPECT_TRUE(both->Remove(log, 12 * stack));
  EXPECT_EQ(both->Count(log), 3);
  EXPECT_THROW(both->Put(core::ThingType{"Moonbeam"}, 1), std::out_of_range);
  EXPECT_THROW(both->Select(axe), std::invalid_argument);
}

TEST_F(Containers, NeverDoubleOrLoseWhatIsMovedAtRandom) {
  const auto chest = factory->Cell(factory->Container("Chest", 6));
  const auto unlock = factory->Cell(factory->Container("Door", 4));
  // These cells take 7 of a thing while the backpack starts with 15, so moves also have to deal
  // with stacks that fit in part.
  for (const CellRef& cell : unlock->Storage->Cells()) cell->SetStackSize(7);
  const std::vector<std::shared_ptr<CellContainer>> all = {factory->Cell(belt->Storage),
                                                           factory->Cell(backpack->Storage), chest, unlock};
  const char* const uids[] = {"Log", "Plank", "Nails", "Axe", "ThatchFoundation"};
  for (const char* uid : uids) backpack->Put(core::ThingType{uid}, items.Get(uid).Stackable() ? 15 : 1);
  // Sums by uid over all four containers. A thing that is lost entirely drops out of the map, so
  // the comparison notices that too.
  const auto count = [&] {
    std::map<std::string, int> counts;
    for (const auto& container : all)
      for (const CellRef& cell : container->Storage->Cells())
        if (cell->Thing()) counts[cell->Thing()->GetUid()] += cell->Quantity();
    return counts;
  };
  const auto before = count();
  // A fixed seed repeats the same moves in each run, so a failing move number can be reached
  // again.
  engine::Random random(7);
  for (int move = 0; move < 10'000; ++move) {
    // The upper bound of Int is left out, so 0 to 4 picks one of four. Both picks may be the same
    // container, and even the same cell, which must not change the counts either.
    CellContainer &from = *all[random.Int(0, 4)], &to = *all[random.Int(0, 4)];
    Cell& cell = *from.Storage->Cells()[random.Int(0, from.Storage->Length())];
    to.SwapOrCombine(random.Int(0, to.Storage->Length()), cell, from);
    ASSERT_EQ(count(), before) << "after move " << move;
  }
}

TEST_F(Containers, ComeBackFromASaveAsFarAsItCanBeRead) {
  belt->Set(0, "Axe");
  backpack->Put(log, 7);
  factory->Entry("Furnace.1", {"Level", 2})->Value = 3;
  save::PlayerJson saved;
  factory->Save(saved);
  // One sound cell among damaged ones. The unknown thing, the negative amount and the huge amount
  // are left out, each with a line in the log; the axe stays, its huge durability cut down to 100
  // percent. The container is expected back under the name Input.7.
  saved.Containers.push_back({"ChestNormal.7",
                              {{"Log", 2, 0, false},
                               {"Moonbeam", 1, 0, false},
                               {"Plank", -4, 0, true},
                               {"Rope", INT_MAX, 0, false},
                               {"Axe", 1, INT_MAX, false}}});
  saved.Containers.push_back({"Equipment", std::vector<core::CellData>(6)});
  saved.Containers.back().C.back() = {"Rope", 3, 0, false};
  // One uid more than there are entries. The entry must still be found by its uid and come back
  // with the key that the caller asks for.
  saved.UidEntries.push_back("Nobody");
  saved.Entries.at(0).Key = "Lever";  // a damaged letter

  const auto other = MadeIn<ContainersFactory>(*services, items);
  // The log counts 2 of the 6 saved cells as too many, so Equipment has 4. The rope lies in the
  // last one and therefore lands in Taken.
  other->Equipment();
  std::vector<std::string> told;
  const int listening = engine::ListenToLog(
      [&](const std::string& message, const std::string&, engine::LogLevel) { told.push_back(message); });
  other->Load(saved);
  // The listener writes to the local `told`, so it has to go before that does.
  engine::StopListeningToLog(listening);
  EXPECT_THAT(told, testing::ElementsAre("the saved Input.7 holds 1 of Moonbeam: left out",
                                         "the saved Input.7 holds -4 of Plank: left out",
                                         "the saved Input.7 holds 2147483647 of Rope: left out",
                                         "the saved Equipment has 2 cells too many"));
  ASSERT_EQ(other->Taken.size(), 1u);
  EXPECT_EQ(other->Taken[0].Thing.Uid + std::to_string(other->Taken[0].Amount), "Rope3");
  EXPECT_TRUE(other->GetSavedContainer("Belt")->Cells()[0]->Contains(axe));
  EXPECT_TRUE(other->GetSavedContainer("Belt")->Cells()[0]->Selected);
  EXPECT_EQ(other->GetSavedContainer("Backpack")->Find(log)->Quantity(), 7);
  // The 0 is the value for an entry that doesn't exist yet; reading 3 shows that the saved one was
  // found.
  EXPECT_EQ(other->Entry("Furnace.1", {"Level", 0})->Value, 3);
  EXPECT_EQ(other->Entry("Furnace.1", {"Level", 0})->Key, "Level");
  const auto chest = other->GetSavedContainer("Input.7");
  EXPECT_EQ(other->Stack(chest)->Count(log), 2);
  EXPECT_EQ(chest->Find("Axe")->DurabilityPercent(), 1);
  EXPECT_TRUE(chest->Cells()[1]->IsEmpty());
  // The blocked flag outlives the plank that was left out of the same cell.
  EXPECT_TRUE(chest->Cells()[2]->IsBlocked());
}

TEST_F(Containers, KeepEveryItemThatThereIs) {
  const auto shelf = factory->Container("Shelf", static_cast<int>(items.All().size()));
  for (int index = 0; index < shelf->Length(); ++index) shelf->Cells()[index]->Set(&items.All()[index], 1);
  // The cells are compared by address, so each uid has to lead back to the very same item of the
  // asset.
  factory->LoadStorages(factory->SaveStorages());
  for (int index = 0; index < shelf->Length(); ++index)
    EXPECT_EQ(shelf->Cells()[index]->Thing(), &items.All()[index]) << items.All()[index].GetUid();
}

TEST_F(Containers, HoldNothingForTheNextPlayer) {
  backpack->Put(log, 7);
  factory->Container("CoolBackpack", 15)->Cells()[0]->Put(items.Get("KeyCard"), 1);
  factory->Entry("Furnace.1", {"Level", 1})->Value = 3;
  save::PlayerJson nobody;
  factory->Load(nobody);
  for (const auto& [uid, storage] : factory->Storages()) EXPECT_TRUE(storage->IsEmpty()) << uid;
  // With the entry gone, asking again makes it anew from the given 1, not from the 3 of the player
  // before.
  EXPECT_EQ(factory->Entry("Furnace.1", {"Level", 1})->Value, 1);
}

TEST_F(Containers, PocketsKeepWhatWasPaidFor) {
  // A size set by ResizeBackpack is saved: cell 10, the eleventh, exists in the new factory with
  // its planks. The size from ResizeStorage in the next test falls back to 10.
  factory->ResizeBackpack(11);
  backpack->Storage->Cells()[10]->Put(items.Get("Plank"), 2);
  save::PlayerJson saved;
  factory->Save(saved);
  const auto later = MadeIn<ContainersFactory>(*services, items);
  later->Load(saved);
  EXPECT_EQ(later->Backpack()->Length(), 11);
  EXPECT_EQ(later->Backpack()->Cells()[10]->Quantity(), 2);
}

TEST_F(Containers, OldInventoriesHandOverWhatNoLongerFits) {
  factory->ResizeStorage("Backpack", 20);
  for (const CellRef& cell : backpack->Storage->Cells()) cell->Put(items.Get("Plank"), 2);
  belt->Storage->Cells()[3]->Put(items.Get("Log"), 4);
  save::PlayerJson saved;
  factory->Save(saved);
  // A saved uid may be an older name: the 2 planks of the first cell become "Bullet" in the save
  // and are counted as "Ammo" after loading.
  for (core::StorageJson& storage : saved.Containers)
    if (storage.U == "Backpack") storage.C[0].U = "Bullet";
  factory->Load(saved);
  EXPECT_EQ(backpack->Storage->Length(), 10);
  EXPECT_EQ(backpack->Count("Ammo"), 2);
  // Ten of the twelve come from the backpack cells beyond the tenth. The 4 in front is the amount
  // of logs that lay in the belt.
  ASSERT_EQ(factory->Taken.size(), 12u);
  EXPECT_EQ(factory->Taken.front().Amount, 4);
}

}  // namespace containers_test
