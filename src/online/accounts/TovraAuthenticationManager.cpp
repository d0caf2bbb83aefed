/*
 * Describes the component to the engine; its behaviour is in the header.
 */
#include "online/accounts/TovraAuthenticationManager.h"

namespace online {

ENGINE_TYPE(TovraAuthenticationManager) {
  type.Base<engine::Component>();
}

}  // namespace online
