/*
 * Shows one figure of a product's reputation data, picked by the property set on the view, and
 * switches the whole object off when that figure is not positive. SetReputationIncreaser formats
 * and shows the value, then lets the optional condition cover it with the hidden text. RevealStat
 * runs the same path again for the remembered product, so the condition still has its say.
 */
#include "screens/catalogs/ReputationIncreaserView.h"

#include "engine/core/SceneObject.h"
#include "engine/platform/TextForm.h"
#include "engine/ui/Label.h"
#include "toolkit/core/Extensions.h"

namespace screens {

ENGINE_ENUM(ReputationIncreaserView::ReputationProperty, Reputation, Tips, ExtraIncome, Storage,
            VisitsConversion, FishingSkills);

ENGINE_TYPE(IRevealStatCondition) {}

ENGINE_TYPE(ReputationIncreaserView) {
  type.Base<ItemPropertyDisplayer>();
  ENGINE_FIELDS(_reputationProperty, _txtProperty, _revealCondition);
  ENGINE_METHODS(RevealStat, HideStat);
}

namespace {

struct Stat {
  double value = 0;
  std::string text;
};

Stat Amount(double value) {
  return {value, "+" + toolkit::Extensions::DisplayNumber(value)};
}

// The value is a fraction: 0.25 becomes "+25%".
Stat Share(float value) {
  return {value, "+" + engine::ToText(value * 100) + "%"};
}

Stat StatOf(const inn::ReputationData& data, ReputationIncreaserView::ReputationProperty property) {
  using Property = ReputationIncreaserView::ReputationProperty;
  switch (property) {
    case Property::Reputation:
      return Amount(data.ReputationIncrease());
    case Property::Tips:
      return Amount(data.TipsIncrease());
    case Property::ExtraIncome:
      return Amount(data.ExtraIncome());
    case Property::Storage:
      return Amount(data.StorageAmount());
    case Property::VisitsConversion:
      return Share(data.VisitsConversion());
    case Property::FishingSkills:
      return Share(data.FishingSkills());
  }
  // A property outside the enum yields zero and no text, which hides the view.
  return {};
}

}  // namespace

void ReputationIncreaserView::SetReputationIncreaser(inn::IReputationIncreaser* product) {
  if (!product) return;
  _reputationIncreaser = product;
  Stat stat = StatOf(product->ReputationData(), _reputationProperty);
  Owner()->SetActive(stat.value > 0);
  if (_txtProperty) _txtProperty->SetText(stat.text);
  // Comes after the text is set, since hiding overwrites that same label.
  if (_revealCondition && !_revealCondition->ShouldRevealStat(product)) HideStat();
}

void ReputationIncreaserView::HideStat() {
  if (_txtProperty) _txtProperty->SetText(HiddenStatText);
}

}  // namespace screens
