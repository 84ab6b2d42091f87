// The machine in a station: it turns time and ingredients into what its recipe makes.
#pragma once

#include <cstdint>
#include <functional>

#include "game/analytics/Analytics.hpp"
#include "game/stations/Stations.hpp"

namespace game::stations {

class IManufacture {
 public:
  using Cells = std::vector<items::CellRef>;

  virtual ~IManufacture() = default;

  const StationRecipe* Recipe = nullptr;      // the chosen recipe, or null
  Cells Input, Output;                        // cells of the station
  std::shared_ptr<save::LongEntry> Progress;  // seconds spent on the current run

  virtual std::int64_t RemainingSeconds() const = 0;  // of this run
  virtual float Percentage() const = 0;               // of this run, from 0 to 1
  virtual int Duration() const = 0;                   // seconds of a whole run
  /// Makes at most as much as the time, the ingredients and the room allow.
  virtual void Execute(int seconds) = 0;
  virtual void Reset() = 0;
  virtual bool RecipeIsActual() const = 0;  // whether there are a recipe and all its ingredients
  virtual int CalculateSteps() const = 0;   // runs for which ingredients and room suffice; -1: none
};

/// A machine that takes its ingredients out of the input.
class Manufacture : public IManufacture {
 public:
  using OnCraft = std::function<void(const std::string& item, int amount)>;

  /// `name` is the station's, for the analytics.
  Manufacture(std::string name, analytics::AnalyticsManager* analytics, OnCraft onCraft);

  std::int64_t RemainingSeconds() const override { return Duration() - Gathered(); }
  float Percentage() const override;
  int Duration() const override { return Recipe ? Recipe->Duration() : 0; }
  void Execute(int seconds) override;
  void Reset() override;
  bool RecipeIsActual() const override;
  int CalculateSteps() const override;

 protected:
  /// Runs for whose results there is room.
  int GetStepsByRoom() const;
  virtual void Produce(int runs);
  void SetOutput(int runs);

 private:
  std::int64_t Gathered() const { return Progress ? Progress->Value : 0; }
  /// The first input cell that holds this ingredient. Null when there is none, or too little in it.
  items::Cell* GetInput(const core::Ingredient& needed) const;

  const std::string _name;
  analytics::AnalyticsManager* const _analytics;
  const OnCraft _onCraft;
};

/// A machine that needs no ingredients. Each `Execute` makes only a few runs at most, so a long absence
/// yields little.
class Fabric : public Manufacture {
 public:
  Fabric(std::string name, analytics::AnalyticsManager* analytics)
      : Manufacture(std::move(name), analytics, nullptr) {}

  int Duration() const override { return Recipe ? Recipe->Duration() : 0; }
  bool RecipeIsActual() const override { return Recipe; }
  int CalculateSteps() const override;

 private:
  void Produce(int runs) override { SetOutput(runs); }
};

}  // namespace game::stations
