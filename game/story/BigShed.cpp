// The queen's barricade goes, and she writes a letter for it.
#include "game/story/Chapters.hpp"
#include "game/story/Executors.hpp"

namespace game::story {
namespace {

/// The queen writes while she is thanked.
class HangarExeCreateNote : public BaseExecutorWaitStatistics {
 public:
  TypeDiaryExecutors Type() const override { return Kind::CreateHangarNote; }

 private:
  void OnStatistics(const std::string& key) override {
    if (key == "Dialog79.done") _statisticsAdd.Fire("Create.HangarNote", 1);
  }

  core::StatisticsAdd& _statisticsAdd = engine::Bound();
};

}  // namespace

void InstallBigShed(engine::Container& scene) {
  BindRadarMarker(scene, Kind::MarkerRadar6);
  BindExecutor(scene, {.Type = Kind::HangarTrashLongUnlock, .Dot = "HangarTrash"});
  BindExecutor(scene, {.Type = Kind::HangarTrashRemove});
  BindExecutor(scene, {.Type = Kind::QueenTalk, .Dot = "QueenTalk"});
  BindExecutor(scene, {.Type = Kind::QueenDialog, .Talk = "Interaction.QueenBlack"});
  scene.BindOnly<HangarExeCreateNote, IDiaryExecutor>();
  BindExecutor(scene, {.Type = Kind::HangarNote});
}

}  // namespace game::story
