#pragma once

#include <optional>
#include <string>

#include "engine/core/Json.h"
#include "engine/platform/Log.h"

namespace toolkit {

// Keeps one whole document, a described record, in one small file of the player's data folder: the
// Base64 of its JSON. What a frame changes in documents is stored together with what it changes in
// the save.
class SimpleSave {
 public:
  // Replaces the file whole or not at all; throws std::runtime_error when it can't be written.
  template <class T>
  static void SaveFile(const T& content, const std::string& path) {
    Write(path, engine::json::ToGeneral(content));
  }

  // An empty document when there is no file. One that can't be read is set aside beside it.
  template <class T>
  static T LoadSaveFile(const std::string& path) {
    std::optional<std::string> json = Read(path);
    if (!json) return T();
    try {
      if (auto content = engine::json::FromGeneral<T>(*json)) return *std::move(content);
    } catch (const engine::json::Error& e) {
      engine::Log::Error("{}: {}", path, e.what());
    }
    SetAside(path);
    return T();
  }

  // The document as it is stored, for whoever reads it in a way of its own.
  static std::optional<std::string> Stored(const std::string& path);

 private:
  static void Write(const std::string& path, const std::string& json);
  static std::optional<std::string> Read(const std::string& path);
  static void SetAside(const std::string& path);
};

}  // namespace toolkit
