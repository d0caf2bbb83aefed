/*
 * Fills labels with the text of a key in the chosen language and gives them that language's font
 * look. A text component passes itself to Localization when enabled; OnLocalize, which a new key
 * or parameter also triggers, formats the key's text with the parameters gathered so far, lets the
 * subclass write it through SetText and mirrors the alignment last. LocalizationString takes
 * another path: it picks once, on creation, among its own entries by the device's language and
 * asks Localization for nothing.
 */
#include "framework/texts/LocalizedText.h"

#include <algorithm>

#include "engine/app/Platform.h"
#include "engine/core/AssetStore.h"
#include "engine/core/SceneObject.h"
#include "engine/platform/Log.h"
#include "engine/platform/Utf8.h"
#include "engine/text/Font.h"
#include "engine/text/FontLibrary.h"
#include "framework/start/BasicSetupData.h"
#include "framework/texts/FontMaterialPack.h"

namespace framework {

using engine::Label;
namespace Log = engine::Log;
using engine::TextAlign;

ENGINE_TYPE(LocalizedTextComponent) {
  type.Base<engine::Component>();
  // The parameters are not among the fields, since code adds them at run time.
  type.Field("text", &LocalizedTextComponent::_text);
  type.Field("key", &LocalizedTextComponent::_key);
  type.Field("maintainTextAlignment", &LocalizedTextComponent::_maintainTextAlignment);
  ENGINE_METHODS(SetKey);
}

ENGINE_TYPE(LocalizedGlyphtextUGUI) {
  type.Base<LocalizedTextComponent>();
  ENGINE_FIELDS(materialId, textApply, fontApply, customTextEffects);
}

ENGINE_TYPE(LocalizeTovraGlyphtextUGUI) {
  type.Base<LocalizedTextComponent>();
  ENGINE_FIELDS(materialId);
}

ENGINE_TYPE(LocalizeTovraTextFont) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(materialId);
  ENGINE_METHODS(SetFont);
}

ENGINE_TYPE(LocalizationData) {
  ENGINE_FIELDS(lang, textValue);
}

ENGINE_TYPE(ReplaceString) {
  ENGINE_FIELDS(before, after);
}

ENGINE_TYPE(LocalizationString) {
  type.Base<engine::Component>();
  type.Field("mydata", &LocalizationString::_mydata);
  type.Field("replaceStrings", &LocalizationString::_replaceStrings);
  type.Field("myText", &LocalizationString::_myText);
}

namespace {

// Without a Localization, a current pack or a material for the index, the label keeps the look it
// has.
void ApplyMaterial(Label& label, int index) {
  Localization* localization = Localization::Instance();
  FontMaterialPack* pack = localization ? localization->CurrentFontMaterial() : nullptr;
  if (const FontMaterial* material = pack ? pack->GetMaterial(index) : nullptr) {
    material->ApplyTo(label);
  }
}

}  // namespace

Label* LocalizedTextComponent::Text() {
  if (!_text) _text = Get<Label>();
  return _text;
}

void LocalizedTextComponent::SetKey(const std::string& key) {
  _key = key;
  OnLocalize();
}

// Each new parameter formats the text again at once, so a text with {0} and {1} is first formatted
// with one value alone. Parameters outlive a change of key; ClearParameters has to come before
// those of another text.
void LocalizedTextComponent::Add(Parameter value) {
  _parameters.push_back(std::move(value));
  OnLocalize();
}

void LocalizedTextComponent::OnEnable() {
  if (Localization* localization = Localization::Instance()) localization->AddOnLocalizeEvent(this);
}

void LocalizedTextComponent::OnLocalize() {
  Label* label = Text();
  if (!label) {
    Log::Warning("Missing Text Component on {}", Owner()->Name());
    return;
  }
  std::vector<engine::FormatArg> args;
  for (const Parameter& value : _parameters) {
    args.push_back(std::visit([](const auto& v) { return engine::FormatArg(v); }, value));
  }
  SetText(*label, Localization::GetFormatList(_key, args));
  if (Localization* localization = Localization::Instance();
      localization && !_maintainTextAlignment) {
    UpdateAlignment(*label, localization->SelectedLanguageDirection());
  }
}

// Mirrors only the side opposite to the reading direction: in a left-to-right language right
// becomes left, while left and centred texts stay, so a repeated call changes nothing.
void LocalizedTextComponent::UpdateAlignment(Label& label, LanguageDirection direction) {
  bool fromLeft = direction == LanguageDirection::LeftToRight;
  TextAlign from = fromLeft ? TextAlign::kRight : TextAlign::kLeft;
  if (label.align.horizontal == from) {
    label.align.horizontal = fromLeft ? TextAlign::kLeft : TextAlign::kRight;
  }
}

void LocalizedGlyphtextUGUI::SetText(Label& label, const std::string& text) {
  if (fontApply && materialId >= 0) ApplyMaterial(label, materialId);
  // With no text to write and no effects to add, the label's text stays untouched; only its look
  // may have changed.
  if (!textApply && customTextEffects.empty()) return;
  std::string shown = textApply ? text : label.Text();
  // Later effects go around earlier ones: of "wave" and "shake", shake becomes the outer tag. When
  // the label's own text is the source, the check for the opening tag keeps a repeated call from
  // nesting the same effect again.
  for (const std::string& effect : customTextEffects) {
    std::string opening = "<" + effect + ">";
    // The label may hold its own, tagged text.
    if (!textApply && shown.find(opening) != std::string::npos) continue;
    shown = opening + shown + "</" + effect + ">";
  }
  label.SetText(std::move(shown));
}

void LocalizeTovraGlyphtextUGUI::SetText(Label& label, const std::string& text) {
  ApplyMaterial(label, materialId);
  label.SetText(text);
}

// The component is no ILocalize, so after a change of language the look follows only when this is
// called again.
void LocalizeTovraTextFont::SetFont() {
  if (Label* label = Get<Label>()) ApplyMaterial(*label, materialId);
}

void LocalizationString::OnCreate() {
  if (!_myText) _myText = Get<Label>();
  if (!_myText || _mydata.empty()) return;
  std::string text = _mydata[0].textValue;
  std::string device = engine::Platform::Current().device.info->Facts().systemLanguage;
  // The search skips the first entry, which is already the default. An entry with an empty text
  // does not replace it either: English "Hi" and German "" show Hi on a German device.
  auto own = std::find_if(_mydata.begin() + 1, _mydata.end(),
                          [&](const LocalizationData& entry) { return entry.lang == device; });
  if (own != _mydata.end() && !own->textValue.empty()) text = own->textValue;
  if (text.find("{GameName}") != std::string::npos) {
    if (auto* names = engine::Assets::Load<BasicSetupData>("BasicPackage/GameNameData")) {
      text = engine::ReplaceAll(text, "{GameName}", names->gameName);
    } else {
      Log::Warning(
          "GameNameData not found in Resources/BasicPackage. Please create one using the "
          "Tovrane/BasicPackage/Create Game Name Data menu");
    }
  }
  // The pairs run in order on the result so far, game name included: with a to b and then b to c,
  // an a ends up as c.
  for (const ReplaceString& pair : _replaceStrings) {
    if (!pair.before.empty()) text = engine::ReplaceAll(text, pair.before, pair.after);
  }
  _myText->SetText(text);
}

std::u32string FindMissingChars(std::string_view text, const std::string& language) {
  const engine::Font& font = engine::Platform::Current().Fonts().ForLanguage(language);
  std::u32string missing;
  for (char32_t c : engine::CodePoints(text)) {
    // Control characters such as line breaks, and the zero-width space U+200B, need no glyph. The
    // search in the result keeps each character once, in order of first appearance.
    if (c >= U' ' && c != 0x200B && !font.HasGlyph(c) && missing.find(c) == missing.npos) {
      missing += c;
    }
  }
  return missing;
}

}  // namespace framework
