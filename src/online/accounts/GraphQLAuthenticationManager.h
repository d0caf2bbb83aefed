#pragma once

#include "online/accounts/ICloudSave.h"

namespace online {

// Reads the account of the user signed in.
class GraphQLAuthenticationManager {
 public:
  void GetCurrentUser(bool createIfNotFound, ICloudSave::Done onSuccess, ICloudSave::Done onFailed);
};

}  // namespace online
