// The see-through construction that shows where the next one will stand.
#pragma once

#include "engine/base/Log.hpp"
#include "game/construction/NewBuild.hpp"

namespace game::construction {

class INewBuildPreview {
 public:
  virtual ~INewBuildPreview() = default;
  virtual void SetConstructionSource(IConstructionSource& source) = 0;
  virtual void Show(const std::string& uid, bool alwaysWrong) = 0;
  virtual void SetSkin(const std::string& skin) = 0;
  virtual void Hide() = 0;
  virtual void Rotate() = 0;  // to the next angle that its type allows
  virtual bool IsPreviewRight() = 0;
  /// A new record for the place where it stands.
  virtual NewBuildValue GetPreview() = 0;
};

class NewBuildPreviewManager : public INewBuildPreview {
 public:
  void SetConstructionSource(IConstructionSource&) override {}
  void Show(const std::string&, bool) override { engine::NotBuilt("the preview of constructions"); }
  void SetSkin(const std::string&) override {}
  void Hide() override {}
  void Rotate() override {}
  bool IsPreviewRight() override { return false; }
  NewBuildValue GetPreview() override { return {}; }
};

}  // namespace game::construction
