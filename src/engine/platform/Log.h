#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/platform/TextForm.h"

namespace engine {

enum class LogLevel { Info, Warning, Error };

struct LogLine {
  LogLevel level;
  std::string text;
};

// The one log, callable from any thread. A text alone is written as it stands; with arguments it
// is a pattern with {} or {0}, see `Format`. Colour tags in a text pass through.
namespace Log {

void Write(LogLevel level, std::string_view text);

inline void Info(std::string_view text) {
  Write(LogLevel::Info, text);
}
inline void Warning(std::string_view text) {
  Write(LogLevel::Warning, text);
}
inline void Error(std::string_view text) {
  Write(LogLevel::Error, text);
}

template <class... Args>
  requires(sizeof...(Args) > 0)
void Info(std::string_view pattern, const Args&... args) {
  Write(LogLevel::Info, Format(pattern, args...));
}
template <class... Args>
  requires(sizeof...(Args) > 0)
void Warning(std::string_view pattern, const Args&... args) {
  Write(LogLevel::Warning, Format(pattern, args...));
}
template <class... Args>
  requires(sizeof...(Args) > 0)
void Error(std::string_view pattern, const Args&... args) {
  Write(LogLevel::Error, Format(pattern, args...));
}

}  // namespace Log

// While it lives, log lines come here instead of the console. The innermost capture gets them.
class LogCapture {
 public:
  LogCapture();
  ~LogCapture();
  LogCapture(const LogCapture&) = delete;
  LogCapture& operator=(const LogCapture&) = delete;

  std::vector<LogLine> Lines() const;
  std::vector<std::string> Texts(LogLevel level) const;
  // Whether a line of the level contains the text.
  bool Has(LogLevel level, std::string_view part) const;
  void Clear();

 private:
  friend void Log::Write(LogLevel, std::string_view);
  std::vector<LogLine> _lines;
  LogCapture* _outer;
};

}  // namespace engine
