// Advertisements that the platform's own code provides and the game draws in its windows. The desktop has no
// such code, and no window has a place for them at present.
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/graphics/Bitmap.hpp"
#include "engine/interface/Controls.hpp"
#include "engine/scene/Template.hpp"
#include "game/core/NativeBridge.hpp"

namespace game::store {

struct NativeAdvertiseData {
  std::string title, description;
  std::string image, icon;  // addresses
  int Id = 0;               // in the platform's own list
  std::int64_t Timestamp = 0;
  bool Clicked = false, Visible = false;  // what was reported to the platform
  engine::SpriteRef Texture;
  FIELDS(NativeAdvertiseData, title, description, image, icon)
};

/// Keeps a few advertisements and hands them out in turn.
class NativeSdk {
 public:
  using Entry = std::shared_ptr<NativeAdvertiseData>;

  static constexpr int Cache = 5;
  static constexpr std::int64_t TimeToLive = 150;  // seconds

  NativeSdk();

  /// Asks the platform for advertisements when it isn't ready yet.
  bool IsInitialized();
  bool IsAvailable() { return Available() + static_cast<int>(_advertise.size()) - _used > 0; }
  int Available() { return _bridge.Invoke<int>("getTotalCount"); }
  // Null without an advertisement.
  Entry Get();
  Entry GetNew();
  void Refresh();
  void Click(int index) { _bridge.Invoke("sendClick", {std::int64_t{index}}); }
  void ItVisible(int index) { _bridge.Invoke("sendImpression", {std::int64_t{index}}); }

  static std::int64_t GetTimestamp();  // seconds

 private:
  engine::Native& _native = engine::Bound();
  core::AndroidBridge _bridge;
  std::vector<Entry> _advertise;
  size_t _last = 0;
  int _used = 0;
  std::int64_t _lastRequest = GetTimestamp();
};

/// The advertisement in one banner. Without `data` there is none, and `Load` calls `onFailed`.
class NativeAdvertise {
 public:
  using OnData = std::function<void(const NativeAdvertiseData&)>;
  using OnTexture = std::function<void(engine::SpriteRef)>;

  NativeAdvertise(NativeSdk& sdk, OnData onData, OnTexture onTexture, std::function<void()> onFailed,
                  NativeSdk::Entry data = nullptr)
      : _sdk(sdk),
        _onData(std::move(onData)),
        _onTexture(std::move(onTexture)),
        _onFailed(std::move(onFailed)),
        _data(std::move(data)) {}

  void Load();
  void OnLoad(const std::string& bytes);  // of the image file
  void Click();
  void ItVisible();  // reported to the platform once

 private:
  NativeSdk& _sdk;
  OnData _onData;
  OnTexture _onTexture;
  std::function<void()> _onFailed;
  NativeSdk::Entry _data;
};

/// Shows an advertisement. At present it always finds none, and removes itself.
class UINativeBanner : public engine::Component {
 public:
  void Inject(NativeSdk& sdk) { _sdk = &sdk; }

 private:
  void OnStarted() override;
  void OnClick(engine::PointerEvent&) override { _advertise->Click(); }
  void SetData(const NativeAdvertiseData& data);
  void SetTexture(engine::SpriteRef picture);

  NativeSdk* _sdk = nullptr;
  std::optional<NativeAdvertise> _advertise;
  engine::Ref<engine::Image> _image;
  engine::Ref<engine::Label> _title, _description;
  FIELDS(UINativeBanner, _image, _title, _description)
};

/// A place in a window where a banner appears when the platform has advertisements.
class UINativeBannerInject : public engine::Component {
 public:
  void Inject(engine::Container& scene, NativeSdk& sdk);

 private:
  void OnEnabled() override;
  void OnDisabled() override;

  engine::Container* _scene = nullptr;
  NativeSdk* _sdk = nullptr;
  engine::TemplateRef _banner{"Widgets/NativeBanner"};
  engine::Ref<engine::Object> _bannerInstanced;
  FIELDS(UINativeBannerInject, _banner)
};

}  // namespace game::store
