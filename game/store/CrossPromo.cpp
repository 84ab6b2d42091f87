#include "game/store/CrossPromo.hpp"

#include <algorithm>
#include <filesystem>

#include "engine/app/Device.hpp"
#include "engine/base/Log.hpp"
#include "engine/base/Random.hpp"
#include "engine/base/Text.hpp"

namespace game::store {
namespace {

constexpr double kTimeOut = 30;  // seconds
constexpr const char* kVersionKey = "saved.version.crosspomo";

// Limits for the server's list. A real list stays far below them.
constexpr size_t kLongestList = 1 << 20;  // bytes
constexpr size_t kMostApps = 100, kMostItems = 50, kLongestName = 100;

struct Manifest {
  std::string Ver;
  int Frequency = 0;
  std::vector<CrossPromoApp> Apps;
  FIELDS(Manifest, Ver, Frequency, Apps)
};

std::string Beginning(std::string_view language) { return engine::Upper(std::string(language.substr(0, 2))); }

engine::Path PictureFile(const std::string& name) {
  return engine::files::Saved() / "crosspromo" / (name + ".png");
}

/// Whether a name is safe as part of an address and as the name of a file.
bool IsPlainName(const std::string& name) {
  return !name.empty() && name.size() <= kLongestName && name[0] != '.' &&
         std::ranges::all_of(name, [](char letter) {
           return (letter >= 'a' && letter <= 'z') || (letter >= 'A' && letter <= 'Z') ||
                  (letter >= '0' && letter <= '9') || letter == '-' || letter == '_' || letter == '.';
         });
}

bool IsWebAddress(const std::string& link) {
  return link.starts_with("https://") || link.starts_with("http://");
}

/// What is wrong with the list; empty when nothing is.
std::string Mistake(const std::vector<CrossPromoApp>& apps) {
  if (apps.size() > kMostApps) return std::to_string(apps.size()) + " games";
  for (const CrossPromoApp& app : apps) {
    if (app.AppItems.empty() || app.AppItems.size() > kMostItems)
      return app.Package + " in " + std::to_string(app.AppItems.size()) + " languages";
    if (!app.Link.empty() && !IsWebAddress(app.Link)) return "the link " + app.Link.substr(0, kLongestName);
    for (const auto& item : app.AppItems)
      if (!IsPlainName(item.Picture)) return "the picture " + item.Picture.substr(0, kLongestName);
  }
  return "";
}

}  // namespace

const CrossPromoApp::Item& CrossPromoApp::GetAppItem(ui::Language language) const {
  const std::string wanted = Beginning(engine::NameOf(language));
  const auto item =
      std::ranges::find_if(AppItems, [&](const Item& each) { return Beginning(each.Language) == wanted; });
  return item == AppItems.end() ? AppItems.at(0) : *item;
}

void CrossPromo::RemoveDisabled() {
  std::erase_if(Apps, [](const CrossPromoApp& app) { return !app.Enabled; });
}

void CrossPromo::Shuffle() {
  for (int last = static_cast<int>(Apps.size()) - 1; last > 0; --last)
    std::swap(Apps[last], Apps[engine::Chance().Int(0, last + 1)]);
}

void JsonParser::LogExample() {
  const CrossPromoApp app{
      .Impressions = 1, .Package = "package", .AppItems = {{"English", "picture", "Title", "Description"}}};
  engine::LogInfo(engine::ToText(Manifest{.Ver = "1.0", .Frequency = 1, .Apps = {app}}));
}

bool JsonParser::TryParseJson(const std::string& text) {
  if (text.empty()) return false;
  const auto refuse = [](const std::string& why) {
    engine::LogError("the list of our other games is refused: " + why);
    return false;
  };
  if (text.size() > kLongestList) return refuse(std::to_string(text.size()) + " bytes");
  Manifest manifest;
  engine::JsonReader reader(text);
  if (reader.IsValid()) reader.Value(manifest);
  if (!reader.IsRecord() || reader.Mistakes()) return refuse("it can't be read");
  if (const std::string mistake = Mistake(manifest.Apps); !mistake.empty()) return refuse(mistake);
  if (manifest.Apps.empty()) return false;
  Version = manifest.Ver.empty() ? "1.0" : manifest.Ver;
  Frequency = manifest.Frequency;
  crossPromo.Apps = std::move(manifest.Apps);
  return Frequency > 0;
}

void Downloader::GetText(const std::string& url, engine::Ref<engine::Alive> owner,
                         std::function<void(const std::string&)> onText) {
  _http.Send({.Url = url, .TimeOut = kTimeOut}, owner,
             [onText = std::move(onText)](const engine::HttpResponse& response) {
               if (!response.IsError()) onText(response.Body);
             });
}

void Downloader::GetPicture(const std::string& url, engine::Ref<engine::Alive> owner,
                            std::function<void(const engine::Bitmap&)> onPicture) {
  constexpr unsigned kLargest = 1024;  // pixels a side; some kilobytes could unpack to a gigabyte
  GetText(url, owner, [=](const std::string& bytes) {
    const engine::Bitmap picture = engine::Bitmap::Decode(bytes, kLargest);
    if (picture.IsEmpty()) return engine::LogError("no picture came from " + url);
    onPicture(picture);
  });
}

void CrossPromoOnDisk::SavePicture(const std::string& name, const engine::Bitmap& picture) {
  if (engine::files::Write(PictureFile(name), picture.Png()))
    engine::LogInfo("save " + name);
  else
    engine::LogError("Disk save error " + name);
}

engine::Bitmap CrossPromoOnDisk::LoadPicture(const std::string& name) const {
  const engine::Path file = PictureFile(name);
  if (!engine::files::Exists(file)) return {};
  engine::Bitmap picture = engine::Bitmap::Decode(engine::files::Read(file).value_or(""));
  if (picture.IsEmpty())
    engine::LogError("Disk loading error");
  else
    engine::LogInfo("load " + name);
  return picture;
}

bool CrossPromoOnDisk::IsSameVersion(const std::string& version) const {
  return _settings.GetText(kVersionKey) == version;
}

void CrossPromoOnDisk::SaveVersion(const std::string& version) {
  std::error_code error;
  std::filesystem::remove_all(PictureFile("").parent_path(), error);
  _settings.SetText(kVersionKey, version);
  _settings.Commit();
}

CrossPromoManager::CrossPromoManager() {
  if (_folderPath.empty()) return;
  _downloader.GetText(_folderPath + "manifest2.json", this,
                      [this](const std::string& text) { OnLoadedJson(text); });
}

int CrossPromoManager::GetCount() const {
  return std::min(static_cast<int>(_parser.crossPromo.Apps.size()), MAX_APPS);
}

int CrossPromoManager::GetAllCount() const {
  int count = 0;
  for (int number = 0; number < GetCount(); ++number) count += static_cast<int>(App(number).AppItems.size());
  return count;
}

engine::SpriteRef CrossPromoManager::GetPicture(int number) const {
  const CrossPromoSprites& sprites = _sprite.at(number);
  const auto own = std::ranges::find(sprites, _language.CurrentLanguage(), &CrossPromoSprite::Language);
  if (own != sprites.end()) return own->Sprite;
  return sprites.empty() ? engine::MissingSprite() : sprites[0].Sprite;
}

std::string CrossPromoManager::GetUrlImage(int number, ui::Language language) const {
  return _folderPath + GetNameImage(number, language) + ".png";
}

void CrossPromoManager::OpenAppLink(int number) const {
  const CrossPromoApp& app = App(number);
  const std::string page = _links.Store + "/apps/details?id=" + engine::PercentEncode(app.Package);
  engine::device::OpenUrl(app.Link.empty() ? page : app.Link);
}

std::string CrossPromoManager::GetKey(const std::string& package) const {
  return SAVE_SHOW + _parser.Version + "." + package;
}

int CrossPromoManager::GetShows(const std::string& package) const {
  return static_cast<int>(_settings.GetNumber(GetKey(package)));
}

void CrossPromoManager::SetShows(const std::string& package, int count) {
  _settings.SetNumber(GetKey(package), count);
  _settings.Commit();
}

bool CrossPromoManager::IsFreeImpressions(int number) {
  const CrossPromoApp& app = App(number);
  const int shows = GetShows(app.Package);
  if (shows >= app.Impressions) return false;
  SetShows(app.Package, shows + 1);
  return true;
}

ui::Language CrossPromoManager::GetLanguageFromLanguageName(const std::string& name) {
  const std::string wanted = Beginning(name);
  for (int value = 0; value <= static_cast<int>(ui::Language::Ukrainian); ++value)
    if (const auto language = static_cast<ui::Language>(value); Beginning(engine::NameOf(language)) == wanted)
      return language;
  return ui::Language::English;
}

void CrossPromoManager::OnLoadedJson(const std::string& text) {
  if (!_parser.TryParseJson(text)) return;
  LeaveOutUnreachable();
  if (_parser.crossPromo.Apps.empty()) return;
  const bool isSame = _crossPromoOnDisk.IsSameVersion(_parser.Version);
  if (!isSame) _crossPromoOnDisk.SaveVersion(_parser.Version);
  _isLoaded = isSame && LoadPictures();
  if (_isLoaded) return;
  LeaveOutInstalled();
  DownloadPictures();
}

void CrossPromoManager::LeaveOutUnreachable() {
  if (_links.Store.empty())
    std::erase_if(_parser.crossPromo.Apps, [](const auto& app) { return app.Link.empty(); });
}

void CrossPromoManager::LeaveOutInstalled() {
  auto& apps = _parser.crossPromo.Apps;
  for (int number = 0; number < GetCount(); ++number)
    apps[number].Enabled = !_phone.IsInstalled(apps[number].Package);
  _parser.crossPromo.RemoveDisabled();
}

bool CrossPromoManager::LoadPictures() {
  for (int number = 0; number < GetCount(); ++number) {
    _sprite[number].clear();
    for (const auto& item : App(number).AppItems) {
      const ui::Language language = GetLanguageFromLanguageName(item.Language);
      const engine::Bitmap picture = _crossPromoOnDisk.LoadPicture(GetNameImage(number, language));
      if (picture.IsEmpty()) return false;
      AddSprite(number, language, picture);
    }
  }
  return true;
}

void CrossPromoManager::DownloadPictures() {
  _countLoadingSprites = 0;
  for (int number = 0; number < GetCount(); ++number) {
    _sprite[number].clear();
    for (const auto& item : App(number).AppItems) {
      const ui::Language language = GetLanguageFromLanguageName(item.Language);
      _downloader.GetPicture(GetUrlImage(number, language), this, [=, this](const engine::Bitmap& picture) {
        OnLoadedPicture(number, language, picture);
      });
    }
  }
}

void CrossPromoManager::OnLoadedPicture(int number, ui::Language language, const engine::Bitmap& picture) {
  _crossPromoOnDisk.SavePicture(GetNameImage(number, language), picture);
  AddSprite(number, language, picture);
  _isLoaded = ++_countLoadingSprites == GetAllCount();
}

void CrossPromoManager::AddSprite(int number, ui::Language language, const engine::Bitmap& picture) {
  _sprite[number].push_back({language, engine::MakeSprite(GetNameImage(number, language), picture)});
}

}  // namespace game::store
