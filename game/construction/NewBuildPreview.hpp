// The see-through construction that shows where the next one will stand.
#pragma once

#include "engine/container/Bound.hpp"
#include "game/construction/ILookAt.hpp"
#include "game/construction/NewBuild.hpp"
#include "game/construction/NewBuildPreviewHelper.hpp"
#include "game/construction/NewBuildPreviewView.hpp"
#include "game/construction/PreviewRayCaster.hpp"
#include "game/construction/ReplaceSignals.hpp"

namespace game::construction {

class INewBuildPreview {
 public:
  virtual ~INewBuildPreview() = default;
  virtual void SetConstructionSource(IConstructionSource& source) = 0;
  /// It may be shown where nothing can ever be built.
  virtual void Show(const std::string& uid, bool alwaysWrong) = 0;
  virtual void SetSkin(const std::string& skin) = 0;
  virtual void SetVisible(bool isVisible) = 0;
  virtual void Hide() = 0;
  virtual void Rotate() = 0;             // to the next angle that its type allows
  virtual void TurnTo(float angle) = 0;  // as it stood before
  virtual bool IsPreviewRight() = 0;
  /// A key of the texts "Build.WhyNot"; "" while it is hidden, right, or wrong everywhere.
  virtual std::string WhyNot() = 0;
  /// A new record for the place where it stands.
  virtual NewBuildValue GetPreview() = 0;
  virtual void Tick() = 0;
};

class NewBuildPreviewManager : public INewBuildPreview {
 public:
  NewBuildPreviewManager();

  void SetConstructionSource(IConstructionSource& source) override { _constructionSource = &source; }
  void Show(const std::string& uid, bool alwaysWrong) override;
  void SetSkin(const std::string& skin) override;
  void SetVisible(bool isVisible) override { _view->SetVisible(isVisible); }
  void Hide() override;
  void Rotate() override;
  void TurnTo(float angle) override;
  bool IsPreviewRight() override { return _isRight; }
  std::string WhyNot() override;
  NewBuildValue GetPreview() override;
  void Tick() override;

 private:
  bool Create(const std::string& uid);
  std::vector<float> GetAngles();
  void TakeAngle();  // the present one of its type's
  void FindPlace(const glm::vec3& aim);
  bool Fits(const glm::vec3& place);
  bool IsTurning() const;
  std::optional<glm::vec3> Aim();
  bool IsMeantForNextStorey(const engine::Object& eyes) const;
  glm::vec3 AimAtOwnStorey(const engine::Object& eyes) const;
  glm::vec3 AimAtFreeFloor(const glm::vec3& eyes, const glm::vec3& floor);
  glm::vec3 AimAtWall(const engine::Object& eyes) const;
  glm::vec3 AimAtEdge(const engine::Object& eyes) const;
  std::optional<engine::physics::Hit> Meet(const std::string& layer, const glm::vec3& from,
                                           const glm::vec3& way) const;
  glm::vec3 BeforeWall(const glm::vec3& feet, const glm::vec3& aim) const;
  std::optional<glm::vec3> FindCellNear(const glm::vec3& aim);
  void TurnWithPlace();
  void TurnFrontToPlayer();
  void TurnWallToPlayer();
  void OnReset();

  engine::Ref<NewBuildPreviewView> _view;
  const NewConstructions& _constructions = engine::Bound();
  NewBuildPreviewHelper& _helper = engine::Bound();
  PreviewRayCaster& _caster = engine::Bound();
  const NewBuildSettings& _settings = engine::Bound();
  const NewBuildData& _data = engine::Bound();
  ILookAt& _lookAt = engine::Bound();
  IConstructionSource* _constructionSource = nullptr;

  const NewConstructionsValue* _construction = nullptr;
  engine::Ref<PreviewTrigger> _trigger;
  std::string _oldUid, _currentSkin, _whyNot;
  glm::vec3 _hit{0};
  float _angle = 0;
  double _turnEnd = 0;     // in real time
  size_t _indexAngle = 0;  // carries over from one construction to the next
  bool _isShow = false, _isRight = false, _isAlwaysWrong = false;
};

}  // namespace game::construction
