/*
 * Swaps the authored tag symbols in a text for their replacements. The tags work one after another
 * on the same text, so a later tag also sees what an earlier one put in.
 */
#include "flowkit/CustomTag.h"

#include "engine/core/GameRun.h"
#include "engine/platform/Utf8.h"

namespace flowkit {

std::string CustomTag::ReplaceAll(std::string text) {
  for (CustomTag* tag : engine::FindAll<CustomTag>()) {
    // Without a start symbol the whole tag is skipped, its end symbol included.
    if (tag->tagStartSymbol.empty()) continue;
    text = engine::ReplaceAll(text, tag->tagStartSymbol, tag->replaceTagStartWith);
    // An end symbol without a replacement stays in the text, whereas an empty start replacement
    // removes the start symbol. With "[w]" and "[/w]" both replaced by "*", "[w]Hi[/w]" becomes
    // "*Hi*".
    if (tag->tagEndSymbol.empty() || tag->replaceTagEndWith.empty()) continue;
    text = engine::ReplaceAll(text, tag->tagEndSymbol, tag->replaceTagEndWith);
  }
  return text;
}

ENGINE_TYPE(CustomTag) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(tagStartSymbol, tagEndSymbol, replaceTagStartWith, replaceTagEndWith);
}

}  // namespace flowkit
