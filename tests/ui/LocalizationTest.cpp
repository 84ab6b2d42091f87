#include <gmock/gmock.h>

#include "engine/interface/Controls.hpp"
#include "engine/scene/Authored.hpp"
#include "engine/scene/Tables.hpp"
#include "engine/scene/Template.hpp"
#include "engine/scene/Texts.hpp"
#include "engine/scene/World.hpp"
#include "game/core/ColorUtils.hpp"
#include "game/core/Strings.hpp"
#include "game/ui/Localization.hpp"
#include "game/ui/TextTree.hpp"
#include "game/ui/Translation.hpp"
#include "tests/container/MadeOf.hpp"

namespace localization_test {

using namespace game::ui;
using enum Language;

TEST(LanguageGroups, FindWhatAPlayerUnderstands) {
  const LanguageGroups groups;
  EXPECT_EQ(groups.FindSubstitution({English, German}, Dutch), German);
  EXPECT_EQ(groups.FindSubstitution({English, Russian}, Dutch), English);
  EXPECT_EQ(groups.FindSubstitution({English, Russian}, Ukrainian), Russian);
  EXPECT_EQ(groups.FindSubstitution({German}, Thai), English);
  const std::pair<const char*, Language> codes[] = {{"ru", Russian},
                                                    {"pt-BR", Portuguese},
                                                    {"zh-TW", ChineseTraditional},
                                                    {"zh_CN", ChineseSimplified},
                                                    {"zh", English},
                                                    {"hi", English},
                                                    {"no", Norwegian},
                                                    {"xx", English}};
  for (const auto& [code, language] : codes) EXPECT_EQ(LanguageGroups::Convert(code), language) << code;
}

TEST(Texts, QuoteAsBooksDo) {
  const auto texts = PlainLocalizationData::Load(LanguageGroups());
  for (const Key& key : texts.Keys())
    for (const auto& [language, text] : key.Values)
      for (const char* const wrong : {"'", "\"", ".»"})
        EXPECT_EQ(text.find(wrong), std::string::npos) << key.Name << ": " << text;
}

struct Localization : testing::Test {
  Localization() {
    data.Add({"Buttons.Take", "take", {{English, "Take {0}"}, {Russian, "Взять {0}"}}});
    data.Add({"Buttons.Share", "share", {{English, "{0} of {1}"}, {Russian, "{0} из {1}"}}});
    data.Add({"Buttons.Drop", "drop", {{English, "Drop"}, {English, "Throw"}}});
    language.SetCurrentLanguage(Russian);
    services.BindInstance(data);
    services.BindInstance(changed);
    services.BindInstance<LanguageDetector, ILocalizationLanguage>(language);
    services.Bind<PlainLocalizationProvider, ILocalizationInternal>();
    services.Bind<LocalizationManager>();
    services.Bind<game::core::UnloadLevel>();
  }
  ~Localization() override { engine::World::Clear(true); }

  OnLanguageChanged changed;
  PlainLocalizationData data{{English, Russian}};
  LanguageDetector language{data.Languages(), {}, changed};
  engine::Container services;
};

TEST_F(Localization, AnswersEveryQuestion) {
  auto& texts = services.Get<LocalizationManager>();
  EXPECT_EQ(texts.GetText("Buttons.Take", 3), "Взять 3");
  EXPECT_EQ(texts.GetText("Buttons.Take"), "Взять {0}");
  EXPECT_EQ(texts.Get("Buttons", "Take", English), "Take {0}");
  EXPECT_EQ(texts.Get("Buttons.Fly"), LocalizationManager::NO_TRANSLATE);
  EXPECT_EQ(texts.Get("Buttons", "Fly"), LocalizationManager::EXEPTION);
  EXPECT_EQ(texts.Get("Buttons.Drop"), "");
  language.NextLanguage();
  EXPECT_EQ(texts.Get("Buttons.Drop"), LocalizationManager::EXEPTION);
  EXPECT_THROW(texts.GetText("Buttons.Share", 1), engine::FormatError);
  language.SetCurrentLanguage(Thai);
  language.PreviousLanguage();
  EXPECT_EQ(language.CurrentLanguage(), English);
}

TEST_F(Localization, LabelsFollowTheLanguageUntilTheSceneEnds) {
  engine::Object& object =
      engine::TemplateFromText(R"({"Label": {}, "Translation": {"Key": "Buttons.Take", "Case": "Upper"}})");
  engine::Object& copy = engine::Instantiate(services, object);
  const engine::Label& label = *copy.Find<engine::Label>();
  EXPECT_EQ(label.GetText(), "ВЗЯТЬ {0}");
  language.SetCurrentLanguage(English);
  EXPECT_EQ(label.GetText(), "TAKE {0}");
  copy.Find<Translation>()->Set("Buttons", "Share");
  EXPECT_EQ(engine::Instantiate(services, copy).Find<engine::Label>()->GetText(), "{0} OF {1}");
  services.Get<game::core::UnloadLevel>().Fire();
  language.SetCurrentLanguage(Russian);
  EXPECT_EQ(label.GetText(), "{0} OF {1}");
}

TEST(Texts, AreCompleteInEveryLanguage) {
  const auto data = PlainLocalizationData::Load({});
  EXPECT_THAT(data.Languages(), testing::ElementsAre(English, Russian));
  ASSERT_GT(data.Keys().size(), 1000u);
  for (const Language language : data.Languages()) {
    // Reads the language's own files, since `Load` fills what a language lacks from another one.
    const auto read = engine::ReadTexts("texts/" + std::string(engine::NameOf(language)));
    std::map<std::string, std::string> texts(read.begin(), read.end());
    for (const Key& key : data.Keys()) {
      const std::string& text = texts[key.Name];
      EXPECT_NE(text, "") << engine::NameOf(language) << " lacks " << key.Name;
      EXPECT_NE(text, LocalizationManager::NO_TRANSLATE) << key.Name;
      for (const char* hole : {"{0}", "{1}", "{2}"})
        EXPECT_EQ(text.find(hole) != text.npos, key.Get(English).find(hole) != std::string::npos) << key.Name;
    }
  }
}

TEST(Texts, AreThereForWhatTheTablesName) {
  const struct {
    const char *table, *column;
    std::vector<const char*> texts;
  } needs[] = {{"achievements", "/Uid", {"Achi.{0}"}},
               {"alerts", "/Txt", {"{0}"}},
               {"diary-records", "/LocalizationName", {"{0}"}},
               {"diary-records", "/LocalizationDescr", {"{0}"}},
               {"effects", "/HintKey", {"Hint.Header.{0}", "Hint.Text.{0}"}},
               {"enemies", "/Index/Uid", {"Enemy.{0}", "GameOver.Reason.{0}"}},
               {"enemies", "/ContainerId", {"Enemy.{0}"}},
               {"interactions", "/Uid", {"{0}.Name", "{0}.Description"}},
               {"islands", "/Type", {"Islands.{0}"}},
               {"items", "/Uid", {"{0}.Name", "{0}.Description"}},
               {"products", "/name_lang_key", {"{0}"}},
               {"products", "/Text", {"{0}"}},
               {"quests", "/Uid", {"Quest.Name.{0}", "Quest.Description.{0}"}},
               {"recipes", "/Uid", {"{0}.Name", "{0}.Description"}},
               {"skills", "/Uid", {"{0}.SkillName", "{0}.SkillDescr"}},
               {"station-upgrades", "/Station", {"Station.Manufacture.{0}"}},
               {"unlocks", "/Uid", {"Unlock.{0}"}}};
  const auto data = PlainLocalizationData::Load({});
  for (const auto& [table, column, texts] : needs) {
    engine::Json rows{{"table", table}};
    engine::FillTables(rows, table, engine::RaiseMistake);
    for (const engine::Json& row : rows) {
      const engine::Json::json_pointer name(column);
      if (!row.contains(name) || row.value("Quiet", false)) continue;  // nobody sees a quiet quest
      for (const char* text : texts) {
        const std::string key = engine::Format(text, row.at(name).get<std::string>());
        EXPECT_TRUE(data.Find(key)) << table << ".tsv needs the text " << key;
      }
    }
  }
}

TEST(TextTree, FindsExportsAndRefusesDoubles) {
  LocalizationData tree({English});
  tree.AddKey("Popups.Alert", "Header");
  tree.AddKey("Popups", "Close");
  EXPECT_TRUE(tree.Get("Popups", "Header"));
  EXPECT_TRUE(tree.Get("Popups.Alert:Header"));
  EXPECT_FALSE(tree.Get("Popups.Alert:Close"));
  EXPECT_THROW(tree.AddKey("Popups", "Header"), std::invalid_argument);
  EXPECT_EQ(tree.Deserialize(), "Popups.Alert.Header[" + tree.Get("Popups", "Header")->Id +
                                    "];;\nPopups.Close[" + tree.Get("Popups", "Close")->Id + "];;\n");
  const auto cache = MadeOf<LocalizationCache>(tree);
  EXPECT_FALSE(cache->Find("Popups.Alert", "Text"));
  EXPECT_FALSE(cache->Find("Hints", "Fish"));
  tree.AddKey("Popups.Alert", "Text");
  tree.AddKey("Hints", "Fish");
  EXPECT_TRUE(cache->Find("Popups.Alert", "Text"));
  EXPECT_FALSE(cache->Find("Hints", "Fish"));  // the cache still takes the domain for missing
}

TEST(Strings, GroupNameAndPack) {
  using namespace game::core;
  EXPECT_EQ(Helpers::SetSpaces("1234567"), "1 234 567");
  EXPECT_EQ(Helpers::SetSpaces("123"), "123");
  EXPECT_EQ(Helpers::FormatTime(3661), "01:01:01");
  const std::string name = StringRandom::Secure("poldra", "sea", "42", StringRandom::Q);
  EXPECT_EQ(name, StringRandom::Secure("poldra", "sea", "42", StringRandom::Q));
  EXPECT_EQ(name.find_first_not_of(StringRandom::Alphabet), name.npos);
  std::string address = "http://a/b";
  EXPECT_EQ(AddQuery(AddQuery(AddQuery(address, "a", "1"), "no", ""), "b", "2"), "http://a/b?a=1&b=2");
  std::vector<std::uint8_t> bytes(16);
  BinaryUtils::WriteIntList(bytes, 4, {-5, 7});
  EXPECT_THAT(BinaryUtils::ReadIntList(bytes, 4), testing::ElementsAre(-5, 7));
  EXPECT_THROW(BinaryUtils::WriteIntList(bytes, 8, {1, 2}), std::out_of_range);
  EXPECT_EQ(ColorUtils::GetHex(ColorUtils::HsvToRgb(1 / 3.f + 0.001f, 1, 1)).substr(0, 5), "#00FF");
  EXPECT_NEAR(ColorUtils::RGBToHSV({0, 0, 1}).x, 2 / 3.f, 1e-5);
}

}  // namespace localization_test
