// Decides which constructions carry others and can't be removed before them. The check by `SupportGraph` is
// for all types. Some types have a further check of their own.
#pragma once

#include <unordered_map>

#include "engine/physics/Collider.hpp"
#include "game/construction/NewBuildSettings.hpp"

namespace game::construction {

/// What holds what: the dove's floors on the water hold all that touches them, and so on from piece to piece.
class SupportGraph {
 public:
  SupportGraph(const NewBuildRecords& pieces, const NewConstructions& constructions,
               const NewBuildSettings& settings);
  /// Whether nothing holds the piece, so that it hangs in the air.
  bool IsHanging(const NewBuildValue& piece) const;
  /// Whether something else would hang in the air without the piece.
  bool IsNeeded(const NewBuildValue& piece) const;
  /// Whether the piece would hang in the air without `other`.
  bool IsHeldBy(const NewBuildValue& piece, const NewBuildValue& other) const;

 private:
  struct Piece {
    engine::Box Room;
    bool Floats = false, IsNeeded = false;
    int Turn = 0;  // the piece's number in the search from the water; 0: not reached
    int Earliest = 0;
    const Piece* Before = nullptr;  // the piece from which this one was reached
  };
  void Reach(Piece& piece);

  std::unordered_map<const NewBuildValue*, size_t> _places;
  std::vector<Piece> _pieces;
  int _turns = 0;
};

struct ICheckForDestroy {
  virtual ~ICheckForDestroy() = default;
  virtual bool IsCan(const NewBuildValue& value, const NewConstructionsValue& construction,
                     const engine::Object* building, const SupportGraph& supports) const = 0;
};

/// A piece in the water can't be removed while something stands on it.
class CheckInWaterForDestroy : public ICheckForDestroy {
 public:
  CheckInWaterForDestroy(const NewBuildData& data, const NewBuildSettings& settings)
      : _data(data), _settings(settings) {}
  bool IsCan(const NewBuildValue& value, const NewConstructionsValue& construction,
             const engine::Object* building, const SupportGraph& supports) const override;

 protected:
  const NewBuildData& _data;
  const NewBuildSettings& _settings;
};

/// A floor can't be removed while something stands on it. If it has walls, one of them must have another
/// floor or hold this floor up.
class CheckFloorForDestroy : public CheckInWaterForDestroy {
 public:
  using CheckInWaterForDestroy::CheckInWaterForDestroy;
  bool IsCan(const NewBuildValue& value, const NewConstructionsValue& construction,
             const engine::Object* building, const SupportGraph& supports) const override;
};

/// A wall can't be removed while it has a decoration or carries a floor, a pillar while it is the only
/// support of a floor. A floor on which the wall or pillar itself hangs doesn't count.
class CheckWallForDestroy : public ICheckForDestroy {
 public:
  CheckWallForDestroy(const NewBuildData& data, const NewBuildSettings& settings)
      : _data(data), _settings(settings) {}
  bool IsCan(const NewBuildValue& value, const NewConstructionsValue& construction,
             const engine::Object* building, const SupportGraph& supports) const override;

  bool CheckDecor(const engine::Object* building) const;

 private:
  bool CheckHead(const NewBuildValue& value, const engine::Object* building,
                 const NewConstructionsValue& construction, const SupportGraph& supports) const;
  bool IsOnlySupport(const engine::Object& floor) const;

  const NewBuildData& _data;
  const NewBuildSettings& _settings;
};

}  // namespace game::construction
