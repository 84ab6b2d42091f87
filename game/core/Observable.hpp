// Values that one service owns and many read: where the player is, what the clock of the world says. Owner
// and readers find each other by type and name, whoever comes first.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <typeindex>

#include "engine/base/Log.hpp"
#include "engine/base/Ref.hpp"
#include "engine/container/Bound.hpp"
#include "game/core/LevelManager.hpp"

namespace game::core {

/// What readers see of a shared value.
template <class T>
class IObserverLite {
 public:
  virtual ~IObserverLite() = default;
  virtual const std::string& Uid() const = 0;
  virtual const T& Value() const = 0;

  /// Fires when a value is written, also an equal one.
  engine::Signal<T> Update;
};

template <class T>
class Observable : public IObserverLite<T> {
 public:
  Observable(std::string uid, bool disposeInNewScene)
      : _uid(std::move(uid)), _disposeInNewScene(disposeInNewScene) {}
  ~Observable() override {
    if (_unloadLevel) _unloadLevel->Leave(this, &Observable::Dispose);
  }

  const std::string& Uid() const override { return _uid; }
  const T& Value() const override { return _value; }
  bool DisposeInNewScene() const { return _disposeInNewScene; }

  /// A listener that uses an object that is gone is logged, and the listeners after it aren't called. Any
  /// other error reaches the writer.
  void SetValue(T value) {
    _value = std::move(value);
    if (_disposed) return;
    try {
      this->Update.Fire(_value);
    } catch (const engine::AbsentError& error) {
      engine::LogError("Null in update");
      engine::LogError(error.what());
    }
  }

  /// Ties the value to its scene; called by the registry only.
  void Listen(UnloadLevel& unloadLevel, std::function<void(const std::string&)> remove) {
    _unloadLevel = &unloadLevel;
    _remove = std::move(remove);
    unloadLevel.Listen(this, &Observable::Dispose);
  }

 private:
  void Dispose() {
    _disposed = true;
    std::exchange(_unloadLevel, nullptr)->Leave(this, &Observable::Dispose);
    _remove(_uid);
  }

  std::string _uid;
  T _value{};
  bool _disposeInNewScene;
  bool _disposed = false;
  UnloadLevel* _unloadLevel = nullptr;
  std::function<void(const std::string&)> _remove;
};

template <class T>
using ObservableRef = std::shared_ptr<Observable<T>>;

/// The registry of shared values. It lives for the whole run; most values end with their scene.
class ObserverManager {
 public:
  /// If the type and uid are registered already, replaces `observable` by the registered value.
  template <class T>
  void RegisterObservable(ObservableRef<T>& observable) {
    auto& known = _typesObservable[typeid(T)];
    const auto [place, isNew] = known.try_emplace(observable->Uid(), observable);
    if (!isNew) {
      observable = std::static_pointer_cast<Observable<T>>(place->second);
      return;
    }
    if (observable->DisposeInNewScene())
      observable->Listen(_unloadLevel, [this](const std::string& uid) { Remove<T>(uid); });
  }

  /// The value of this type and uid, made on the spot when nobody has registered it yet.
  template <class T>
  std::shared_ptr<IObserverLite<T>> GetObserver(const std::string& uid) {
    auto observable = std::make_shared<Observable<T>>(uid, true);
    RegisterObservable(observable);
    return observable;
  }

  template <class T>
  void Remove(const std::string& uid) {
    _typesObservable[typeid(T)].erase(uid);
  }

 private:
  UnloadLevel& _unloadLevel = engine::Bound();
  std::map<std::type_index, std::map<std::string, std::shared_ptr<void>>> _typesObservable;
};

/// The name and type of a value, which owner and readers share: `core::kWorldTime.Read()`.
template <class T>
struct SharedValue {
  const char* Uid;

  std::shared_ptr<IObserverLite<T>> Read(ObserverManager& all = engine::Bound<ObserverManager>()) const {
    return all.GetObserver<T>(Uid);
  }
  /// The value ends with its scene.
  ObservableRef<T> Own(ObserverManager& all = engine::Bound<ObserverManager>()) const {
    auto value = std::make_shared<Observable<T>>(Uid, true);
    all.RegisterObservable(value);
    return value;
  }
};

}  // namespace game::core
