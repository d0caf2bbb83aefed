#include "engine/app/TouchMacro.h"

#include <algorithm>
#include <stdexcept>

#include "engine/app/Input.h"
#include "engine/platform/TextForm.h"
#include "engine/platform/Utf8.h"

namespace engine {

namespace {
constexpr int kMovesPerDrag = 30;
}

TouchMacro::TouchMacro(std::string_view text) {
  Vec2 screen{540, 960};
  double now = 0;
  int lineNumber = 0;
  for (std::string line : Split(text, '\n')) {
    ++lineNumber;
    if (line.ends_with('\r')) line.pop_back();
    if (line.empty()) continue;
    std::vector<std::string> words = Split(line, ' ');
    auto number = [&](size_t index) {
      std::string word = index < words.size() ? words[index] : "";
      std::replace(word.begin(), word.end(), ',', '.');
      auto value = ParseFloat(word);
      if (!value) {
        throw std::runtime_error("macro line " + std::to_string(lineNumber) +
                                 " can't be read: " + line);
      }
      return *value;
    };
    auto place = [&](size_t index) {
      return Vec2{number(index) / screen.x, number(index + 1) / screen.y};
    };
    const std::string& kind = words[0];
    if (kind == "Resolution") {
      screen = {number(1), number(3)};
    } else if (kind == "Wait") {
      now += number(1);
    } else if (kind == "Tap") {
      _steps.push_back({Step::Kind::Down, now, 0, place(1), ""});
      _steps.push_back({Step::Kind::Up, now, 0, place(1), ""});
    } else if (kind == "Swipe") {
      AddDrag(0, now, place(1), place(3));
      now += 1;
    } else if (kind == "Pinch") {
      AddDrag(0, now, place(1), place(3));
      AddDrag(1, now, place(5), place(7));
      now += 1;
    } else if (kind == "Back") {
      _steps.push_back({Step::Kind::Back, now, 0, {}, ""});
    } else if (kind == "Field") {
      std::string typed = line.size() > 6 ? line.substr(6) : "";
      _steps.push_back({Step::Kind::Text, now, 0, {}, ReplaceAll(typed, "\\n", "\n")});
    } else {
      throw std::runtime_error("macro line " + std::to_string(lineNumber) +
                               " has an unknown action: " + line);
    }
  }
  std::stable_sort(_steps.begin(), _steps.end(),
                   [](const Step& a, const Step& b) { return a.time < b.time; });
}

void TouchMacro::AddDrag(int finger, double start, Vec2 from, Vec2 to) {
  _steps.push_back({Step::Kind::Down, start, finger, from, ""});
  for (int i = 1; i <= kMovesPerDrag; ++i) {
    float t = static_cast<float>(i) / kMovesPerDrag;
    _steps.push_back(
        {Step::Kind::Move, start + static_cast<double>(t), finger, Lerp(from, to, t), ""});
  }
  _steps.push_back({Step::Kind::Up, start + 1, finger, to, ""});
}

void TouchMacro::Update(double now) {
  for (; _next < _steps.size() && _steps[_next].time <= now; ++_next) {
    const Step& step = _steps[_next];
    WindowEvent event{};
    event.finger = step.finger;
    event.position = step.place * Vec2{static_cast<float>(Screen::Width()),
                                       static_cast<float>(Screen::Height())};
    switch (step.kind) {
      case Step::Kind::Down:
        event.kind = WindowEvent::Kind::PointerDown;
        break;
      case Step::Kind::Move:
        event.kind = WindowEvent::Kind::PointerMove;
        break;
      case Step::Kind::Up:
        event.kind = WindowEvent::Kind::PointerUp;
        break;
      case Step::Kind::Text:
        event.kind = WindowEvent::Kind::Text;
        event.text = step.text;
        break;
      case Step::Kind::Back:
        event.kind = WindowEvent::Kind::KeyDown;
        event.key = Key::Back;
        break;
    }
    Input::Feed(event);
  }
}

}  // namespace engine
