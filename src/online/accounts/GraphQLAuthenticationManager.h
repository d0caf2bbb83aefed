#pragma once

#include <string>

#include "online/accounts/ICloudSave.h"

namespace online {

// Reads and writes the account of the user signed in.
class GraphQLAuthenticationManager {
 public:
  // A new user's account is made; it holds no save, which counts as a failure.
  void GetCurrentUser(bool createIfNotFound, ICloudSave::Done onSuccess, ICloudSave::Done onFailed);
  void CreateGraphqlUser(ICloudSave::Done onSuccess, ICloudSave::Done onFailed);
  void UploadWithGraphQL(const std::string& avatar, const std::string& raw,
                         ICloudSave::Done onUploadSuccess, ICloudSave::Done onUploadFailed);
};

}  // namespace online
