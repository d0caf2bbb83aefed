/*
 * Joins an account's fields into one labelled line; empty ones keep their label.
 */
#include "online/accounts/User.h"

namespace online {

std::string User::ToString() const {
  return "uid: " + uid + ", name: " + name + ", email: " + email + ", deviceId: " + deviceId +
         ", avatar: " + avatar + ", export: " + export_;
}

}  // namespace online
