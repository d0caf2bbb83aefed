/*
 * Shows a text for 2 or 3.5 seconds, fades it out and destroys its own object. Show removes former
 * cards, creates a new one from the asset and makes it persist, then Fill fits the panel to the
 * text and Stay runs its lifetime.
 */
#include "services/ToastCard.h"

#include <algorithm>

#include "engine/core/AssetStore.h"
#include "engine/core/GameRun.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"

namespace services {

ENGINE_TYPE(ToastCard) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_panel, _text, _group);
}

constexpr float kShortSeconds = 2, kLongSeconds = 3.5f, kFadeSeconds = 0.3f;

void ToastCard::Show(std::string_view text, bool isLong) {
  for (ToastCard* former : engine::FindAll<ToastCard>()) engine::Destroy(former->Owner());
  auto* source = engine::Assets::Load<engine::SceneObject>("services/Toast");
  if (!source) return;
  auto* card = engine::Instantiate(source)->Get<ToastCard>();
  engine::GameRun::Current().scenes.Persist(card->Owner());
  card->Fill(std::string(text));
  card->StartRoutine(card->Stay(isLong ? kLongSeconds : kShortSeconds));
}

// No wider than its text needs.
void ToastCard::Fill(const std::string& text) {
  _text->SetText(text);
  engine::Vec2 size = _panel->Size();
  // The margins around the text. A panel of 400 with a label of 360 leaves 40, so a text that
  // wishes for 100 gets a panel of 141, while one that wishes for 500 keeps the 400.
  float room = size.x - _text->Rect()->Width();
  float wanted = engine::WishOf(_text->Owner(), 0).preferred + room + 1;
  _panel->SetSize({std::min(size.x, wanted), size.y});
}

engine::Routine ToastCard::Stay(float seconds) {
  co_await engine::RealSeconds(static_cast<double>(seconds));
  for (float left = kFadeSeconds; left > 0; left -= engine::Time::UnscaledDelta()) {
    _group->alpha = left / kFadeSeconds;
    co_await engine::NextFrame();
  }
  engine::Destroy(Owner());
}

}  // namespace services
