#pragma once

#include <string>
#include <utility>
#include <vector>

#include "engine/core/Type.h"
namespace inn {

// What a worker's or recipe's skill is worth at one level.
class SkillData {
 public:
  virtual ~SkillData() = default;

  const std::string& SkillDescription() const { return _skillDescription; }
  float Duration() const { return _duration; }  // seconds
  float CoolDown() const { return _coolDown; }  // seconds
  double Amount() const { return _amount; }
  float Percentage() const { return _percentage; }  // 0.1 is 10 %

  void SetSkillDescription(const std::string& key) { _skillDescription = key; }
  void SetDuration(float seconds) { _duration = seconds; }
  void SetCoolDown(float seconds) { _coolDown = seconds; }
  void SetAmount(double amount) { _amount = amount; }
  void SetPercentage(float percentage) { _percentage = percentage; }

  // The skill's info lines: text key and value, for each value that it has.
  virtual std::vector<std::pair<std::string, std::string>> GetPropertiesAsText() const;

 private:
  ENGINE_DESCRIBED(SkillData);
  std::string _skillDescription;
  float _duration = 0;
  float _coolDown = 0;
  double _amount = 0;
  float _percentage = 0;
};

}  // namespace inn
