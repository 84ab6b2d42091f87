// Other games of ours that the player may like. A server has the list of them, with an image for each
// language. The game shows nothing of it before all images are there.
#pragma once

#include <array>
#include <functional>
#include <string>
#include <vector>

#include "engine/base/Ref.hpp"
#include "engine/container/Bound.hpp"
#include "engine/graphics/Bitmap.hpp"
#include "engine/network/Http.hpp"
#include "engine/services/Phone.hpp"
#include "engine/storage/SettingsStore.hpp"
#include "game/core/Links.hpp"
#include "game/ui/Language.hpp"

namespace game::store {

struct CrossPromoApp {
  struct Item {
    std::string Language;  // English name of the language, of which the first two letters count
    std::string Picture;   // name of an image file on the server, without ".png"
    std::string Title, Description;
    FIELDS(Item, Language, Picture, Title, Description)
  };

  int Impressions = 0;  // how often the window may show the game in one version of the list
  std::string Package;
  std::string Link;      // "" for the page of the package in the store
  bool Enabled = false;  // not installed on this device
  std::vector<Item> AppItems;
  FIELDS(CrossPromoApp, Impressions, Package, Link, Enabled, AppItems)

  /// The item in this language, or else the first.
  const Item& GetAppItem(ui::Language language) const;
};

struct CrossPromo {
  std::vector<CrossPromoApp> Apps;

  void RemoveDisabled();
  void Shuffle();
};

/// The list as it comes from the server. A wrong one is refused as a whole.
class JsonParser {
 public:
  /// False when there is nothing to show.
  bool TryParseJson(const std::string& text);
  /// Writes into the log what such a list looks like.
  static void LogExample();

  std::string Version;
  int Frequency = 0;  // the window opens once in so many chances
  CrossPromo crossPromo;
};

/// Loads texts and images. The function isn't called when nothing arrives.
class Downloader {
 public:
  void GetText(const std::string& url, engine::Ref<engine::Alive> owner,
               std::function<void(const std::string&)> onText);
  void GetPicture(const std::string& url, engine::Ref<engine::Alive> owner,
                  std::function<void(const engine::Bitmap&)> onPicture);

 private:
  engine::Http& _http = engine::Bound();
};

/// Keeps the images of one version of the list in a folder.
class CrossPromoOnDisk {
 public:
  void SavePicture(const std::string& name, const engine::Bitmap& picture);
  engine::Bitmap LoadPicture(const std::string& name) const;  // empty when the file is missing or broken
  bool IsSameVersion(const std::string& version) const;
  /// Stores the version, and deletes the images of the previous one.
  void SaveVersion(const std::string& version);

 private:
  engine::SettingsStore& _settings = engine::Bound();
};

/// Asks for the list once a run, when the main menu first appears.
class CrossPromoManager : public engine::Alive {
 public:
  static constexpr int MAX_APPS = 10;
  static constexpr const char* SAVE_SHOW = "shows.";

  CrossPromoManager();

  /// Whether all images are there. To be asked before the other functions are called.
  bool IsLoaded() const { return _isLoaded; }

  int GetCount() const;
  int GetAllCount() const;  // of images
  /// The image in the player's language, or else the first.
  engine::SpriteRef GetPicture(int number) const;
  const std::string& GetTitle(int number) const { return Now(number).Title; }
  const std::string& GetDescription(int number) const { return Now(number).Description; }
  const std::string& GetPackage(int number) const { return App(number).Package; }
  const std::string& GetLink(int number) const { return App(number).Link; }
  const std::string& GetNameImage(int number, ui::Language language) const {
    return App(number).GetAppItem(language).Picture;
  }
  std::string GetUrlImage(int number, ui::Language language) const;
  int GetFrequency() const { return _parser.Frequency; }
  void OpenAppLink(int number) const;

  std::string GetKey(const std::string& package) const;  // the setting that counts the game's shows
  int GetShows(const std::string& package) const;
  void SetShows(const std::string& package, int count);
  /// Counts the game as shown once more. False, without counting, once that was as often as allowed.
  bool IsFreeImpressions(int number);

  /// Compares only the first two letters. Unknown languages, Vietnamese and Hindi give English.
  static ui::Language GetLanguageFromLanguageName(const std::string& name);

 private:
  struct CrossPromoSprite {
    ui::Language Language;
    engine::SpriteRef Sprite;
  };
  using CrossPromoSprites = std::vector<CrossPromoSprite>;

  const CrossPromoApp& App(int number) const { return _parser.crossPromo.Apps.at(number); }
  const CrossPromoApp::Item& Now(int number) const {
    return App(number).GetAppItem(_language.CurrentLanguage());
  }

  void OnLoadedJson(const std::string& text);
  void LeaveOutUnreachable();
  void LeaveOutInstalled();
  bool LoadPictures();
  void DownloadPictures();
  void OnLoadedPicture(int number, ui::Language language, const engine::Bitmap& picture);
  void AddSprite(int number, ui::Language language, const engine::Bitmap& picture);

  const std::string& _folderPath = engine::Bound("CrossPromoUrl");  // with a slash at its end, or ""
  const core::Links& _links = engine::Bound();
  const engine::Phone& _phone = engine::Bound();
  const ui::ILocalizationLanguage& _language = engine::Bound();
  engine::SettingsStore& _settings = engine::Bound();
  Downloader _downloader;
  CrossPromoOnDisk _crossPromoOnDisk;
  JsonParser _parser;
  std::array<CrossPromoSprites, MAX_APPS> _sprite;
  int _countLoadingSprites = 0;
  bool _isLoaded = false;
};

}  // namespace game::store
