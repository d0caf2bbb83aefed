/*
 * Sends a line to the innermost living `LogCapture` or, when there is none, to stderr through
 * spdlog. Captures form a stack linked by `_outer` with `innermost` on top. One mutex guards that
 * chain and the lines of the captures.
 */
#include "engine/platform/Log.h"

#include <spdlog/sinks/stdout_color_sinks.h>
#include <spdlog/spdlog.h>

#include <algorithm>
#include <mutex>

namespace engine {

namespace {

std::mutex captureMutex;
LogCapture* innermost = nullptr;

spdlog::level::level_enum ToSpdlog(LogLevel level) {
  switch (level) {
    case LogLevel::Info:
      return spdlog::level::info;
    case LogLevel::Warning:
      return spdlog::level::warn;
    case LogLevel::Error:
      return spdlog::level::err;
  }
  return spdlog::level::info;
}

// Never destroyed: threads may still log while the program ends.
spdlog::logger& Console() {
  static spdlog::logger* logger = [] {
    auto* made =
        new spdlog::logger("burrowell", std::make_shared<spdlog::sinks::stderr_color_sink_mt>());
    made->set_pattern("%H:%M:%S.%e %^%L%$ %v");
    made->flush_on(spdlog::level::warn);
    return made;
  }();
  return *logger;
}

}  // namespace

void Log::Write(LogLevel level, std::string_view text) {
  {
    std::lock_guard lock(captureMutex);
    if (innermost) {
      innermost->_lines.push_back({level, std::string(text)});
      return;
    }
  }
  // Written after the lock is released, since the sink has its own. The text goes as a plain
  // string, not a pattern, so braces in it stay as they are.
  Console().log(ToSpdlog(level), spdlog::string_view_t(text.data(), text.size()));
}

LogCapture::LogCapture() {
  std::lock_guard lock(captureMutex);
  _outer = innermost;
  innermost = this;
}

LogCapture::~LogCapture() {
  std::lock_guard lock(captureMutex);
  // Right only if captures end in the reverse order of their making, as nested scopes do.
  innermost = _outer;
}

std::vector<LogLine> LogCapture::Lines() const {
  std::lock_guard lock(captureMutex);
  return _lines;
}

std::vector<std::string> LogCapture::Texts(LogLevel level) const {
  std::vector<std::string> texts;
  // `Lines` locks and returns a copy. The texts can therefore be moved out, and locking here as
  // well would deadlock.
  for (LogLine& line : Lines())
    if (line.level == level) texts.push_back(std::move(line.text));
  return texts;
}

bool LogCapture::Has(LogLevel level, std::string_view part) const {
  std::lock_guard lock(captureMutex);
  return std::any_of(_lines.begin(), _lines.end(), [&](const LogLine& line) {
    return line.level == level && line.text.find(part) != std::string::npos;
  });
}

void LogCapture::Clear() {
  std::lock_guard lock(captureMutex);
  _lines.clear();
}

}  // namespace engine
