// Builds the player's dove: turns records into objects of the scene and keeps both in step.
#pragma once

#include <map>

#include "engine/container/Container.hpp"
#include "game/construction/DestroyChecks.hpp"
#include "game/construction/NewBuildView.hpp"
#include "game/construction/SkinTypeSelector.hpp"

namespace game::construction {

/// Fires when the object of a construction has been made: after it was built, and at each load. A new
/// construction joins the records only afterwards.
struct BuildNow : engine::Signal<engine::Object&, const NewBuildValue&> {};

struct IConstructionSource {
  virtual ~IConstructionSource() = default;
  /// The template of a construction at this level. The player's own dove is always built of the first level.
  virtual engine::Object* GetConstructionPrefab(const std::string& uid, int level = 0) = 0;
};

struct ConstructionSourceForDove : IConstructionSource {
  engine::Object* GetConstructionPrefab(const std::string& uid, int level) override;
};

/// A snapshot of the constructions, so that a loop over them may build and destroy.
class NewBuildings {
 public:
  NewBuildings() = default;
  explicit NewBuildings(std::vector<NewBuildFullValue> all)
      : _all(std::make_shared<const std::vector<NewBuildFullValue>>(std::move(all))) {}

  auto begin() const { return _all->begin(); }
  auto end() const { return _all->end(); }
  size_t size() const { return _all->size(); }
  bool empty() const { return _all->empty(); }

 private:
  std::shared_ptr<const std::vector<NewBuildFullValue>> _all =
      std::make_shared<const std::vector<NewBuildFullValue>>();
};

class INewBuild {
 public:
  virtual ~INewBuild() = default;
  virtual void SetConstructionSource(IConstructionSource& source) = 0;
  virtual void Show(bool isShow) = 0;
  virtual void Build(const NewBuildValue& value) = 0;
  virtual bool IsCanDestroy(int instanceId) = 0;
  virtual bool IsCanReplace(int instanceId) = 0;
  /// Whether a piece of the kind `newer` could hold all that rests or hangs on this piece.
  virtual bool IsCanRenew(int instanceId, const std::string& newer) = 0;
  /// Destroys a construction without checking whether others stand on it.
  virtual void Destroy(int instanceId) = 0;
  virtual void Rotate(int instanceId) = 0;
  /// Paints all constructions of this kind. False when there is none.
  virtual bool Paint(const std::string& uid, const std::string& skin) = 0;
  // `Hit` and `Chop` count a blow. False when the construction can't be destroyed now.
  virtual bool Hit(int instanceId) = 0;   // a raider's blow, which counts for good
  virtual bool Chop(int instanceId) = 0;  // the player's blow, which counts for a minute
  virtual int GetHits(int instanceId) = 0;
  virtual NewBuildings GetAllBuildings() = 0;
  /// False when nothing stored under that name can be shown.
  virtual bool Load(const std::string& key) = 0;
  /// Deletes the stored dove that was loaded last.
  virtual void Erase() = 0;
};

class NewBuild : public INewBuild {
 public:
  NewBuild();

  void SetConstructionSource(IConstructionSource& source) override { _constructionSource = &source; }
  void Show(bool isShow) override { _view->Owner().SetActive(isShow); }
  void Build(const NewBuildValue& value) override;
  bool IsCanDestroy(int instanceId) override;
  bool IsCanReplace(int instanceId) override;
  bool IsCanRenew(int instanceId, const std::string& newer) override;
  void Destroy(int instanceId) override;
  void Rotate(int instanceId) override;
  bool Paint(const std::string& uid, const std::string& skin) override;
  bool Hit(int instanceId) override;
  bool Chop(int instanceId) override;
  int GetHits(int instanceId) override;
  NewBuildings GetAllBuildings() override;
  bool Load(const std::string& key) override;
  void Erase() override { _data.Erase(); }

 private:
  /// False when the construction has no template, or when a listener has destroyed it at once.
  bool CreateConstruction(const NewBuildRecord& value);
  /// Leaves out pieces that this game doesn't know or that hang in the air. What was left out before comes
  /// back when there is room for it.
  void LeaveOut();
  bool IsCan(int instanceId, const std::vector<std::string>& forbidden);
  /// Clears `_cache` and `_supports` when the dove has changed.
  void Refresh();

  engine::Ref<NewBuildConstructionsView> _view;
  NewBuildData& _data = engine::Bound();
  BuildNow& _buildNow = engine::Bound();
  const NewBuildSettings& _settings = engine::Bound();
  const NewConstructions& _constructions = engine::Bound();
  SkinTypeSelector& _skinsSelector = engine::Bound();
  engine::Container& _container = engine::Bound();
  IConstructionSource* _constructionSource = nullptr;
  std::map<NewConstructionTypes, std::unique_ptr<ICheckForDestroy>> _checkers;
  NewBuildings _cache;
  std::optional<SupportGraph> _supports;
};

}  // namespace game::construction
