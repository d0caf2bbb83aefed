/*
 * Passes the address it is given, unchanged, to the platform's service for opening URLs.
 */
#include "monetisation/support/GoToWebsite.h"

#include "engine/app/Platform.h"

namespace monetisation {

ENGINE_TYPE(GoToWebsite) {
  type.Base<engine::Component>();
  ENGINE_METHODS(Go_to_website);
}

void GoToWebsite::Go_to_website(std::string url) {
  engine::Platform::Current().device.urls->Open(url);
}

}  // namespace monetisation
