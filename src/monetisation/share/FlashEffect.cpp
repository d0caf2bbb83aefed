/*
 * Flashes a picture over the screen by enabling it for two frames. The effect that started last is
 * reachable through Instance, so that other code needs no reference to it.
 */
#include "monetisation/share/FlashEffect.h"

#include "engine/core/GameRun.h"
#include "engine/platform/Log.h"
#include "engine/ui/Picture.h"

namespace monetisation {

ENGINE_TYPE(FlashEffect) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(spriteIMG);
}

namespace {
// Shared is local to this function, so its slot in the engine's state is its own.
engine::Ref<FlashEffect>& Latest() {
  struct Shared {
    engine::Ref<FlashEffect> flash;
  };
  return engine::State<Shared>().flash;
}
}  // namespace

FlashEffect* FlashEffect::Instance() {
  return Latest();
}

void FlashEffect::OnStart() {
  Latest() = this;
  if (!spriteIMG) spriteIMG = Get<engine::Picture>();
}

engine::Routine FlashEffect::MakeFlashCo() {
  // Without a picture there is nothing to flash, and the routine ends at once.
  if (!spriteIMG) co_return;
  spriteIMG->SetEnabled(true);
  engine::Log::Info("FLASHING SOUND");
  co_await engine::NextFrame();
  co_await engine::NextFrame();
  spriteIMG->SetEnabled(false);
}

}  // namespace monetisation
