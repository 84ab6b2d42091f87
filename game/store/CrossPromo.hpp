// Other games of ours that the player may like: a server keeps the list, with a picture for each language.
// Nobody waits for it. What hasn't arrived whole isn't shown.
#pragma once

#include <array>
#include <functional>
#include <string>
#include <vector>

#include "engine/base/Ref.hpp"
#include "engine/container/Bound.hpp"
#include "engine/graphics/Picture.hpp"
#include "engine/network/Http.hpp"
#include "engine/services/Phone.hpp"
#include "engine/storage/SettingsStore.hpp"
#include "game/core/Links.hpp"
#include "game/ui/Language.hpp"

namespace game::store {

struct CrossPromoApp {
  struct Item {
    std::string Language;  // its English name, or just how that begins
    std::string Picture;   // a file of the server, without its extension
    std::string Title, Description;
    FIELDS(Item, Language, Picture, Title, Description)
  };

  int Impressions = 0;  // how often it may be shown before the list changes
  std::string Package;
  std::string Link;      // none: the page of the package in the store, where there is one
  bool Enabled = false;  // not installed here
  std::vector<Item> AppItems;
  FIELDS(CrossPromoApp, Impressions, Package, Link, Enabled, AppItems)

  /// In this language, or the first one.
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
  int Frequency = 0;  // the window opens every so many times
  CrossPromo crossPromo;
};

/// Loads texts and pictures. Nobody is called when one doesn't arrive.
class Downloader {
 public:
  void GetText(const std::string& url, engine::Ref<engine::Alive> owner,
               std::function<void(const std::string&)> onText);
  void GetPicture(const std::string& url, engine::Ref<engine::Alive> owner,
                  std::function<void(const engine::Picture&)> onPicture);

 private:
  engine::Http& _http = engine::Bound();
};

/// Keeps the pictures of one version of the list, in a folder of their own.
class CrossPromoOnDisk {
 public:
  void SavePicture(const std::string& name, const engine::Picture& picture);
  engine::Picture LoadPicture(const std::string& name) const;  // empty when the file is missing or broken
  bool IsSameVersion(const std::string& version) const;
  /// Deletes the pictures of the version before.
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

  /// Whether every picture is there. Nothing else may be asked before that.
  bool IsLoaded() const { return _isLoaded; }

  int GetCount() const;
  int GetAllCount() const;  // of pictures
  /// In the player's language, or the first one.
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

  std::string GetKey(const std::string& package) const;  // under which its shows are kept
  int GetShows(const std::string& package) const;
  void SetShows(const std::string& package, int count);
  /// Counts the game as shown once more. False when it has been shown as often as it may.
  bool IsFreeImpressions(int number);

  /// Goes by the first two letters; English when nothing begins with them.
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
  void OnLoadedPicture(int number, ui::Language language, const engine::Picture& picture);
  void AddSprite(int number, ui::Language language, const engine::Picture& picture);

  const std::string& _folderPath = engine::Bound("CrossPromoUrl");  // with a slash at its end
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
