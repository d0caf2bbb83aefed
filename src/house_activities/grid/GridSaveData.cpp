/*
 * Turns the saved layout from Base64 and JSON into records, and rescues what it can from a damaged
 * file. Load tries a strict decode and parse first, and only then goes record by record. Records
 * built from a holder copy its cell and mirroring, so they must be refreshed after it changes.
 */
#include "house_activities/grid/GridSaveData.h"

#include <algorithm>

#include "engine/app/Platform.h"
#include "engine/core/Json.h"
#include "engine/platform/Base64.h"
#include "engine/platform/Log.h"
#include "toolkit/records/SimpleSave.h"

namespace house_activities {

namespace json = engine::json;

ENGINE_TYPE(GridSaveCell) {
  ENGINE_FIELDS(x, y, z);
}
ENGINE_TYPE(GridShapeInfo) {
  // Holder isn't stored, so a record just read has none. Salvage relies on ID being written first.
  ENGINE_FIELDS(ID, OriginCell, Orientation);
}
ENGINE_TYPE(GridSaveData) {
  ENGINE_FIELDS(Furniture);
}

namespace {

template <class T>
std::optional<T> Parse(std::string_view text) {
  try {
    return json::FromGeneral<T>(text);
  } catch (const json::Error&) {
    return std::nullopt;
  }
}

// With any character that doesn't belong there replaced, so that the others still count.
std::optional<std::string> DecodeDamaged(std::string text) {
  constexpr std::string_view kAlphabet =
      "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
  while (!text.empty() && text.back() == '=') text.pop_back();
  for (char& c : text) {
    // Replaced and not removed, since every character carries six bits and a missing one would
    // shift all that follow. One bad character spoils at most two bytes.
    if (kAlphabet.find(c) == std::string_view::npos) c = 'A';
  }
  // Only whole groups of four are decoded: 10 characters become 8, which give 6 bytes.
  text.resize(text.size() / 4 * 4);
  return engine::FromBase64(text);
}

// The records that are still whole.
GridSaveData Salvage(std::string_view text) {
  constexpr std::string_view kStart = R"({"ID":)";
  GridSaveData data;
  for (size_t at = text.find(kStart); at != std::string_view::npos;) {
    size_t next = text.find(kStart, at + 1);
    std::string_view record = text.substr(at, next == std::string_view::npos ? next : next - at);
    size_t cell = record.find('}');
    // The first brace closes OriginCell and the second the record, as in
    // {"ID":"a","OriginCell":{"x":2,"y":0,"z":0},"Orientation":1}.
    size_t end = cell == std::string_view::npos ? cell : record.find('}', cell + 1);
    if (end != std::string_view::npos) {
      if (auto info = Parse<GridShapeInfo>(record.substr(0, end + 1))) {
        data.Furniture.push_back(*std::move(info));
      }
    }
    at = next;
  }
  return data;
}

}  // namespace

GridShapeInfo::GridShapeInfo(GridFurnitureHolder* holder)
    : Holder(holder), ID(holder->CurrentSkin()->Id()) {
  RefreshInstanceProperties();
}

void GridShapeInfo::RefreshInstanceProperties() {
  OriginCell = {Holder->OriginCell().x, Holder->OriginCell().y, 0};
  Orientation = Holder->IsFlipped() ? -1 : 1;
}

void GridSaveData::RefreshFurniture(const GridFurnitureHolder* holder) {
  for (GridShapeInfo& info : Furniture) {
    if (info.Holder.Get() == holder) info.RefreshInstanceProperties();
  }
}

GridSaveData GridSaveData::Load(const std::string& path) {
  std::optional<std::string> text = toolkit::SimpleSave::Stored(path);
  if (!text || text->empty()) return {};

  std::optional<std::string> whole = engine::FromBase64(*text);
  std::optional<GridSaveData> data = whole ? Parse<GridSaveData>(*whole) : std::nullopt;
  if (!data) data = Salvage(whole ? *whole : DecodeDamaged(*text).value_or(""));
  // Writing the data again must give the same text; any difference means that something would be
  // lost at the next save.
  if (!whole || json::ToGeneral(*data) != *whole) {
    std::string kept = path + ".kept";
    engine::Log::Error("{} holds more than can be read; it is kept as {}", path, kept);
    if (!engine::Platform::Current().files.Write(kept, *text))
      engine::Log::Error("{} can't be written", kept);
  }
  return *std::move(data);
}

}  // namespace house_activities
