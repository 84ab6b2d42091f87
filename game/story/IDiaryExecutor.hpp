// Executors are what the story switches on and off: sounds, marks, people, doors and talks. Each chapter
// binds its own, and `DiaryExecutor` is the switchboard.
#pragma once

#include "engine/base/EnumNames.hpp"
#include "engine/container/Signal.hpp"

namespace game::story {

/// Saves store the numbers, so new executors go to the end.
enum class TypeDiaryExecutors {
  PiPiRadar,
  MarkerRadar,
  KnockKnockDoor,
  SelectDoor,
  CreateDrop,
  ShowMoveKeyCard,
  MarkerBunkerRadar,
  CreateBoat,
  MarkerRadar2,
  SelectPlane,
  MarkerPlane,
  ContainerExplosion,
  BotGenerator,
  HijackedPlane,
  ShowPlaneVideo,
  StartVideoArea,
  CreateBotsForPlane,
  PlaneIslandNewspaper,
  SetMarkerDropWithCan,
  TraderDialog,
  MarkerRadar3,
  MarkerRadar4,
  DoorLightHouseClose,
  DoorLightHouseOpen,
  TraderInLighthouse,
  TraderDialog2,
  TraderCollect,
  CreateTraderChest,
  TraderDialog3,
  TraderBunker,
  TraderOpenBunker,
  TraderBunkerRepaired,
  TraderBusy,
  ResearchLake,
  CreateIslandShark,
  MarkerRadar5,
  ComputerInBarn,
  PowerBoxRepair,
  ComputerInBarn2,
  FindHomeEnd,
  TurnOnNewTraderBunker,
  OpenNewTraderBunker,
  Trader,
  TraderInBunker,
  TraderTalkStart,
  TraderTalkStop,
  MarkerRadar6,
  HangarTrashLongUnlock,
  HangarTrashRemove,
  QueenTalk,
  QueenDialog,
  HangarNote,
  ComputerInBarn3,
  OpenLakeBunker,
  ComputerInBarn4,
  LakeComputer,
  LakeCompDialog,
  TraderSchema1,
  TraderSchemaDialog1,
  TraderChest,
  SchemaAdd,
  LakeComputer2,
  LakeComputer3,
  LakeBunkerAddDrop,
  LakeComputerRepair,
  TraderCargo5Dialog,
  DeadRaiderNote,
  RepairBridge,
  FarExplosion,
  BridgeReady,
  Cargo5Box,
  AgainTrader,
  RadioTowerGate,
  RadioGenerator,
  RTGateRepaired,
  ChangeMarkerBunker1Door,
  WaterExit,
  BunkerNote,
  CreateHangarNote,
  MarkerRadar7,
  LightHouseBunker,
  LastWord
};
NAMES(TypeDiaryExecutors, PiPiRadar, MarkerRadar, KnockKnockDoor, SelectDoor, CreateDrop, ShowMoveKeyCard,
      MarkerBunkerRadar, CreateBoat, MarkerRadar2, SelectPlane, MarkerPlane, ContainerExplosion, BotGenerator,
      HijackedPlane, ShowPlaneVideo, StartVideoArea, CreateBotsForPlane, PlaneIslandNewspaper,
      SetMarkerDropWithCan, TraderDialog, MarkerRadar3, MarkerRadar4, DoorLightHouseClose, DoorLightHouseOpen,
      TraderInLighthouse, TraderDialog2, TraderCollect, CreateTraderChest, TraderDialog3, TraderBunker,
      TraderOpenBunker, TraderBunkerRepaired, TraderBusy, ResearchLake, CreateIslandShark, MarkerRadar5,
      ComputerInBarn, PowerBoxRepair, ComputerInBarn2, FindHomeEnd, TurnOnNewTraderBunker,
      OpenNewTraderBunker, Trader, TraderInBunker, TraderTalkStart, TraderTalkStop, MarkerRadar6,
      HangarTrashLongUnlock, HangarTrashRemove, QueenTalk, QueenDialog, HangarNote, ComputerInBarn3,
      OpenLakeBunker, ComputerInBarn4, LakeComputer, LakeCompDialog, TraderSchema1, TraderSchemaDialog1,
      TraderChest, SchemaAdd, LakeComputer2, LakeComputer3, LakeBunkerAddDrop, LakeComputerRepair,
      TraderCargo5Dialog, DeadRaiderNote, RepairBridge, FarExplosion, BridgeReady, Cargo5Box, AgainTrader,
      RadioTowerGate, RadioGenerator, RTGateRepaired, ChangeMarkerBunker1Door, WaterExit, BunkerNote,
      CreateHangarNote, MarkerRadar7, LightHouseBunker, LastWord)

struct IDiaryExecutor {
  virtual ~IDiaryExecutor() = default;
  virtual TypeDiaryExecutors Type() const = 0;
  /// Switches the executor on or off. Also called when nothing changes by that.
  virtual void EnableAction(bool isEnable) = 0;
};

/// An executor that tells whether it is on. `CheckerForExitIsland` keeps the player ashore while some of
/// these are on.
struct IDiaryExecutorWithCheckEnable {
  virtual ~IDiaryExecutorWithCheckEnable() = default;
  virtual bool IsEnable() const = 0;
};

/// Switches an executor on or off, from anywhere.
struct DiaryExecutorSignal : engine::Signal<TypeDiaryExecutors, bool> {};

}  // namespace game::story
