/*
 * Builds tagged log text, with the bold tags inside the colour tags so that they close in reverse
 * order.
 */
#include "framework/helpers/DebugUtils.h"

namespace framework::DebugUtils {

std::string Colorize(std::string_view text, std::string_view color, bool bold) {
  std::string result = "<color=" + std::string(color) + ">";
  if (bold) result += "<b>";
  result += text;
  if (bold) result += "</b>";
  return result + "</color>";
}

}  // namespace framework::DebugUtils
