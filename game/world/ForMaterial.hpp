// Materials that change with the time of day: each entry names one of their properties.
#pragma once

#include "engine/base/Log.hpp"
#include "engine/base/Text.hpp"
#include "engine/base/Type.hpp"
#include "engine/graphics/Material.hpp"

namespace game::world {

struct ForMaterial {
  engine::MaterialRef Material;
  std::string ColorUid;  // the property
  FIELDS(ForMaterial, Material, ColorUid)

 protected:
  /// Runs `set` if there are a material and a curve or gradient for it. Else the log tells what is missing.
  template <class T, class Set>
  void SetThing(const T&, const char* name, bool isThere, Set set) const {
    if (Material && isThere) return set();
    engine::LogError(engine::Format("[{0}] can't find {1} in {2} {3}s!", engine::kType<T>.Name(),
                                    Material ? name : "Material", ColorUid, name));
  }
};

struct CurveForMaterial : ForMaterial {
  engine::Curve Curve;
  FIELDS_AFTER(ForMaterial, CurveForMaterial, Curve)

  void Set(float state) const {
    SetThing(*this, "Curve", !Curve.Keys.empty(), [&] { Material->Numbers[ColorUid] = Curve.At(state); });
  }
};

struct GradientForMaterial : ForMaterial {
  engine::Gradient Gradient;
  FIELDS_AFTER(ForMaterial, GradientForMaterial, Gradient)

  void Set(float state) const {
    SetThing(*this, "Gradient", !Gradient.Keys.empty(),
             [&] { Material->Colors[ColorUid] = Gradient.At(state); });
  }
};

}  // namespace game::world
