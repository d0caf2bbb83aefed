#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/platform/DateTime.h"
#include "framework/helpers/SeededRandom.h"

namespace framework {

// What the preferences keep of a block.
struct RandomBlockData {
  int seed = 0;
  int lastStep = 0;  // draws since the seed was set
  std::string lastRegenerationDate;
};

// A named stream of chance whose seed and position survive restarts, so that a choice can be made
// again alike. It takes a new seed once a period has passed on the game clock.
class RandomBlock {
 public:
  // `regenerated` tells whether the seed is a new one. The first draw is the seed's first, whatever
  // `LastStep` says: go on from there with `SetSeedStep(LastStep())`.
  RandomBlock(std::string key, engine::TimeSpan period, bool& regenerated,
              bool checkEveryStep = false);
  // The period follows from the date of the last seed.
  RandomBlock(std::string key, const std::function<engine::TimeSpan(engine::DateTime)>& period,
              bool& regenerated, bool checkEveryStep = false);
  // Until the date.
  RandomBlock(std::string key, engine::DateTime dateForRegeneration, bool& regenerated,
              bool checkEveryStep = false);

  int Next();
  // 0..max - 1. A negative `max` throws.
  int Next(int max);
  double Value();
  // min..max - 1, or `min` when both are equal. A `max` below `min` throws.
  int Range(int min, int max);

  // The next draw is the one after that many draws of the seed.
  void SetSeedStep(int step);
  // Takes a new seed if one is due.
  void CheckForRegeneration();
  engine::TimeSpan LeftTimeForRegeneration() const;

  // While one exists, draws are quick: where they led to is written at its end.
  class Series {
   public:
    explicit Series(RandomBlock& block) : _block(block) { ++_block._series; }
    ~Series() {
      if (--_block._series == 0) _block.Write();
    }
    Series(const Series&) = delete;

   private:
    RandomBlock& _block;
  };

  const std::string& Key() const { return _key; }
  int Seed() const { return _data.seed; }
  // The generator follows at the next `SetSeedStep`.
  void SetSeed(int seed);
  int LastStep() const { return _data.lastStep; }
  engine::DateTime LastRegenerationDate() const;
  void SetLastRegenerationDate(engine::DateTime date);
  // Not kept: the period, and whether each draw first looks whether it is over.
  engine::TimeSpan TimeBetweenRegeneration() const { return _period; }
  void SetTimeBetweenRegeneration(engine::TimeSpan period) { _period = period; }
  bool CheckForRegenerationEveryStep() const { return _checkEveryStep; }
  void SetCheckForRegenerationEveryStep(bool check) { _checkEveryStep = check; }

 private:
  explicit RandomBlock(std::string key);
  void Initialize(engine::TimeSpan period, bool& regenerated, bool checkEveryStep);
  void Step();
  void Write() const;

  std::string _key;
  RandomBlockData _data;
  engine::TimeSpan _period;
  bool _checkEveryStep = false;
  int _series = 0;
  SeededRandom _generator;
};

// The blocks by their keys.
class TovraRandom {
 public:
  // None unless one was set.
  static RandomBlock* GetBlock(std::string_view key);
  // Replaces the one of the same key.
  static RandomBlock* SetBlock(std::unique_ptr<RandomBlock> block);
};

}  // namespace framework
