/*
 * Invokes a bound event on a tap while active, enabled and interactable.
 */
#include "engine/ui/Button.h"

namespace engine {

ENGINE_TYPE(Button) {
  type.Base<Selectable>();
  ENGINE_FIELDS(onClick);
  ENGINE_METHODS(Click);
}

void Button::Click() {
  if (IsActiveAndEnabled() && IsInteractable()) onClick.Invoke();
}

}  // namespace engine
