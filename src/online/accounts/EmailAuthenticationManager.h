#pragma once

#include <string>

#include "online/accounts/ICloudSave.h"

namespace online {

// Accounts by e-mail address and password. Their saved game lies in the account service. Outcomes
// are told by `FirebaseManager`'s events.
class EmailAuthenticationManager : public ICloudSave {
 public:
  void CreateUserWithEmailAndPasswordAsync(const std::string& email, const std::string& password,
                                           const std::string& displayName, const std::string& msg);
  void SignInWithEmailAndPasswordAsync(const std::string& email, const std::string& password,
                                       const std::string& msg);
  void LinkWithEmailAndPassword(const std::string& email, const std::string& password,
                                const std::string& msg, Done onLinkCompleted);
  void ReAuthenticateAsync(const std::string& email, const std::string& password,
                           const std::string& msg);

  void UploadData(const std::string& rawData, Done onSuccess, Done onFailed) override;
  void DownloadData(Done onSuccess, Done onFailed) override;
  void DeleteData(Done onSuccess, Done onFailed) override;
};

}  // namespace online
