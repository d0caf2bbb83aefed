/*
 * Turns values into JSON and back by walking their type descriptions, with no code per type.
 * `Write` sends a value through `Writer`, which recurses into records, lists and owned objects;
 * `Read` checks the depth, parses the text and lets `ValueReader` fill the value. The Fields form
 * covers authored fields, the General form those whose name has no leading underscore. Values are
 * filled in place, so an error midway leaves what was read before it.
 */
#include "engine/core/Json.h"

#include <cmath>
#include <cstring>

#include "engine/core/OutsideJson.h"
#include "engine/core/ValueReader.h"
#include "engine/platform/TextForm.h"
#include "engine/platform/Utf8.h"

namespace engine {

namespace {

int64_t ReadInteger(const ValueType& type, const void* value) {
  switch (type.size) {
    case 1:
      return type.isSigned ? *static_cast<const int8_t*>(value)
                           : *static_cast<const uint8_t*>(value);
    case 2:
      return type.isSigned ? *static_cast<const int16_t*>(value)
                           : *static_cast<const uint16_t*>(value);
    case 4:
      // Both sides are cast because the common type of int32_t and uint32_t is unsigned: without
      // it -1 would come back as 4294967295.
      return type.isSigned ? static_cast<int64_t>(*static_cast<const int32_t*>(value))
                           : static_cast<int64_t>(*static_cast<const uint32_t*>(value));
    default:
      return *static_cast<const int64_t*>(value);
  }
}

// The casts are needed because `std::tolower` is undefined for negative values, which bytes beyond
// ASCII are where char is signed.
bool EqualIgnoringCase(std::string_view a, std::string_view b) {
  return a.size() == b.size() && std::equal(a.begin(), a.end(), b.begin(), [](char x, char y) {
           return std::tolower(static_cast<unsigned char>(x)) ==
                  std::tolower(static_cast<unsigned char>(y));
         });
}

// Parsed values are read, written and copied by recursion. No text of this game comes near it.
constexpr int kDeepest = 100;

// Counts brackets without parsing and ignores those inside quotes. A backslash in quotes skips the
// next character, so an escaped quote does not end the string. A depth of 100 passes, the 101st
// open bracket does not.
bool IsTooDeep(std::string_view text) {
  int depth = 0;
  bool isQuoted = false;
  for (size_t i = 0; i < text.size(); ++i) {
    char c = text[i];
    if (c == '"') isQuoted = !isQuoted;
    if (isQuoted) {
      if (c == '\\') ++i;
    } else if (c == '[' || c == '{') {
      if (++depth > kDeepest) return true;
    } else if (c == ']' || c == '}') {
      --depth;
    }
  }
  return false;
}

// For messages: a value may be long, or a secret of the player's save.
std::string Brief(const Json& json) {
  constexpr size_t kMost = 40;
  if (json.is_structured()) return std::string("an ") + json.type_name();
  // Plain ASCII output keeps the cut below from splitting a UTF-8 character, and `replace` keeps
  // `dump` from throwing on broken UTF-8.
  std::string text = json.dump(-1, ' ', /*ensure_ascii=*/true, Json::error_handler_t::replace);
  if (text.size() > kMost) text = text.substr(0, kMost) + "...";
  return text;
}

bool IsInGeneralForm(const FieldInfo& field) {
  return field.name[0] != '_';
}

// Appends everything to one string, with `_depth` counting the open brackets for the indentation.
// `Next` goes before each element and clears `first`; `Close` gets that flag, and if it is still
// true nothing was written, so an empty list comes out as [] even when pretty.
class Writer {
 public:
  Writer(json::Form form, bool pretty) : _form(form), _pretty(pretty) {}

  std::string Take() { return std::move(_out); }

  void Write(const ValueType& type, const void* value) {
    switch (type.kind) {
      case ValueKind::Bool:
        _out += *static_cast<const bool*>(value) ? "true" : "false";
        break;
      case ValueKind::Integer:
      case ValueKind::Enum:
        // `ReadInteger` returns a signed number, in which a uint64_t above INT64_MAX would turn
        // negative.
        if (!type.isSigned && type.size == 8) {
          _out += IntegerText(*static_cast<const uint64_t*>(value));
        } else {
          _out += IntegerText(ReadInteger(type, value));
        }
        break;
      case ValueKind::Float:
        WriteNumber(type, value);
        break;
      case ValueKind::Text:
        WriteText(*static_cast<const std::string*>(value));
        break;
      case ValueKind::Record:
        WriteRecord(type.record(), value);
        break;
      case ValueKind::List:
        WriteList(type, value);
        break;
      case ValueKind::Optional:
        if (type.count(value)) {
          Write(*type.element(), type.at(const_cast<void*>(value), 0));
        } else {
          _out += "null";
        }
        break;
      case ValueKind::Owned:
        if (void* owned = type.getOwned(value)) {
          WriteRecord(*types::Find(*type.ownedType(value)), owned);
        } else {
          _out += "null";
        }
        break;
      case ValueKind::Reference:
        // The number tells only whether the reference is set, not what it leads to.
        _out += type.getReference(value) ? "{\"instanceID\":1}" : "{\"instanceID\":0}";
        break;
      case ValueKind::BoundEvent:
        _out += "{}";
        break;
    }
  }

 private:
  void WriteNumber(const ValueType& type, const void* value) {
    bool single = type.size == sizeof(float);
    double number = single ? *static_cast<const float*>(value) : *static_cast<const double*>(value);
    // JSON has no notation for infinity or NaN.
    if (!std::isfinite(number)) {
      _out += "null";
      return;
    }
    // Narrowed back so that the float overload is chosen: as a double, 0.1f is
    // 0.100000001490116..., with digits that a float does not need.
    std::string text = single ? PlainNumber(static_cast<float>(number)) : PlainNumber(number);
    // Keeps a whole number recognizable as a float: 3 becomes 3.0, while 1.5 or a text with an
    // exponent stays as it is.
    if (text.find_first_of(".E") == std::string::npos) text += ".0";
    _out += text;
  }

  void WriteText(std::string_view text) { json::AppendText(_out, text); }

  void WriteRecord(const TypeInfo& type, const void* record) {
    if (type.toText && _form == json::Form::General) {
      WriteText(type.toText(record));
      return;
    }
    Open('{');
    bool first = true;
    for (const FieldInfo& field : type.fields) {
      if (_form == json::Form::Fields ? field.role != FieldRole::Authored
                                      : !IsInGeneralForm(field)) {
        continue;
      }
      Next(first);
      WriteText(field.name);
      _out += _pretty ? ": " : ":";
      if (field.get) {
        // A property has no storage to point at, so its getter fills a temporary in raw memory.
        // Units of `max_align_t` keep it aligned, and the extra one covers the rounding: with
        // units of 16 bytes, a value of 24 gets two. `construct` and `destruct` must stay paired
        // around the use.
        std::vector<std::max_align_t> memory(field.type->size / sizeof(std::max_align_t) + 1);
        field.type->construct(memory.data());
        field.get(record, memory.data());
        Write(*field.type, memory.data());
        field.type->destruct(memory.data());
      } else {
        Write(*field.type, static_cast<const char*>(record) + field.offset);
      }
    }
    Close('}', first);
  }

  void WriteList(const ValueType& type, const void* list) {
    Open('[');
    bool first = true;
    size_t count = type.count(list);
    for (size_t i = 0; i < count; ++i) {
      Next(first);
      Write(*type.element(), type.at(const_cast<void*>(list), i));
    }
    Close(']', first);
  }

  void Open(char bracket) {
    _out += bracket;
    ++_depth;
  }
  void Next(bool& first) {
    if (!first) _out += ',';
    first = false;
    NewLine();
  }
  void Close(char bracket, bool empty) {
    --_depth;
    if (!empty) NewLine();
    _out += bracket;
  }
  void NewLine() {
    if (!_pretty) return;
    _out += '\n';
    _out.append(static_cast<size_t>(_depth) * 2, ' ');
  }

  json::Form _form;
  bool _pretty;
  int _depth = 0;
  std::string _out;
};

}  // namespace

// Joins the path with dots, so the parts "items", "[2]" and "price" give "items.[2].price: "
// before the message. It always throws, and callers count on that: they go on as if the check had
// held.
void ValueReader::Fail(const std::string& what) const {
  std::string place;
  for (const std::string& part : _place) place += (place.empty() ? "" : ".") + part;
  throw json::Error(place.empty() ? what : place + ": " + what);
}

// These two ignore the JSON and leave the target as it was.
void ValueReader::ReadReference(const Json&, const ValueType&, void*) {}
void ValueReader::ReadBoundEvent(const Json&, void*) {}

// The list is made on first use, so a form can be registered during static initialization, in
// whatever order the globals are set up.
static std::vector<ValueReader::ShortForm>& ShortForms() {
  static std::vector<ValueReader::ShortForm> s_forms;
  return s_forms;
}
void ValueReader::AddShortForm(ShortForm form) {
  ShortForms().push_back(form);
}

void ValueReader::Read(const Json& json, const ValueType& type, void* value) {
  auto expect = [&](bool fits, const char* what) {
    if (!fits) Fail(std::string("expected ") + what + ", found " + Brief(json));
  };
  switch (type.kind) {
    case ValueKind::Bool:
      expect(json.is_boolean(), "true or false");
      *static_cast<bool*>(value) = json.get<bool>();
      break;
    case ValueKind::Enum:
      if (json.is_string()) {
        const EnumInfo* info = type.enumeration();
        if (!info) Fail("the enumeration has no names: write a number");
        for (const auto& [name, member] : info->members) {
          if (name == json.get_ref<const std::string&>()) {
            // Copies the first bytes of the member's number, which are its low ones on a
            // little-endian machine. The integer branches below rely on the same.
            std::memcpy(value, &member, type.size);
            return;
          }
        }
        Fail(info->name + " has no member " + Brief(json));
      }
      // An enumeration may also be given as a number. It is checked against the size of the type,
      // not against the members.
      [[fallthrough]];
    case ValueKind::Integer: {
      expect(json.is_number_integer(), "a whole number");
      if (json.is_number_unsigned() && !type.isSigned) {
        uint64_t number = json.get<uint64_t>();
        // For one byte, 255 >> 8 is 0 and passes, 256 >> 8 is 1 and fails. The size is tested
        // first because shifting by all 64 bits is undefined.
        if (type.size < 8 && number >> (type.size * 8)) Fail("number out of range");
        std::memcpy(value, &number, type.size);
        return;
      }
      int64_t number = json.get<int64_t>();
      // One signed byte has the limit 128, so -128 to 127 pass. Eight bytes are left out of the
      // shift, which would not fit an int64_t.
      int64_t limit = type.size < 8 ? int64_t{1} << (type.size * 8 - 1) : INT64_MAX;
      if (type.size < 8 && (number < -limit || number >= limit)) Fail("number out of range");
      if (!type.isSigned && number < 0) Fail("number out of range");
      std::memcpy(value, &number, type.size);
      break;
    }
    case ValueKind::Float: {
      expect(json.is_number(), "a number");
      double number = json.get<double>();
      if (type.size == sizeof(float)) {
        *static_cast<float*>(value) = static_cast<float>(number);
      } else {
        *static_cast<double*>(value) = number;
      }
      break;
    }
    case ValueKind::Text:
      if (json.is_null()) {
        static_cast<std::string*>(value)->clear();
        return;
      }
      expect(json.is_string(), "a text");
      *static_cast<std::string*>(value) = json.get_ref<const std::string&>();
      break;
    case ValueKind::Record:
      ReadRecord(json, type.record(), value);
      break;
    case ValueKind::List: {
      if (json.is_null()) {
        type.resize(value, 0);
        return;
      }
      expect(json.is_array(), "a list");
      // Emptied first, so that no element keeps fields of the one it replaces.
      type.resize(value, 0);
      type.resize(value, json.size());
      for (size_t i = 0; i < json.size(); ++i) {
        // The path grows by one part around each nested read, and `Fail` puts it into the message
        // before it throws.
        _place.push_back("[" + std::to_string(i) + "]");
        Read(json[i], *type.element(), type.at(value, i));
        _place.pop_back();
      }
      break;
    }
    case ValueKind::Optional:
      type.resize(value, json.is_null() ? 0 : 1);
      if (!json.is_null()) Read(json, *type.element(), type.at(value, 0));
      break;
    case ValueKind::Owned: {
      if (json.is_null()) {
        type.setOwned(value, nullptr);
        return;
      }
      // The type is named by the text itself or by an object's "$type". A bare name makes the
      // object and reads no fields into it; the object form fills them too. Other kinds of JSON
      // give an empty name.
      std::string name = json.is_string()   ? json.get<std::string>()
                         : json.is_object() ? json.value("$type", std::string())
                                            : std::string();
      const TypeInfo* made = types::Find(name);
      if (!made && json.is_string()) {
        // A text that names no type is offered to the short forms in the order they were added,
        // and the first answer that is not empty is read in its place. A form must not answer with
        // a text that it would expand again, since `Read` calls itself here.
        for (ShortForm form : ShortForms()) {
          if (std::string full = form(name); !full.empty()) {
            return Read(Json::parse(full), type, value);
          }
        }
      }
      if (!made) Fail("unknown type \"" + name + "\"");
      // Has to come before `getOwned`, as it puts the new object in place; a type that the field
      // can't hold is refused.
      if (!type.setOwned(value, made)) Fail(name + " does not fit here");
      if (json.is_object()) ReadRecord(json, *made, type.getOwned(value));
      break;
    }
    case ValueKind::Reference:
      ReadReference(json, type, value);
      break;
    case ValueKind::BoundEvent:
      ReadBoundEvent(json, value);
      break;
  }
}

// Fills the fields by position. Fewer numbers than fields are accepted and the rest keep their
// values: [1, 0, 0] for a `Color` leaves its alpha alone.
void ValueReader::ReadNumbers(const Json& json, const TypeInfo& type, void* record) {
  if (json.size() > type.fields.size()) Fail("too many numbers");
  for (size_t i = 0; i < json.size(); ++i) {
    Read(json[i], *type.fields[i].type, static_cast<char*>(record) + type.fields[i].offset);
  }
}

void ValueReader::ReadRecord(const Json& json, const TypeInfo& type, void* record) {
  // Null leaves the record as it was. In authored data it matches none of the forms below and ends
  // in the "expected a" error.
  if (json.is_null() && _mode != Mode::Authored) return;
  if ((json.is_boolean() || json.is_number()) && type.fromText) {
    // The dumped text is wrapped as a JSON string, so the second call takes the `fromText` branch:
    // the number 5 arrives there as "5".
    return ReadRecord(json.dump(), type, record);
  }
  if (json.is_string() && type.fromText) {
    if (!type.fromText(record, json.get_ref<const std::string&>())) {
      Fail(Brief(json) + " is no " + type.name);
    }
    return;
  }
  if (json.is_array() && type.fromNumbers) {
    ReadNumbers(json, type, record);
    return;
  }
  if (json.is_array() && type.fromList) {
    // A bare list goes into the first field, which therefore must be the list. This branch returns
    // early and so has to call `loaded` itself.
    const FieldInfo& list = type.fields.front();
    Read(json, *list.type, static_cast<char*>(record) + list.offset);
    if (type.loaded) type.loaded(record);
    return;
  }
  if (!json.is_object()) Fail("expected a " + type.name + ", found " + Brief(json));
  for (const auto& [key, member] : json.items()) {
    // Keys with a dollar sign, such as "$type", are directions for the reader and not fields.
    if (key.starts_with('$')) continue;
    const FieldInfo* field = nullptr;
    // General form ignores case and scans to the end, so of two names that differ only in case the
    // later field wins. The other modes want the exact name.
    if (_mode == Mode::General) {
      for (const FieldInfo& f : type.fields) {
        if (IsInGeneralForm(f) && EqualIgnoringCase(f.name, key)) field = &f;
      }
    } else {
      field = type.Field(key);
      // Authored data may leave out the underscore of a private field.
      if (!field && _mode == Mode::Authored) field = type.Field("_" + key);
      // Dropping the field here makes it count as unknown: an error in authored data, skipped in
      // the Fields form.
      if (field && field->role != FieldRole::Authored) field = nullptr;
    }
    if (!field) {
      if (_mode == Mode::Authored) Fail(type.name + " has no field \"" + key + "\"");
      continue;
    }
    // A property without a setter is skipped before its value is looked at, so even a value of the
    // wrong kind does no harm.
    if (field->role == FieldRole::Property && !field->set) continue;
    _place.push_back(key);
    if (field->role == FieldRole::Property) {
      std::vector<std::max_align_t> memory(field->type->size / sizeof(std::max_align_t) + 1);
      field->type->construct(memory.data());
      Read(member, *field->type, memory.data());
      field->set(record, memory.data());
      field->type->destruct(memory.data());
    } else {
      Read(member, *field->type, static_cast<char*>(record) + field->offset);
    }
    _place.pop_back();
  }
  // Runs after the last member, when all fields are in place. Records read from text or numbers
  // have returned earlier, without this call.
  if (type.loaded && !type.isComponent && !type.isAsset) type.loaded(record);
}

namespace json {

// Never throws for bad syntax: text that is malformed or too deep gives a discarded value, which
// the caller has to test for.
nlohmann::ordered_json ParseOutside(std::string_view text) {
  using Parsed = nlohmann::ordered_json;
  if (IsTooDeep(text)) return Parsed::value_t::discarded;
  return Parsed::parse(text, nullptr, /*allow_exceptions=*/false);
}

// Copies runs of plain characters in one go. `escape` appends the pending run, then the
// replacement, and moves `plain` behind what was replaced. For a"b the quote at 1 flushes a, adds
// \" and sets `plain` to 2, so the last append brings b.
void AppendText(std::string& out, std::string_view text) {
  constexpr char kHex[] = "0123456789abcdef";
  out += '"';
  size_t plain = 0;  // where the characters begin that are still to be copied
  auto escape = [&](size_t at, size_t length, std::string_view with) {
    out.append(text, plain, at - plain);
    out += with;
    plain = at + length;
  };
  for (size_t i = 0; i < text.size(); ++i) {
    unsigned char c = static_cast<unsigned char>(text[i]);
    if (c >= 0x20 && c < 0x80 && c != '"' && c != '\\') continue;
    if (c >= 0x80) {
      std::string_view rest = text.substr(i);
      char32_t codePoint = TakeCodePoint(rest);
      // `TakeCodePoint` shortens `rest` by what it read, and the difference is the length in
      // bytes. It also tells a broken byte, with length 1, from a real U+FFFD, which takes three.
      size_t length = text.size() - i - rest.size();
      // These three end a line in some readers.
      if (codePoint == 0x85) escape(i, length, "\\u0085");
      if (codePoint == 0x2028) escape(i, length, "\\u2028");
      if (codePoint == 0x2029) escape(i, length, "\\u2029");
      // A broken byte would make the whole text unreadable.
      if (codePoint == 0xFFFD && length == 1) escape(i, length, "\xEF\xBF\xBD");
      // The loop's own ++i adds the last byte.
      i += length - 1;
      continue;
    }
    switch (c) {
      case '"':
        escape(i, 1, "\\\"");
        break;
      case '\\':
        escape(i, 1, "\\\\");
        break;
      case '\n':
        escape(i, 1, "\\n");
        break;
      case '\r':
        escape(i, 1, "\\r");
        break;
      case '\t':
        escape(i, 1, "\\t");
        break;
      case '\b':
        escape(i, 1, "\\b");
        break;
      case '\f':
        escape(i, 1, "\\f");
        break;
      default: {
        const char code[] = {'\\', 'u', '0', '0', kHex[c >> 4], kHex[c & 15]};
        escape(i, 1, {code, sizeof(code)});
      }
    }
  }
  out.append(text, plain);
  out += '"';
}

std::string Write(Form form, const ValueType& type, const void* value, bool pretty) {
  types::Describe();
  Writer writer(form, pretty);
  writer.Write(type, value);
  return writer.Take();
}

bool Read(Form form, const ValueType& type, void* value, std::string_view text) {
  types::Describe();
  // Empty text is no error: the value stays untouched and the caller learns of it by the false.
  // Malformed text throws.
  if (text.empty()) return false;
  if (IsTooDeep(text)) throw Error("the text is nested too deeply");
  Json parsed;
  try {
    parsed = Json::parse(text);
  } catch (const Json::parse_error& e) {
    throw Error("the text is no JSON from byte " + IntegerText(static_cast<int64_t>(e.byte)) +
                " on");
  }
  ValueReader reader(form == Form::Fields ? ValueReader::Mode::Fields : ValueReader::Mode::General);
  try {
    reader.Read(parsed, type, value);
  } catch (const Json::exception& e) {
    throw Error(e.what());
  }
  return true;
}

}  // namespace json
}  // namespace engine
