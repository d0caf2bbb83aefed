/*
 * Writes numbers, dates and durations as text and reads them back, independent of the C locale
 * because digits go through std::to_chars and std::from_chars. Floating-point values, and integers
 * that have a pattern, first become a Decimal, which General writes in plain or exponent form and
 * ApplyNumberPattern lays into placeholders. Dates are written by walking a pattern run by run;
 * ParseDateExact walks the same letters to read them, while ParseDate works out the order of the
 * parts itself. Both move a Reader through the text, gather a DateParts and let Join check the
 * ranges. The state shared between calls is a Culture per thread, which shapes ToText of a date
 * and decides between day and month in ParseDate.
 */
#include "engine/platform/TextForm.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>
#include <cstdlib>
#include <limits>

namespace engine {

namespace {

constexpr std::string_view kBlanks = " \t\r\n\v\f";
constexpr std::array<std::string_view, 12> kMonths = {
    "January", "February", "March",     "April",   "May",      "June",
    "July",    "August",   "September", "October", "November", "December"};
constexpr std::array<std::string_view, 7> kWeekdays = {"Sunday",   "Monday", "Tuesday", "Wednesday",
                                                       "Thursday", "Friday", "Saturday"};
// Ticks count the seventh decimal of a second, so kPowersOfTen[7 - n] converts between ticks and n
// decimals. With n from 0 to 7 the table needs its eight entries.
constexpr int kFractionDigits = 7;
constexpr std::array<int, 8> kPowersOfTen = {1, 10, 100, 1000, 10000, 100000, 1000000, 10000000};

bool IsDigit(char c) {
  return c >= '0' && c <= '9';
}
// Changes ASCII letters and leaves other bytes alone, so UTF-8 sequences pass through intact.
char Lower(char c) {
  return c >= 'A' && c <= 'Z' ? static_cast<char>(c + 32) : c;
}

// Tests a prefix and doesn't look at what follows the word. Callers that need the whole text to
// match compare the length too, as ParseBool does.
bool StartsWithWord(std::string_view text, std::string_view word) {
  return text.size() >= word.size() &&
         std::equal(word.begin(), word.end(), text.begin(),
                    [](char a, char b) { return Lower(a) == Lower(b); });
}

// The result points into the memory of `text`, so it must not outlive it.
std::string_view Trimmed(std::string_view text) {
  size_t first = text.find_first_not_of(kBlanks);
  if (first == std::string_view::npos) return {};
  return text.substr(first, text.find_last_not_of(kBlanks) - first + 1);
}

// --- Numbers as decimal digits ------------------------------------------------------------------

// 0.d1d2d3... x 10^point, without zeros at either end; no digits at all for zero.
struct Decimal {
  bool negative = false;
  std::string digits;
  // 123.4 is "1234" with point 3, 1200 is "12" with point 4, and 0.05 is "5" with point -1.
  int point = 0;

  // Leading zeros carry place value, so dropping them moves the point: "0012" with point 4 becomes
  // "12" with point 2. Trailing zeros go without a change to it.
  void Trim() {
    size_t zeros = std::min(digits.find_first_not_of('0'), digits.size());
    digits.erase(0, zeros);
    point -= static_cast<int>(zeros);
    while (!digits.empty() && digits.back() == '0') digits.pop_back();
    // Zero gets a single form. A leftover point of 3 would make ApplyNumberPattern write "000".
    if (digits.empty()) point = 0;
  }

  // Keeps `decimals` digits after the point, ties away from zero.
  void Round(int decimals) {
    // The number of leading digits that survive. It can be zero or negative: 0.05 to one decimal
    // gives -1 + 1 = 0, and its first digit still decides the rounding. Below zero, the first
    // digit cut is a 0 that isn't stored, so the result is zero.
    int keep = point + decimals;
    if (keep >= static_cast<int>(digits.size())) return;
    bool up = keep >= 0 && digits[keep] >= '5';
    digits.resize(std::max(keep, 0));
    if (up) {
      // Carries through nines. 9.96 to one decimal keeps "99", which turns into "00"; the inserted
      // 1 makes "100" and the point moves from 1 to 2, giving 10.
      int i = keep - 1;
      while (i >= 0 && digits[i] == '9') digits[i--] = '0';
      if (i >= 0) {
        digits[i]++;
      } else {
        digits.insert(digits.begin(), '1');
        point++;
      }
    }
    Trim();
  }
};

// Expects what std::to_chars writes in scientific form, such as "-1.25e+03". Infinity and
// not-a-number have no exponent to find, so callers turn them away with NotFinite first.
Decimal FromScientific(std::string_view text) {
  Decimal d;
  if (text.front() == '-') {
    d.negative = true;
    text.remove_prefix(1);
  }
  size_t e = text.find('e');
  for (char c : text.substr(0, e))
    if (c != '.') d.digits += c;
  std::string_view exponent = text.substr(e + 1);
  // std::from_chars doesn't accept a leading plus.
  if (exponent.front() == '+') exponent.remove_prefix(1);
  std::from_chars(exponent.data(), exponent.data() + exponent.size(), d.point);
  // Scientific form has one digit before the point and Decimal has none: 1.5e+03 is "15" with
  // point 4.
  d.point++;
  d.Trim();
  return d;
}

// Rounds to `digits` significant digits; the precision is one less because the digit before the
// point isn't counted in it. This hides binary noise: 0.1 + 0.2 at 15 digits is plain 0.3.
template <class T>
Decimal ToDecimal(T value, int digits) {
  char buffer[64];
  auto end = std::to_chars(buffer, buffer + sizeof buffer, value, std::chars_format::scientific,
                           digits - 1);
  return FromScientific({buffer, end.ptr});
}

// Takes the fewest digits that still read back as the same value of type T.
template <class T>
Decimal ToShortestDecimal(T value) {
  char buffer[64];
  auto end = std::to_chars(buffer, buffer + sizeof buffer, value, std::chars_format::scientific);
  return FromScientific({buffer, end.ptr});
}

// The sign comes separately so that the magnitude of the lowest int64_t fits as well.
Decimal ToDecimal(uint64_t magnitude, bool negative) {
  Decimal d{negative, IntegerText(magnitude)};
  d.point = static_cast<int>(d.digits.size());
  d.Trim();
  return d;
}

std::optional<std::string> NotFinite(double value) {
  if (std::isnan(value)) return "NaN";
  if (std::isinf(value)) return value > 0 ? "Infinity" : "-Infinity";
  return std::nullopt;
}

// Plain digits, or exponent form below 1E-04 and from 10^limit on.
std::string General(const Decimal& d, int limit) {
  // The sign is left out here, so negative zero is written as "0".
  if (d.digits.empty()) return "0";
  std::string text = d.negative ? "-" : "";
  // The exponent of scientific form, one less than `point`. With a limit of 7, 1234567 has
  // exponent 6 and stays plain, while 12345678 rounded to seven digits becomes 1.234568E+07.
  int exponent = d.point - 1;
  int count = static_cast<int>(d.digits.size());
  if (exponent < -4 || exponent >= limit) {
    text += d.digits[0];
    if (count > 1) text += "." + d.digits.substr(1);
    text += exponent < 0 ? "E-" : "E+";
    std::string power = IntegerText(int64_t{std::abs(exponent)});
    return text + (power.size() < 2 ? "0" : "") + power;
  }
  // The point falls before the digits ("5" with point -1 gives 0.05), after them ("12" with point
  // 4 gives 1200) or, in the last case, between them.
  if (d.point <= 0) return text + "0." + std::string(-d.point, '0') + d.digits;
  if (count <= d.point) return text + d.digits + std::string(d.point - count, '0');
  return text + d.digits.substr(0, d.point) + "." + d.digits.substr(d.point);
}

// --- Number patterns ----------------------------------------------------------------------------

// Copies a quoted or escaped literal at `i` and steps over it; false when there is none.
bool TakeLiteral(std::string_view pattern, size_t& i, std::string* out) {
  char c = pattern[i];
  // A backslash at the very end has nothing to escape and is left to the caller as an ordinary
  // character.
  if (c == '\\' && i + 1 < pattern.size()) {
    if (out) *out += pattern[i + 1];
    i += 2;
    return true;
  }
  if (c != '\'' && c != '"') return false;
  size_t end = pattern.find(c, i + 1);
  // A quote that isn't closed runs to the end of the pattern.
  if (end == std::string_view::npos) end = pattern.size();
  if (out) out->append(pattern.substr(i + 1, end - i - 1));
  i = std::min(end + 1, pattern.size());
  return true;
}

// A first pass that counts placeholders before anything is written. It has to skip literals just
// as ApplyNumberPattern does, or the places would not line up. "#,##0.0#" gives 4 places, 1 fixed
// whole digit, 2 decimals with 1 of them fixed, and grouping.
struct NumberPattern {
  int places = 0;       // placeholders before the point
  int minWhole = 0;     // digits always written before the point
  int decimals = 0;     // placeholders after the point
  int minDecimals = 0;  // digits always written after the point
  bool grouped = false;

  explicit NumberPattern(std::string_view pattern) {
    bool afterPoint = false;
    bool comma = false;
    for (size_t i = 0; i < pattern.size();) {
      if (TakeLiteral(pattern, i, nullptr)) continue;
      char c = pattern[i++];
      if (c == '.') {
        afterPoint = true;
      } else if (c == ',') {
        // A comma turns grouping on when it has a placeholder on both sides within the whole part.
        // Elsewhere it has no effect, and it isn't written out either.
        comma = places > 0 && !afterPoint;
      } else if (c == '0' || c == '#') {
        if (afterPoint) {
          decimals++;
          // The last 0 fixes all decimals up to it, so ".#0" always writes two.
          if (c == '0') minDecimals = decimals;
        } else {
          places++;
          // From the first 0 on, later # signs count as fixed digits too: "0##" writes at least
          // three.
          if (c == '0' || minWhole > 0) minWhole++;
          grouped |= comma;
        }
      }
    }
  }
};

std::string ApplyNumberPattern(Decimal d, std::string_view pattern) {
  NumberPattern p(pattern);
  // Rounding comes before the split, since a carry can add a whole digit: 9.96 with "0.0" becomes
  // 10.0.
  d.Round(p.decimals);

  std::string whole = d.point > 0 ? d.digits.substr(0, d.point) : "";
  // Puts back the zeros that Trim removed: "12" with point 4 becomes "1200".
  if (d.point > 0) whole.resize(d.point, '0');
  if (static_cast<int>(whole.size()) < p.minWhole) whole.insert(0, p.minWhole - whole.size(), '0');
  std::string decimals;
  if (static_cast<int>(d.digits.size()) > d.point) {
    // Puts back zeros between the point and the first digit: "5" with point -1 gives "05".
    decimals = std::string(std::max(-d.point, 0), '0') + d.digits.substr(std::max(d.point, 0));
  }
  if (static_cast<int>(decimals.size()) < p.minDecimals) decimals.resize(p.minDecimals, '0');

  // Decided after rounding, so -0.04 with "0.0" gives "0.0" without a sign. The minus precedes the
  // whole pattern, even a literal at its start.
  std::string out = d.negative && !d.digits.empty() ? "-" : "";
  int left = static_cast<int>(whole.size());
  size_t next = 0;
  // Writes whole digits until `until` of them remain. A separator follows when the number
  // remaining is a multiple of three and not zero: 1234567 gets one after the 1 and one after the
  // 4.
  auto putWhole = [&](int until) {
    for (; left > until; left--) {
      out += whole[next++];
      if (p.grouped && left > 1 && left % 3 == 1) out += ',';
    }
  };

  int placesLeft = p.places;
  size_t nextDecimal = 0;
  bool afterPoint = false;
  for (size_t i = 0; i < pattern.size();) {
    if (TakeLiteral(pattern, i, &out)) continue;
    char c = pattern[i++];
    if (c == '0' || c == '#') {
      // With "00-00" and 12345, the first placeholder writes 12 and the others one digit apiece,
      // giving 123-45. A number shorter than the pattern leaves the early placeholders empty.
      if (!afterPoint) {
        // The first placeholder takes all digits that have none of their own.
        putWhole(--placesLeft);
      } else if (nextDecimal < decimals.size()) {
        out += decimals[nextDecimal++];
      }
    } else if (c == '.') {
      if (!afterPoint) {
        // Flushes whole digits when no placeholder came before the point: 12.5 with ".00" gives
        // 12.50.
        putWhole(0);
        if (!decimals.empty()) out += '.';
      }
      afterPoint = true;
    } else if (c != ',') {
      out += c;
    }
  }
  return out;
}

// --- Date patterns ------------------------------------------------------------------------------

std::string Padded(int64_t value, size_t width) {
  std::string text = IntegerText(value);
  return text.size() < width ? std::string(width - text.size(), '0') + text : text;
}

// The run of equal letters at `i`; steps over it.
size_t TakeRun(std::string_view pattern, size_t& i) {
  size_t start = i;
  while (i < pattern.size() && pattern[i] == pattern[start]) i++;
  return i - start;
}

// Cuts instead of rounding, so .9996 with 3 digits is 999 and can't spill into the next second.
// `digits` must be at most 7.
int Fraction(DateTime value, size_t digits) {
  int ticks = static_cast<int>(value.Ticks() % TimeSpan::kTicksPerSecond);
  return ticks / kPowersOfTen[kFractionDigits - digits];
}

// --- Reading ------------------------------------------------------------------------------------

// Steps through a text from the left; each `Take` either consumes what it names or nothing.
struct Reader {
  std::string_view rest;

  bool Take(char c) {
    if (rest.empty() || rest.front() != c) return false;
    rest.remove_prefix(1);
    return true;
  }
  bool TakeWord(std::string_view word) {
    if (!StartsWithWord(rest, word)) return false;
    rest.remove_prefix(word.size());
    return true;
  }
  void SkipBlanks() { rest.remove_prefix(std::min(rest.find_first_not_of(kBlanks), rest.size())); }

  // Up to `most` digits; the value, or none when there are fewer than `least`.
  std::optional<int> Digits(size_t least, size_t most) {
    // With `least` at 0, finding no digits counts as the value 0, not as a failure.
    size_t n = 0;
    int value = 0;
    while (n < most && n < rest.size() && IsDigit(rest[n])) value = value * 10 + (rest[n++] - '0');
    if (n < least) return std::nullopt;
    rest.remove_prefix(n);
    return value;
  }

  // Fraction digits of a second, as ticks.
  std::optional<int> Fraction(size_t least, size_t most) {
    size_t before = rest.size();
    std::optional<int> value = Digits(least, most);
    // Scales by the digits actually taken: "25" becomes 25 * 100000 = 2500000 ticks, a quarter of
    // a second.
    if (value) *value *= kPowersOfTen[kFractionDigits - (before - rest.size())];
    return value;
  }

  // The month's or weekday's number from 1, by its full or short name.
  template <size_t N>
  std::optional<int> Name(const std::array<std::string_view, N>& names) {
    // The full name is tried first; the short one would match "January" too and leave "uary"
    // behind.
    for (size_t i = 0; i < N; i++)
      if (TakeWord(names[i]) || TakeWord(names[i].substr(0, 3))) return static_cast<int>(i) + 1;
    return std::nullopt;
  }
};

// Parts that a text doesn't mention keep these defaults, so a time alone lands on the first day of
// year 1. `afternoon` stays empty without an AM or PM mark.
struct DateParts {
  int year = 1, month = 1, day = 1, hour = 0, minute = 0, second = 0, ticks = 0;
  std::optional<bool> afternoon;

  std::optional<DateTime> Join() const {
    if (!DateTime::IsValidDate(year, month, day)) return std::nullopt;
    if (hour > 23 || minute > 59 || second > 59) return std::nullopt;
    int h = hour;
    if (afternoon) {
      if (hour > 12) return std::nullopt;
      // 12 AM becomes 0, 12 PM stays 12 and 3 PM becomes 15.
      h = hour % 12 + (*afternoon ? 12 : 0);
    }
    return DateTime(year, month, day, h, minute, second).AddTicks(ticks);
  }
};

// 49 is 2049 and 50 is 1950.
int FullYear(int twoDigits) {
  return twoDigits + (twoDigits < 50 ? 2000 : 1900);
}

// Reads three numbers joined by the same separator; their ranges are left to Join. Unlike the
// Reader's own methods it may consume part of the text before it fails, so the caller has to give
// up then.
bool ReadDatePart(Reader& in, DateParts& p) {
  size_t before = in.rest.size();
  std::optional<int> a = in.Digits(1, 4);
  if (!a) return false;
  size_t firstDigits = before - in.rest.size();
  char separator = in.rest.empty() ? '\0' : in.rest.front();
  if (separator != '-' && separator != '/' && separator != '.') return false;
  in.Take(separator);
  std::optional<int> b = in.Digits(1, 2);
  if (!b || !in.Take(separator)) return false;
  before = in.rest.size();
  std::optional<int> c = in.Digits(1, 4);
  if (!c) return false;
  size_t lastDigits = before - in.rest.size();

  // Three or four leading digits mean year, month, day. Otherwise the culture decides: 5/3/24 is 5
  // March 2024 where its short date starts with 'd', and 3 May 2024 elsewhere.
  if (firstDigits > 2) {
    p.year = *a, p.month = *b, p.day = *c;
    return true;
  }
  bool dayFirst = Culture::Current().shortDate.starts_with('d');
  p.month = dayFirst ? *b : *a;
  p.day = dayFirst ? *a : *b;
  p.year = lastDigits > 2 ? *c : FullYear(*c);
  return true;
}

bool ReadTimePart(Reader& in, DateParts& p) {
  std::optional<int> hour = in.Digits(1, 2);
  if (!hour || !in.Take(':')) return false;
  std::optional<int> minute = in.Digits(1, 2);
  if (!minute) return false;
  p.hour = *hour, p.minute = *minute;
  if (in.Take(':')) {
    std::optional<int> second = in.Digits(1, 2);
    if (!second) return false;
    p.second = *second;
    if (in.Take('.')) {
      std::optional<int> ticks = in.Fraction(1, kFractionDigits);
      if (!ticks) return false;
      p.ticks = *ticks;
      while (!in.rest.empty() && IsDigit(in.rest.front())) in.rest.remove_prefix(1);
    }
  }
  in.SkipBlanks();
  if (in.TakeWord("AM")) p.afternoon = false;
  if (in.TakeWord("PM")) p.afternoon = true;
  return true;
}

// "Z" or "+hh:mm"; what must be taken off to get UTC.
std::optional<TimeSpan> ReadZone(Reader& in) {
  if (in.TakeWord("Z") || in.TakeWord("GMT")) return TimeSpan();
  int sign = in.Take('+') ? 1 : in.Take('-') ? -1 : 0;
  // No zone at all is fine and shifts nothing; a malformed one gives none below.
  if (sign == 0) return TimeSpan();
  std::optional<int> hours = in.Digits(2, 2);
  in.Take(':');
  std::optional<int> minutes = in.Digits(2, 2);
  if (!hours || !minutes || *hours > 14 || *minutes > 59) return std::nullopt;
  // Both parts take the sign, so "-03:30" is minus three hours and minus thirty minutes. The colon
  // is optional.
  return TimeSpan(0, sign * *hours, sign * *minutes, 0);
}

template <class T>
std::optional<T> ParseWhole(std::string_view text) {
  text = Trimmed(text);
  if (text.starts_with('+')) {
    text.remove_prefix(1);
    // With the plus removed, std::from_chars would accept "+-5" as -5.
    if (text.starts_with('-')) return std::nullopt;
  }
  T value;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
  // The number has to fill the whole text, so "12a" fails, as does a value that T can't hold.
  if (text.empty() || error != std::errc() || end != text.data() + text.size()) return std::nullopt;
  return value;
}

template <class T>
std::optional<T> ParseReal(std::string_view text) {
  text = Trimmed(text);
  if (text == "NaN") return std::numeric_limits<T>::quiet_NaN();
  if (text == "Infinity") return std::numeric_limits<T>::infinity();
  if (text == "-Infinity") return -std::numeric_limits<T>::infinity();
  bool negative = text.starts_with('-');
  if (negative || text.starts_with('+')) text.remove_prefix(1);
  // Keeps out a second sign and the spellings "inf" and "nan", which std::from_chars would accept.
  if (text.empty() || !(IsDigit(text.front()) || text.front() == '.')) return std::nullopt;

  std::string plain;
  // Commas before the point or exponent are dropped wherever they stand, so "1,234.5" reads as
  // 1234.5. A later one is kept and makes the parse stop early, which refuses the text.
  size_t point = std::min(text.find_first_of(".eE"), text.size());
  for (size_t i = 0; i < text.size(); i++)
    if (text[i] != ',' || i > point) plain += text[i];
  T value = 0;
  auto [end, error] = std::from_chars(plain.data(), plain.data() + plain.size(), value);
  if (end != plain.data() + plain.size()) return std::nullopt;
  if (error == std::errc::result_out_of_range) {
    // Too small reads as zero; too large is no number.
    Reader in{std::string_view(plain).substr(std::min(plain.find_first_of("eE"), plain.size()))};
    // std::from_chars reports both extremes with the same error, so the text tells them apart.
    // With an exponent its sign decides: 1e-999 is tiny, 1e999 isn't. Without one, a leading 0 or
    // point means tiny.
    bool tiny = in.rest.empty() ? plain.front() == '0' || plain.front() == '.'
                                : in.rest.size() > 1 && in.rest[1] == '-';
    if (!tiny) return std::nullopt;
    value = 0;
  } else if (error != std::errc()) {
    return std::nullopt;
  }
  return negative ? -value : value;
}

// Setting it on one thread leaves the others with theirs; a new thread starts from a default
// Culture.
thread_local Culture currentCulture;

}  // namespace

const Culture& Culture::Current() {
  return currentCulture;
}
void Culture::SetCurrent(Culture culture) {
  currentCulture = std::move(culture);
}

std::string IntegerText(int64_t value) {
  // The longest 64-bit value takes 20 characters. std::to_chars writes no terminator, so the
  // string is built from the two ends.
  char buffer[24];
  return {buffer, std::to_chars(buffer, buffer + sizeof buffer, value).ptr};
}

std::string IntegerText(uint64_t value) {
  char buffer[24];
  return {buffer, std::to_chars(buffer, buffer + sizeof buffer, value).ptr};
}

std::string ToText(float value) {
  if (auto text = NotFinite(value)) return *text;
  return General(ToDecimal(value, 7), 7);
}

std::string ToText(double value) {
  if (auto text = NotFinite(value)) return *text;
  return General(ToDecimal(value, 15), 15);
}

std::string ToText(DateTime value) {
  const Culture& culture = Culture::Current();
  return FormatDate(value, culture.shortDate) + " " + FormatDate(value, culture.longTime);
}

// The sign is written once in front, so the parts are made absolute. Days and fraction appear when
// they aren't zero, the fraction with all seven digits, as in -1.02:03:04.5000000.
std::string ToText(TimeSpan value) {
  std::string text = value < TimeSpan() ? "-" : "";
  if (value.Days() != 0) text += IntegerText(int64_t{std::abs(value.Days())}) + ".";
  text += Padded(std::abs(value.Hours()), 2) + ":" + Padded(std::abs(value.Minutes()), 2) + ":" +
          Padded(std::abs(value.Seconds()), 2);
  int64_t fraction = std::abs(value.Ticks() % TimeSpan::kTicksPerSecond);
  return fraction == 0 ? text : text + "." + Padded(fraction, kFractionDigits);
}

// Unlike ToText, this keeps the digits needed to read the same value back: the float 16777216 is
// written in full here, and as 1.677722E+07 there.
std::string PlainNumber(float value) {
  if (auto text = NotFinite(value)) return *text;
  return General(ToShortestDecimal(value), 15);
}

std::string PlainNumber(double value) {
  if (auto text = NotFinite(value)) return *text;
  return General(ToShortestDecimal(value), 15);
}

// Rounding to 15 digits comes first, so 1.005, stored slightly below that, still gives 1.01 with
// "0.00".
std::string FormatNumber(double value, std::string_view pattern) {
  if (auto text = NotFinite(value)) return *text;
  return ApplyNumberPattern(ToDecimal(value, 15), pattern);
}

std::string FormatDate(DateTime value, std::string_view pattern) {
  std::string out;
  for (size_t i = 0; i < pattern.size();) {
    if (TakeLiteral(pattern, i, &out)) continue;
    char c = pattern[i];
    size_t n = TakeRun(pattern, i);
    // Midnight and noon both show as 12.
    int hour12 = value.Hour() % 12 == 0 ? 12 : value.Hour() % 12;
    switch (c) {
      case 'y':
        // For 2005, "y" gives 5, "yy" gives 05 and "yyyy" gives 2005.
        out += n <= 2 ? Padded(value.Year() % 100, n) : Padded(value.Year(), n);
        break;
      case 'M':
        out += n <= 2 ? Padded(value.Month(), n)
                      : std::string(kMonths[value.Month() - 1].substr(0, n == 3 ? 3 : 99));
        break;
      case 'd':
        out += n <= 2 ? Padded(value.Day(), n)
                      : std::string(kWeekdays[static_cast<int>(value.DayOfWeek())].substr(
                            0, n == 3 ? 3 : 99));
        break;
      case 'H':
        out += Padded(value.Hour(), n);
        break;
      case 'h':
        out += Padded(hour12, n);
        break;
      case 'm':
        out += Padded(value.Minute(), n);
        break;
      case 's':
        out += Padded(value.Second(), n);
        break;
      case 'f':
        // TakeRun has already stepped over the whole run, so letters beyond seven add nothing.
        n = std::min<size_t>(n, kFractionDigits);
        out += Padded(Fraction(value, n), n);
        break;
      case 'F': {
        n = std::min<size_t>(n, kFractionDigits);
        std::string digits = Padded(Fraction(value, n), n);
        while (!digits.empty() && digits.back() == '0') digits.pop_back();
        // With no fraction left, the point written before it goes too: "ss.FFF" gives 07 for an
        // even seven seconds.
        if (digits.empty() && out.ends_with('.')) out.pop_back();
        out += digits;
        break;
      }
      case 't':
        out += std::string_view(value.Hour() < 12 ? "AM" : "PM").substr(0, n);
        break;
      default:
        out.append(n, c);
    }
  }
  return out;
}

// Bool, Text and Span ignore the pattern. `_integer` also carries the ticks of dates and spans and
// the bits of unsigned values, hence the casts.
std::string FormatArg::Text(std::string_view pattern) const {
  switch (_kind) {
    case Kind::Bool:
      return ToText(_integer != 0);
    case Kind::Text:
      return std::string(_text);
    case Kind::Span:
      return ToText(TimeSpan(_integer));
    case Kind::Date:
      return pattern.empty() ? ToText(DateTime(_integer)) : FormatDate(DateTime(_integer), pattern);
    case Kind::Integer: {
      if (pattern.empty()) return IntegerText(_integer);
      bool negative = _integer < 0;
      uint64_t magnitude = static_cast<uint64_t>(_integer);
      // Negating in unsigned arithmetic is defined even for the lowest int64_t, whose magnitude
      // has no signed form.
      return ApplyNumberPattern(ToDecimal(negative ? 0 - magnitude : magnitude, negative), pattern);
    }
    case Kind::Unsigned:
      if (pattern.empty()) return IntegerText(static_cast<uint64_t>(_integer));
      return ApplyNumberPattern(ToDecimal(static_cast<uint64_t>(_integer), false), pattern);
    case Kind::Float:
      if (pattern.empty()) return ToText(static_cast<float>(_number));
      if (auto text = NotFinite(_number)) return *text;
      // Goes back to float and 7 digits; as a double, 0.1f would show digits beyond its precision.
      return ApplyNumberPattern(ToDecimal(static_cast<float>(_number), 7), pattern);
    case Kind::Double:
      return pattern.empty() ? ToText(_number) : FormatNumber(_number, pattern);
  }
  return {};
}

std::string FormatList(std::string_view pattern, std::span<const FormatArg> args) {
  std::string out;
  size_t nextArg = 0;
  for (size_t i = 0; i < pattern.size();) {
    char c = pattern[i];
    // A doubled brace stands for one literal brace.
    if ((c == '{' || c == '}') && i + 1 < pattern.size() && pattern[i + 1] == c) {
      out += c;
      i += 2;
      continue;
    }
    // A closing brace on its own, or an opening one that is never closed, is copied as plain text.
    size_t end = c == '{' ? pattern.find('}', i) : std::string_view::npos;
    if (end == std::string_view::npos) {
      out += c;
      i++;
      continue;
    }
    Reader inside{pattern.substr(i + 1, end - i - 1)};
    std::optional<int> index = inside.Digits(1, 4);
    // An empty field takes the argument after the one used last: "{1} {}" uses 1 and then 2.
    if (!index) index = static_cast<int>(nextArg);
    bool wellFormed = inside.rest.empty() || inside.Take(':');
    if (wellFormed && static_cast<size_t>(*index) < args.size()) {
      out += args[static_cast<size_t>(*index)].Text(inside.rest);
      nextArg = static_cast<size_t>(*index) + 1;
    } else {
      // A field that is malformed or names a missing argument stays visible as written, and
      // `nextArg` doesn't move.
      out += pattern.substr(i, end - i + 1);
    }
    i = end + 1;
  }
  return out;
}

std::optional<int32_t> ParseInt(std::string_view text) {
  return ParseWhole<int32_t>(text);
}
std::optional<int64_t> ParseInt64(std::string_view text) {
  return ParseWhole<int64_t>(text);
}
std::optional<float> ParseFloat(std::string_view text) {
  return ParseReal<float>(text);
}
std::optional<double> ParseDouble(std::string_view text) {
  return ParseReal<double>(text);
}

std::optional<bool> ParseBool(std::string_view text) {
  text = Trimmed(text);
  if (text.size() == 4 && StartsWithWord(text, "true")) return true;
  if (text.size() == 5 && StartsWithWord(text, "false")) return false;
  return std::nullopt;
}

std::optional<DateTime> ParseDate(std::string_view text) {
  Reader in{Trimmed(text)};
  DateParts parts;
  if (!ReadDatePart(in, parts)) return std::nullopt;
  TimeSpan zone;
  if (!in.rest.empty()) {
    // A time has to be set off from the date by a T or a blank.
    if (!in.Take('T') && in.rest.find_first_of(kBlanks) != 0) return std::nullopt;
    in.SkipBlanks();
    if (!ReadTimePart(in, parts)) return std::nullopt;
    in.SkipBlanks();
    std::optional<TimeSpan> read = ReadZone(in);
    if (!read || !in.rest.empty()) return std::nullopt;
    zone = *read;
  }
  std::optional<DateTime> date = parts.Join();
  // Brings the time to UTC, possibly on another day: 2024-01-01T00:30+01:00 becomes 2023-12-31
  // 23:30.
  if (date) *date -= zone;
  return date;
}

// The text isn't trimmed, and literals must match including their case.
std::optional<DateTime> ParseDateExact(std::string_view text, std::string_view pattern) {
  Reader in{text};
  DateParts parts;
  for (size_t i = 0; i < pattern.size();) {
    std::string literal;
    if (TakeLiteral(pattern, i, &literal)) {
      if (!in.rest.starts_with(literal)) return std::nullopt;
      in.rest.remove_prefix(literal.size());
      continue;
    }
    char c = pattern[i];
    size_t n = TakeRun(pattern, i);
    std::optional<int> value;
    switch (c) {
      case 'y':
        // "yyyy" demands four digits, "yy" two, and "y" takes one or two.
        value = in.Digits(n, std::max<size_t>(n, 2));
        if (value) parts.year = n <= 2 ? FullYear(*value) : *value;
        break;
      case 'M':
        value = n <= 2 ? in.Digits(n, 2) : in.Name(kMonths);
        if (value) parts.month = *value;
        break;
      case 'd':
        value = n <= 2 ? in.Digits(n, 2) : in.Name(kWeekdays);
        // A weekday's name has to be a known one but isn't compared with the date.
        if (value && n <= 2) parts.day = *value;
        break;
      case 'H':
      case 'h':
        value = in.Digits(std::min<size_t>(n, 2), 2);
        if (value && c == 'h') {
          if (*value < 1 || *value > 12) return std::nullopt;
          // Without a mark in the pattern, 12 reads as hour 0; with one, Join settles it.
          if (pattern.find('t') == std::string_view::npos) *value %= 12;
        }
        if (value) parts.hour = *value;
        break;
      case 'm':
        value = in.Digits(std::min<size_t>(n, 2), 2);
        if (value) parts.minute = *value;
        break;
      case 's':
        value = in.Digits(std::min<size_t>(n, 2), 2);
        if (value) parts.second = *value;
        break;
      case 'f':
      case 'F':
        n = std::min<size_t>(n, kFractionDigits);
        // "fff" demands three digits, while "FFF" takes from none to three.
        value = in.Fraction(c == 'f' ? n : 0, n);
        if (value) parts.ticks = *value;
        break;
      case 't':
        if (in.TakeWord(std::string_view("AM").substr(0, n))) {
          parts.afternoon = false;
        } else if (in.TakeWord(std::string_view("PM").substr(0, n))) {
          parts.afternoon = true;
        } else {
          return std::nullopt;
        }
        // Marks and plain characters leave `value` empty, so they have to skip the check after the
        // switch.
        continue;
      default:
        if (in.rest.size() < n || in.rest.substr(0, n) != std::string(n, c)) return std::nullopt;
        in.rest.remove_prefix(n);
        continue;
    }
    if (!value) return std::nullopt;
  }
  return in.rest.empty() ? parts.Join() : std::nullopt;
}

}  // namespace engine
