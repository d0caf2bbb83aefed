/*
 * Carries an item's bonuses as plain numbers that are 0 until authored or set, with no arithmetic
 * of its own.
 */
#pragma once

#include "engine/core/Type.h"
namespace inn {

// What owning an item adds to the inn.
class ReputationData {
 public:
  double ReputationIncrease() const { return _reputationIncrease; }
  double TipsIncrease() const { return _tipsIncrease; }    // a minute
  double StorageAmount() const { return _storageAmount; }  // of tips
  double ExtraIncome() const { return _extraIncome; }      // on each room payment
  float VisitsConversion() const { return _visitsConversion; }
  float FishingSkills() const { return _fishingSkills; }

  // The setters store what they get, without a range check, so negative values are kept as well.
  void SetReputationIncrease(double value) { _reputationIncrease = value; }
  void SetTipsIncrease(double value) { _tipsIncrease = value; }
  void SetStorageAmount(double value) { _storageAmount = value; }
  void SetExtraIncome(double value) { _extraIncome = value; }
  void SetVisitsConversion(float value) { _visitsConversion = value; }
  void SetFishingSkills(float value) { _fishingSkills = value; }

 private:
  // Lets the type description in PlainRecords.cpp reach the private fields; it lists them by name,
  // so a renamed field must be changed there too.
  ENGINE_DESCRIBED(ReputationData);
  double _reputationIncrease = 0;
  double _tipsIncrease = 0;
  double _storageAmount = 0;
  double _extraIncome = 0;
  float _visitsConversion = 0;
  float _fishingSkills = 0;
};

}  // namespace inn
