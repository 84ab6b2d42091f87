#include <gmock/gmock.h>

#include <set>

#include "engine/container/Container.hpp"
#include "engine/scene/Asset.hpp"
#include "game/core/SettingsPrefs.hpp"
#include "game/save/GameData.hpp"
#include "game/save/GameDataSaver.hpp"
#include "game/save/PlayerJson.hpp"
#include "game/save/SaveDataManager.hpp"
#include "game/save/SaveToFileManager.hpp"
#include "game/save/StartIngridients.hpp"
#include "tests/save/SaveFixture.hpp"

namespace save_test {

using namespace game;
using namespace game::save;
using testing::ElementsAre;
using testing::IsEmpty;

struct Data : SaveFixture {};

TEST_F(Data, IsTextThatReadsBackInItsKind) {
  data->SetBool("bool", true);
  data->SetInt("int", -5);
  data->SetLong("long", INT64_MAX);
  data->SetFloat("float", 1 / 3.f);
  data->SetString("letters", "x");
  data->SetString("empty", "");
  Restart();
  EXPECT_EQ(data->GetString("bool"), "1");
  EXPECT_EQ(data->GetString("float"), "0.3333333");
  EXPECT_TRUE(data->GetBool("bool"));
  EXPECT_FALSE(data->GetBool("int", true));
  EXPECT_EQ(data->GetInt("int"), -5);
  EXPECT_EQ(data->GetLong("long"), INT64_MAX);
  EXPECT_FLOAT_EQ(data->GetFloat("float"), 1 / 3.f);

  EXPECT_EQ(data->GetLong("absent", 7), 7);
  EXPECT_EQ(data->GetLong("letters", 7), 0);
  EXPECT_EQ(data->GetInt("absent", 7), 7);
  EXPECT_EQ(data->GetInt("empty", 7), 0);
  EXPECT_EQ(data->GetInt("letters", 7), 7);
  EXPECT_EQ(data->GetFloat("letters"), 0);
  EXPECT_TRUE(data->GetBool("letters", true));
  EXPECT_EQ(data->GetString("letters.unreadable"), "x");
}

TEST_F(Data, KeepsRecordsAndLists) {
  data->SetObject("record", LongEntry{"Start", 3});
  data->SetList<LongEntry>("list", {{"a", 1}, {"b", 2}});
  data->SetList<LongEntry>("no entries", {});
  data->SetObject("enumeration", RespawnType::BlackWater);
  data->SetString("broken", "{\"Key\":");
  EXPECT_EQ(data->GetString("record"), R"({"Key":"Start","Value":3})");
  EXPECT_EQ(data->GetString("list"),
            R"({"List":["{\"Key\":\"a\",\"Value\":1}","{\"Key\":\"b\",\"Value\":2}"]})");
  EXPECT_EQ(data->GetObject<LongEntry>("record")->Value, 3);
  EXPECT_EQ(data->GetList<LongEntry>("list")->at(1).Key, "b");
  EXPECT_THAT(*data->GetList<LongEntry>("no entries"), IsEmpty());
  EXPECT_EQ(data->GetObject<RespawnType>("enumeration"), RespawnType::BlackWater);
  EXPECT_FALSE(data->GetList<LongEntry>("absent"));
  EXPECT_FALSE(data->GetObject<LongEntry>("broken"));
  EXPECT_EQ(data->GetObject("absent", LongEntry{"default", 1}).Key, "default");
}

TEST_F(Data, KeepsACopyOfWhatItCannotReadWhole) {
  const auto readRecord = [](const core::IDataService& data) {
    return data.GetObject<LongEntry>("key").has_value();
  };
  const auto readList = [](const core::IDataService& data) {
    return data.GetList<LongEntry>("key").has_value();
  };
  const auto readMap = [](const core::IDataService& data) {
    return data.GetObject<core::SerializableDictionary<int>>("key").has_value();
  };
  const struct {
    std::string text;
    bool (*read)(const core::IDataService& data);
    bool isRead, isKept;
  } cases[] = {{R"({"Key":"a","Value":1})", readRecord, true, false},
               {R"({"Key":"a","Val)", readRecord, false, true},
               {R"({"Key":"a","Value":"b"})", readRecord, true, true},
               {"7", readRecord, false, true},
               {R"({"List":["{\"Value\":1}"]})", readList, true, false},
               {R"({"List":["{\"Value\":1}","{\"Val"]})", readList, true, true},
               {R"({"List":["{\"Value\":[]}"]})", readList, true, true},
               {R"({"_keys":["a"],"_values":[1]})", readMap, true, false},
               {R"({"_keys":["a","b"],"_values":[1]})", readMap, true, true}};
  for (const auto& each : cases) {
    SCOPED_TRACE(each.text);
    settings->Delete("key.unreadable");
    data->SetString("key", each.text);
    EXPECT_EQ(each.read(*data), each.isRead);
    data->SetObject("key", LongEntry());
    EXPECT_EQ(data->GetString("key.unreadable"), each.isKept ? each.text : "");
  }
}

TEST_F(Data, KnowsWhichKeysAreThePlayers) {
  settings->SetText("fb.id.key", "login");
  for (const char* key : {"b", "a", "b", "c", "b.unreadable"}) settings->SetText(key, R"({"List":[1]})");
  settings->Delete("a");
  settings->SetText("b", R"({"List":[1)");
  const auto keys = services->New<SaveDataManager>();
  keys->Save("1700000000000");
  EXPECT_EQ(keys->GetTime(), "1700000000000");
  EXPECT_THAT(keys->GetKeys(), ElementsAre("b", "c"));
  EXPECT_THAT(keys->GetDamagedKeys(), ElementsAre("b"));
  keys->Clear();
  EXPECT_THAT(settings->Keys(), ElementsAre("fb.id.key", "b.unreadable"));
}

TEST(SaveDataManager, KnowsARecordThatLacksWhatItIsThereFor) {
  const std::tuple<const char*, const char*, bool> cases[] = {
      {"Player.Data", R"({"Level":1,"Containers":[]})", true},
      {"Player.Data", R"({"Level":1,"Contbiners":[]})", false},
      {"Player.Data", "", false},
      {"save.data.list.new.build.ordinary_build", R"({"Data1":[{"Uid":"Floor"}]})", true},
      {"save.data.list.new.build.ordinary_build", R"({"Data2":[{"Uid":"Floor"}]})", false},
      {"other", R"({"Data2":[]})", true},
      {"other", R"({"Data2":[)", false},
      {"other.unreadable", R"({"Data2":[)", true},
      {"other", "1", true}};
  for (const auto& [key, text, isWhole] : cases)
    EXPECT_EQ(SaveDataManager::IsWhole(key, text), isWhole) << key << " " << text;
}

TEST(GameData, BecomesTheTextOfAnUpload) {
  DictionaryPartialGameData mirror;
  mirror.Add("a", "1").Add("b", "{\"x\":2}").Add("a", "3").Add("c", "4");
  mirror.Delete("c");
  EXPECT_EQ(mirror.Get("a"), "3");
  EXPECT_EQ(mirror.Get("c"), std::nullopt);
  EXPECT_EQ(mirror.GetJson(), R"({"List":[{"Key":"a","Value":"3"},{"Key":"b","Value":"{\"x\":2}"}]})");
  EXPECT_EQ(mirror.GetJson(), R"({"List":[]})");
}

TEST_F(Data, RefusesListsThatDoNotPairUp) {
  core::Storage<int> times("times", *data, [](const int& held, const int& added) { return held + added; });
  data->SetString("times", R"({"_keys":["a","b","a"],"_values":[1,5,2]})");
  times.Load();
  EXPECT_EQ(times.Get("a"), 2);
  times.Add("a", 3);
  times.Add("c", 4);
  times.Save();
  EXPECT_EQ(data->GetString("times"), R"({"_keys":["a","b","c"],"_values":[5,5,4]})");

  data->SetString("times", R"({"_keys":["a","b"],"_values":[1]})");
  times.Load();
  EXPECT_FALSE(times.ContainsKey("a"));
  EXPECT_EQ(times.Get("a"), 0);
}

struct Heard {
  void OnChange(std::string, int value) { values.push_back(value); }
  std::vector<int> values;
};

TEST_F(Data, CountsWhatTheStoryAsksFor) {
  GameDataChange change;
  Heard heard;
  change.Listen(&heard, &Heard::OnChange);
  services->BindInstance(change);
  const auto flags = services->New<GameDataSaver>();
  for (int time = 0; time < 3; ++time) flags->Add("repair.Bunker1");
  EXPECT_THAT(heard.values, ElementsAre(1, 2, 3));
  EXPECT_TRUE(flags->Delete("repair.Bunker1"));
  EXPECT_FALSE(flags->Delete("repair.Bunker1"));
  EXPECT_FALSE(flags->Contain("repair.Bunker1"));

  Restart();
  services->BindInstance(change);
  EXPECT_EQ(services->New<GameDataSaver>()->Get("repair.Bunker1"), 3);  // deleting alone isn't stored
}

TEST(PlayerJson, IsStoredUnderTheseNames) {
  PlayerJson player;
  player.Containers = {{"Belt", {{"Hook", 1, 40, false}}}};
  player.SavedItems = {{{"Log"}, nullptr, 5, 0}};
  EXPECT_EQ(engine::ToText(player),
            R"({"Position":{"x":0.0,"y":0.0,"z":0.0},"Level":0,"Name":"Player","CurrentExpirience":0.0,)"
            R"("Dublon":0,"IsDie":false,"RespawnType":0,"Death":"",)"
            R"("Hunger":{"Value":0,"AdvTimer":0.0,"Timer":0.0,"Step":0},)"
            R"("Thirst":{"Value":0,"AdvTimer":0.0,"Timer":0.0,"Step":0},)"
            R"("Health":{"Value":0,"AdvTimer":0.0,"Timer":0.0,"Step":0},)"
            R"("Containers":[{"U":"Belt","C":[{"U":"Hook","Q":1,"D":40,"B":false}]}],)"
            R"("UidEntries":[],"Entries":[],"UidStringEntries":[],"StringEntries":[],)"
            R"("SavedItems":[{"Thing":"Log","Amount":5,"Durability":0}],"RecipeUids":[],"RecipeTimers":[],)"
            R"("TotalPlayerTime":0.0,"CurrentWorldTime":0.0,"ToCharacteristic":false})");
}

TEST(SettingsPrefs, GivesEveryServiceAKeyOfItsOwn) {
  EXPECT_EQ(core::SettingsPrefs::GetKey("Player"), "Player.Data");
  EXPECT_EQ(core::SettingsPrefs::GetKey("AwaitIndex"), "Tutorial.Await.Index");
  EXPECT_EQ(core::SettingsPrefs::GetKey("player"), "");
  std::set<std::string> keys;
  for (const auto& pref : engine::Asset<core::SettingsPrefs>("SettingsPrefs").Keys)
    EXPECT_TRUE(!pref.Key.empty() && keys.insert(pref.Key).second) << pref.Pref;
}

TEST(StartIngridients, AreAuthored) {
  const auto& start = engine::Asset<StartIngridients>("StartIngridients");
  ASSERT_FALSE(start.Belt.empty());
  EXPECT_TRUE(start.Belt[0].Thing.Is("Hook"));
  EXPECT_EQ(start.Belt[0].Amount, 1);
  EXPECT_EQ(start.TicksForBrokeCorpse(), start.SecondsForBrokeCorpse * 10'000'000);
}

TEST_F(Data, CanBeKeptInAFile) {
  DictionaryGameData stored;
  stored.Add("Player.Name", "Ada");
  bool isWhole = false;
  SaveToFileManager(stored, {folder / "kept", "all.json"}).StartSave([&](bool done) { isWhole = done; });
  EXPECT_TRUE(isWhole);
  EXPECT_EQ(engine::files::Read(folder / "kept/all.json"), stored.GetJson());
}

}  // namespace save_test
