#include "toolkit/records/SimpleSave.h"

#include <filesystem>
#include <stdexcept>

#include "engine/app/Platform.h"
#include "engine/platform/Base64.h"

namespace toolkit {

void SimpleSave::Write(const std::string& path, const std::string& json) {
  if (!engine::Platform::Current().files.Write(path, engine::ToBase64(json))) {
    throw std::runtime_error("Can't save " + path);
  }
}

std::optional<std::string> SimpleSave::Read(const std::string& path) {
  const engine::DataFolder& files = engine::Platform::Current().files;
  if (!files.Exists(path)) return std::nullopt;
  std::optional<std::string> text = files.Read(path);
  std::optional<std::string> json = text ? engine::FromBase64(*text) : std::nullopt;
  if (!json) SetAside(path);
  return json;
}

void SimpleSave::SetAside(const std::string& path) {
  std::string aside = path + ".damaged";
  engine::Log::Error("{} can't be read; it is kept as {}", path, aside);
  const engine::DataFolder& files = engine::Platform::Current().files;
  std::error_code error;
  std::filesystem::rename(files.Resolve(path).value(), files.Resolve(aside).value(), error);
  if (error) engine::Log::Error("{}: {}", aside, error.message());
}

}  // namespace toolkit
