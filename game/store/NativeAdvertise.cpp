#include "game/store/NativeAdvertise.hpp"

#include <algorithm>

#include "engine/base/Clock.hpp"
#include "engine/interface/Rect.hpp"
#include "engine/scene/Describe.hpp"
#include "game/core/D.hpp"

namespace game::store {

COMPONENT(UINativeBanner)
COMPONENT(UINativeBannerInject)

NativeSdk::NativeSdk()
    : _bridge(_native, _native.Call<std::string>(_native.Call<std::string>("currentActivity", "proxy"),
                                                 "initNative")) {}

std::int64_t NativeSdk::GetTimestamp() { return engine::clock::Utc() / engine::clock::kTicksPerSecond; }

bool NativeSdk::IsInitialized() {
  if (_bridge.Invoke<bool>("isInitialized")) return true;
  Refresh();
  return false;
}

void NativeSdk::Refresh() {
  _bridge.Invoke("loadMore", {});
  _lastRequest = GetTimestamp();
}

NativeSdk::Entry NativeSdk::Get() {
  const auto isSpent = [](const Entry& entry) {
    return entry->Clicked || GetTimestamp() - entry->Timestamp > TimeToLive;
  };
  while (static_cast<int>(_advertise.size()) >= std::min(Cache, Available())) {
    if (GetTimestamp() - _lastRequest > TimeToLive) Refresh();
    const auto spent = std::ranges::find_if(_advertise, isSpent);
    if (spent == _advertise.end())
      return _advertise.empty() ? nullptr : _advertise[_last++ % _advertise.size()];
    _advertise.erase(spent);
  }
  return GetNew();
}

NativeSdk::Entry NativeSdk::GetNew() {
  const auto data = engine::FromText<NativeAdvertiseData>(_bridge.Invoke<std::string>("getCurrentJSON"));
  if (!data) {
    _bridge.Invoke("loadMore", {});
    return nullptr;
  }
  const Entry entry = _advertise.emplace_back(std::make_shared<NativeAdvertiseData>(*data));
  entry->Id = _bridge.Invoke<int>("getCurrentIndex") - 1;
  entry->Timestamp = GetTimestamp();
  ++_used;
  return entry;
}

void NativeAdvertise::Load() {
  if (!_data) return _onFailed();
  if (!_data->Texture) return;
  _onData(*_data);
  _onTexture(_data->Texture);
}

void NativeAdvertise::OnLoad(const std::string& bytes) {
  const engine::Bitmap picture = engine::Bitmap::Decode(bytes);
  if (!_data || picture.IsEmpty()) return;
  _data->Texture = engine::MakeSprite(_data->title, picture);
  _onTexture(_data->Texture);
}

void NativeAdvertise::Click() {
  core::D::Log("Click");
  if (!_data) return;
  _data->Clicked = true;
  _sdk.Click(_data->Id);
}

void NativeAdvertise::ItVisible() {
  if (!_data || _data->Visible) return;
  _data->Visible = true;
  _sdk.ItVisible(_data->Id);
}

void UINativeBanner::OnStarted() {
  _advertise.emplace(
      *_sdk, [this](const NativeAdvertiseData& data) { SetData(data); },
      [this](engine::SpriteRef picture) { SetTexture(std::move(picture)); }, [this] { Owner().Destroy(); });
  _advertise->Load();
}

void UINativeBanner::SetData(const NativeAdvertiseData& data) {
  _title->SetText(data.title);
  _description->SetText(data.description);
}

void UINativeBanner::SetTexture(engine::SpriteRef picture) {
  _image->SetSprite(std::move(picture));
  _image->SetEnabled(true);
  _advertise->ItVisible();
}

void UINativeBannerInject::Inject(engine::Container& scene, NativeSdk& sdk) {
  _scene = &scene;
  _sdk = &sdk;
}

void UINativeBannerInject::OnEnabled() {
  if (!_sdk->IsInitialized() || !_sdk->IsAvailable()) return;
  _bannerInstanced = engine::Instantiate(*_scene, *_banner.Get(), &Owner());
  _bannerInstanced->FindOrAdd<engine::Rect>().Cover();
}

void UINativeBannerInject::OnDisabled() {
  if (_bannerInstanced) _bannerInstanced->Destroy();
}

}  // namespace game::store
