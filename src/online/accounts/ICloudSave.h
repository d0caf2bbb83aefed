#pragma once

#include <functional>
#include <string>

namespace online {

// Where an account's saved game lies. Answers come on the main thread in a later frame; callbacks
// may be empty.
class ICloudSave {
 public:
  using Done = std::function<void()>;

  virtual ~ICloudSave() = default;
  virtual void UploadData(const std::string& rawData, Done onSuccess, Done onFailed) = 0;
  // Sets `CloudManager::currentUser`, whose `raw` is what was stored, and then calls `onSuccess`.
  // Nothing stored is a failure.
  virtual void DownloadData(Done onSuccess, Done onFailed) = 0;
  virtual void DeleteData(Done onSuccess, Done onFailed) = 0;
};

}  // namespace online
