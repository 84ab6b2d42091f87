#include "engine/archive/Bundle.hpp"

#include <algorithm>
#include <functional>

#include "engine/audio/Clips.hpp"
#include "engine/base/Log.hpp"
#include "engine/scene/Template.hpp"

namespace engine {
namespace {

constexpr std::int64_t kLargest = 64 << 20;  // bytes of an unpacked entry

/// Templates that stay until `UnloadAll`, although their bundle is closed.
std::vector<Ref<Object>>& Left() {
  static auto& left = *new std::vector<Ref<Object>>;
  return left;
}

/// The value with this name, made at first use. A failure is remembered, too.
template <class T, class Make>
T Keep(std::map<std::string, T>& all, const std::string& name, Make make) {
  const auto known = all.find(name);
  return known != all.end() ? known->second : all[name] = make();
}

}  // namespace

std::vector<std::unique_ptr<Bundle>>& Bundle::Opened() {
  static auto& opened = *new std::vector<std::unique_ptr<Bundle>>;
  return opened;
}

Bundle* Bundle::Open(const Path& file) {
  try {
    return Opened().emplace_back(new Bundle(file)).get();
  } catch (const ZipError& error) {
    LogWarning(error.what());
    return nullptr;
  }
}

std::optional<std::string> Bundle::FindText(const std::string& name) {
  const auto& entries = _zip.Entries();
  if (std::none_of(entries.begin(), entries.end(), [&](const auto& entry) { return entry.Name == name; }))
    return std::nullopt;
  try {
    return _zip.Read(name, kLargest);
  } catch (const ZipError& error) {
    LogWarning(_name + ": " + error.what());
    return std::nullopt;
  }
}

Object* Bundle::FindTemplate(const std::string& name) {
  return Keep(_templates, name, [&]() -> Ref<Object> {
    const auto text = FindText(name + ".json");
    if (!text) return nullptr;
    try {
      Object& made = TemplateFromText(*text, _name + "/" + name + ".json");
      made.SetName(name);
      return made;
    } catch (const ContentError& error) {
      LogWarning(error.what());
      return nullptr;
    }
  });
}

SpriteRef Bundle::FindSprite(const std::string& name) {
  return Keep(_sprites, name, [&]() -> SpriteRef {
    const auto bytes = FindText(name + ".png");
    if (!bytes) return nullptr;
    const Bitmap picture = Bitmap::Decode(*bytes);
    if (!picture.IsEmpty()) return MakeSprite(name, picture);
    LogWarning(_name + "/" + name + ".png is no picture");
    return nullptr;
  });
}

ClipRef Bundle::FindClip(const std::string& name) {
  return Keep(_clips, name, [&]() -> ClipRef {
    const auto bytes = FindText(name + ".wav");
    return bytes ? MakeClip(name, *bytes) : nullptr;
  });
}

void Bundle::Unload(bool templatesToo) {
  for (const auto& [name, made] : _templates) {
    if (!made) continue;
    if (templatesToo)
      made->DestroyNow();
    else
      Left().push_back(made);
  }
  std::erase_if(Opened(), [this](const auto& bundle) { return bundle.get() == this; });
}

void Bundle::UnloadAll() {
  while (!Opened().empty()) Opened().back()->Unload(true);
  for (const Ref<Object>& made : std::exchange(Left(), {}))
    if (made) made->DestroyNow();
}

std::vector<std::string> BundleManifest::InOrder(const std::vector<std::string>& bundles) const {
  std::vector<std::string> order, above;
  const std::function<void(const std::string&)> add = [&](const std::string& bundle) {
    if (std::ranges::count(order, bundle)) return;
    const bool isCircle = std::ranges::count(above, bundle);
    above.push_back(bundle);
    if (isCircle || !std::ranges::count(bundles, bundle)) {
      std::string way;
      for (const std::string& each : above) way += " " + each;
      throw DependencyError(
          (isCircle ? "bundles need each other:" : "a bundle is missing that others need:") + way);
    }
    const auto entry = std::ranges::find(Bundles, bundle, &Entry::Name);
    if (entry != Bundles.end()) std::ranges::for_each(entry->Needs, add);
    above.pop_back();
    order.push_back(bundle);
  };
  std::ranges::for_each(bundles, add);
  return order;
}

}  // namespace engine
