#pragma once

#include <array>
#include <compare>
#include <string>
#include <string_view>

namespace framework {

// A version of four numbers, compared from the first to the last.
class TovraVersion {
 public:
  TovraVersion() = default;
  TovraVersion(int major, int minor, int build, int revision)
      : codeVersion{major, minor, build, revision} {}
  explicit TovraVersion(std::string_view text) { SetVersion(text); }

  void SetVersion(int major, int minor, int build, int revision) {
    codeVersion = {major, minor, build, revision};
  }
  // Takes the first four numbers of the text; missing ones are 0. False, with nothing changed, when
  // one of them is too large.
  bool SetVersion(std::string_view text);

  int Major() const { return codeVersion[0]; }
  int Minor() const { return codeVersion[1]; }
  int Build() const { return codeVersion[2]; }
  int Revision() const { return codeVersion[3]; }
  std::array<int, 4>& GetArray() { return codeVersion; }
  std::string ToText() const;

  auto operator<=>(const TovraVersion&) const = default;
  TovraVersion& operator++() {
    ++codeVersion[3];
    return *this;
  }

  std::array<int, 4> codeVersion{};
};

}  // namespace framework
