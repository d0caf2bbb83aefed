#include "toolkit/records/SimpleSave.h"

#include <filesystem>
#include <stdexcept>

#include "engine/app/Platform.h"
#include "engine/platform/Base64.h"

namespace toolkit {

namespace {
// The document once more, which reaches the disk together with the rest of its frame: a reward that
// it calls claimed is paid then.
std::string KeyOf(const std::string& path) {
  return "File-" + path;
}
}  // namespace

void SimpleSave::Write(const std::string& path, const std::string& json) {
  std::string text = engine::ToBase64(json);
  engine::Platform::Current().preferences.SetText(KeyOf(path), text);
  if (!engine::Platform::Current().files.Write(path, text)) {
    throw std::runtime_error("Can't save " + path);
  }
}

std::optional<std::string> SimpleSave::Stored(const std::string& path) {
  const engine::Preferences& preferences = engine::Platform::Current().preferences;
  std::string key = KeyOf(path);
  if (!preferences.Has(key)) return engine::Platform::Current().files.Read(path);
  // A restored save without the document leaves an empty text: the file is another save's.
  std::string text = preferences.GetText(key);
  return text.empty() ? std::nullopt : std::optional(text);
}

std::optional<std::string> SimpleSave::Read(const std::string& path) {
  std::optional<std::string> text = Stored(path);
  if (!text) return std::nullopt;
  std::optional<std::string> json = engine::FromBase64(*text);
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
