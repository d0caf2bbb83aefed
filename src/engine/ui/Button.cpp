#include "engine/ui/Button.h"

namespace engine {

ENGINE_TYPE(Button) {
  type.Base<Selectable>();
  type.Field("onClick", &Button::onClick);
  type.Method("Click", &Button::Click);
}

void Button::Click() {
  if (IsActiveAndEnabled() && IsInteractable()) onClick.Invoke();
}

}  // namespace engine
