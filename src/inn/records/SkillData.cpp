/*
 * Describes a skill's values and lists them as info lines in a fixed order.
 */
#include "inn/records/SkillData.h"

#include "engine/platform/TextForm.h"
#include "framework/texts/Localization.h"

namespace inn {

using engine::ToText;

ENGINE_TYPE(SkillData) {
  ENGINE_FIELDS(_skillDescription, _duration, _coolDown, _amount, _percentage);
}

std::vector<std::pair<std::string, std::string>> SkillData::GetPropertiesAsText() const {
  std::vector<std::pair<std::string, std::string>> lines;
  auto seconds = [](float value) {
    return ToText(value) + " " + framework::Localization::Get("AbbreviationSecond");
  };
  // Zero or less means that the skill lacks this value, so it gets no line.
  if (_duration > 0) lines.emplace_back("InfoTxtDuration", seconds(_duration));
  if (_coolDown > 0) lines.emplace_back("InfoTxtCoolDown", seconds(_coolDown));
  if (_amount > 0) lines.emplace_back("Amount", ToText(_amount));
  // Stored as a fraction: 0.25 is shown as 25%.
  if (_percentage > 0) lines.emplace_back("InfoTxtBonus", ToText(_percentage * 100) + "%");
  return lines;
}

}  // namespace inn
