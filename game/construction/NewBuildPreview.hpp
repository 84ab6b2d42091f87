// The placement ghost: the see-through construction that shows where the next construction will stand.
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
  /// With `alwaysWrong` the construction can't be built anywhere and is only shown.
  virtual void Show(const std::string& uid, bool alwaysWrong) = 0;
  virtual void SetSkin(const std::string& skin) = 0;
  virtual void SetVisible(bool isVisible) = 0;
  virtual void Hide() = 0;
  virtual void Rotate() = 0;             // to the next angle that its type allows
  virtual void TurnTo(float angle) = 0;  // to this angle, if its type allows that
  virtual bool IsPreviewRight() = 0;
  /// A key of the texts "Build.WhyNot". "" while the preview is hidden or fits, or when it was shown as
  /// `alwaysWrong`.
  virtual std::string WhyNot() = 0;
  /// A new record for a construction where the preview stands now.
  virtual NewBuildValue GetPreview() = 0;
  /// Where the construction would stand as the player looks now, whether it fits there or not.
  virtual glm::vec3 GetTargetPosition() = 0;
  /// Whether the construction could be built at this point if the player looked there from where he is.
  virtual bool CanPlaceAt(const glm::vec3& point) = 0;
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
  bool IsPreviewRight() override { return _spot.IsRight && !_isAlwaysWrong; }
  std::string WhyNot() override;
  NewBuildValue GetPreview() override;
  glm::vec3 GetTargetPosition() override;
  bool CanPlaceAt(const glm::vec3& point) override;
  void Tick() override;

 private:
  struct Spot {
    glm::vec3 Position{0};
    float Angle = 0;
    bool IsRight = false;
    std::string WhyNot{};
  };

  bool Create(const std::string& uid);
  std::vector<float> GetAngles();
  size_t IndexIn(const std::vector<float>& angles) const;
  float AngleAt(const glm::vec3& place, const View& view);
  void TakeAngle();  // turns the preview to the angle that the player has chosen
  Spot FindSpot(const View& view);
  std::optional<Spot> FindCellNear(const glm::vec3& aim, const View& view);
  Spot SpotAt(const glm::vec3& place, const View& view);
  bool IsSeen(const glm::vec3& place, const View& view);
  bool IsFloor() const;

  glm::vec3 Aim(const View& view);
  glm::vec3 AimAtOwnStorey(const View& view) const;
  std::optional<glm::vec3> AimAtNextStorey(const View& view);
  glm::vec3 AimAtCell(const View& view);
  glm::vec3 AimAtFreeFloor(const View& view);
  glm::vec3 AimAtWall(const View& view) const;
  glm::vec3 AimAtEdge(const View& view) const;
  std::optional<engine::physics::Hit> Meet(const std::string& layer, const glm::vec3& from,
                                           const glm::vec3& way) const;
  glm::vec3 BeforeWall(const glm::vec3& feet, const glm::vec3& aim, const glm::vec3& size) const;

  engine::Ref<NewBuildPreviewView> _view;
  const NewConstructions& _constructions = engine::Bound();
  NewBuildPreviewHelper& _helper = engine::Bound();
  PreviewRayCaster& _caster = engine::Bound();
  const NewBuildSettings& _settings = engine::Bound();
  const NewBuildData& _data = engine::Bound();
  ILookAt& _lookAt = engine::Bound();
  IConstructionSource* _constructionSource = nullptr;

  const NewConstructionsValue* _construction = nullptr;
  std::string _oldUid, _currentSkin;
  Spot _spot;              // where the preview stands
  size_t _indexAngle = 0;  // carries over from one construction to the next
  bool _isShow = false, _isAlwaysWrong = false;
};

}  // namespace game::construction
