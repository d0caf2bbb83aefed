/*
 * Covers the save system from the moment a value changes to the moment a later start reads it.
 * Values are set through SaveManager or a PersistentVariable, kept as text in the schema's
 * variables and written as a JSON list of records to the preference "CollectionN". The fixture
 * authors a schema of two collections, and the tests then play time, restart or kill the run and
 * compare the stored text. They also cover damaged stores, backups, the older layout and
 * operations that arrive as JSON.
 */
#include "framework/save/SaveManager.h"

#include <gmock/gmock.h>

#include "AuthoredGame.h"
#include "framework/save/PersistentVariable.h"
#include "framework/save/SaveController.h"

namespace framework {
namespace {

using engine::DateTime;
using engine::LogCapture;
using engine::LogLevel;
using testing::ElementsAre;

struct Quest {
  int step = 0;
  std::string title;
};
// The field names become the keys of the stored JSON, as in {"step":3,"title":"Soup"}.
ENGINE_TYPE(Quest) {
  type.Field("step", &Quest::step);
  type.Field("title", &Quest::title);
}

// The first two ids repeat those of Level and Name in the schema below; kStranger is declared
// nowhere.
constexpr const char* kLevel = "11111111-0000-4000-8000-0000000000aa";
constexpr const char* kName = "22222222-0000-4000-8000-0000000000aa";
constexpr const char* kStranger = "99999999-0000-4000-8000-000000000000";

class Save : public AuthoredGame {
 protected:
  Save() {
    Author("SaveManager/CollectionsNew", R"({"$type": "SaveController", "collections": [
      {"name": "System", "variables": [
        {"name": "Level", "type": "Int", "default": "1", "id": "11111111-0000-4000-8000-0000000000aa"},
        {"name": "Name", "type": "String", "id": "22222222-0000-4000-8000-0000000000aa"},
        {"name": "Coins", "type": "Double", "default": "0", "id": "33333333-0000-4000-8000-0000000000aa"},
        {"name": "Music", "type": "Bool", "default": "True", "id": "44444444-0000-4000-8000-0000000000aa"}]},
      {"name": "Story", "variables": [
        {"name": "Seen", "type": "DateTime", "default": "", "id": "55555555-0000-4000-8000-0000000000aa"},
        {"name": "Quest", "type": "Null", "id": "66666666-0000-4000-8000-0000000000aa"},
        {"name": "Speed", "type": "Float", "default": "1", "id": "77777777-0000-4000-8000-0000000000aa"}]}]})");
  }

  std::string Stored() { return platform->preferences.GetText("CollectionN"); }
  // Gives the text as it is held, without conversion, so tests can see content that a typed read
  // would replace by the default.
  std::string Text(std::string_view index) {
    return SaveManager::GetPersistentVariableBase(index)->Value();
  }
  // The value is inserted as raw JSON: strings bring their own quotes, and null can be written
  // too.
  std::string Record(const std::string& value, const std::string& id) {
    return "{\"value\":" + value + ",\"IdVariable\":\"" + id + "\"}";
  }
};

TEST_F(Save, WritesOnceThreeSecondsAfterTheLastChange) {
  // A variable that was never set has no record, so the first save is an empty list.
  SaveManager::Initialize();
  EXPECT_EQ(Stored(), "[]");
  SaveManager::SetPersistentVariable("System:Name", "A");
  Play(1);
  // The second change restarts the wait: it comes at second 1, so nothing is stored at 3.9 and the
  // save is there at 4.1. Quotes, the line break and U+2028 are stored as escapes, while the
  // umlaut stays as it is.
  SaveManager::SetPersistentVariable("System:Name", "Ann \"Ä\"\n\xE2\x80\xA8");
  Play(2.9);
  EXPECT_EQ(Stored(), "[]");
  Play(0.2);
  EXPECT_EQ(Stored(), "[" + Record(R"("Ann \"Ä\"\n\u2028")", kName) + "]");
  EXPECT_FALSE(SaveController::Dirty());
}

TEST_F(Save, WritesInTimeWhenThereIsNoQuiet) {
  SaveManager::Initialize();
  // A change every second never leaves three quiet seconds. The store is still empty after 4
  // seconds, but after 5 it must hold the latest value, so steady changes cannot put off a save
  // for ever.
  for (int second = 0; second < 5; ++second) {
    EXPECT_EQ(Stored(), "[]");
    SaveManager::SetPersistentVariable("System:Level", second);
    Play(1);
  }
  EXPECT_EQ(Stored(), "[" + Record("\"4\"", kLevel) + "]");
}

TEST_F(Save, WritesWhatMattersAsSoonAsItsFrameHasEnded) {
  // The request comes before the change and still covers it, because the write happens at the end
  // of the frame. It holds for that frame alone: the change to 3 stays unsaved after the next one.
  SaveManager::SaveThisFrame();
  SaveManager::SetPersistentVariable("System:Level", 2);
  EXPECT_EQ(Stored(), "[]");
  Frame();
  EXPECT_EQ(Stored(), "[" + Record("\"2\"", kLevel) + "]");
  SaveManager::SetPersistentVariable("System:Level", 3);
  Frame();
  EXPECT_TRUE(SaveController::Dirty());
}

TEST_F(Save, WritesAtOnceWhenThePlayerMayNotComeBack) {
  void (*leave[])(engine::GameRun&) = {
      [](engine::GameRun& run) { run.Pause(true); },
      [](engine::GameRun& run) { run.Focus(false); },
      [](engine::GameRun& run) { run.Quit(); },
  };
  int level = 1;
  for (auto how : leave) {
    SaveManager::SetPersistentVariable("System:Level", ++level);
    // Coming back must not write, otherwise the step below would prove nothing about leaving.
    run->Pause(false);
    run->Focus(true);
    EXPECT_TRUE(SaveController::Dirty());
    how(*run);
    platform->preferences.Flush();
    // After the kill the level can only come from the store, so it shows that leaving wrote it.
    Kill();
    EXPECT_EQ(SaveManager::GetPersistentVariable<int>("System:Level"), level);
  }
}

TEST_F(Save, NeverWritesBeforeItHasRead) {
  std::string before = "[" + Record("\"5\"", kLevel) + "]";
  platform->preferences.SetText("CollectionN", before);
  // Nothing has been read yet, so writing now would replace the player's record with an empty
  // list.
  SaveManager::Serialize();
  EXPECT_EQ(Stored(), before);
  StartAgain();
  // The first access after the restart is a change. The store must be read before it is applied,
  // or the record of Level would be missing from the next save.
  SaveController::SetVariableValue(*Guid::Parse(kName), "A");
  Play(4);
  EXPECT_EQ(Stored(), "[" + Record("\"5\"", kLevel) + "," + Record("\"A\"", kName) + "]");
}

TEST_F(Save, KeepsEveryTypeAcrossStarts) {
  // These handles name their variable by collection and name, so they stay usable after the
  // restart below and then find the newly loaded values.
  PersistentVariable<double> coins{"System", "Coins"};
  PersistentVariable<DateTime> seen{"Story", "Seen"};
  PersistentVariable<std::optional<Quest>> quest{"Story", "Quest"};
  PersistentVariable<bool> music{"System", "Music"};
  EXPECT_TRUE(music.Value());
  EXPECT_EQ(seen.Value(), DateTime());
  EXPECT_FALSE(quest.Value());

  // The added ticks are 100 nanoseconds each, so 1234567 of them are the seven decimals .1234567,
  // and none may be lost in the text.
  DateTime moment = DateTime(2026, 3, 7, 9, 5, 30) + engine::TimeSpan(1234567);
  // The sum is 0.30000000000000004 as a double. The text keeps fewer digits, so exactly 0.3 comes
  // back after the restart.
  coins.SetValue(0.1 + 0.2);
  seen.SetValue(moment);
  quest.SetValue(Quest{3, "Soup"});
  music.SetValue(false);
  EXPECT_EQ(seen.ToText(), "2026-03-07 09:05:30.1234567");
  EXPECT_EQ(quest.ToText(), R"({"step":3,"title":"Soup"})");
  EXPECT_EQ(music.ToText(), "False");
  SaveManager::Serialize();
  StartAgain();
  EXPECT_EQ(coins.Value(), 0.3);
  EXPECT_EQ(seen.Value(), moment);
  EXPECT_EQ(quest.Value()->title, "Soup");
  EXPECT_FALSE(music.Value());
  EXPECT_EQ(*coins.Body()->GetValue().As<double>(), 0.3);
  EXPECT_EQ(*seen.Body()->GetValue().As<DateTime>(), moment);
  // A variable of type Null does not know what it holds, so the caller has to name the type to
  // read.
  EXPECT_EQ(quest.Body()->GetValue(engine::ValueTypeOf<Quest>()).As<Quest>()->step, 3);
  quest.SetValue(std::nullopt);
  EXPECT_EQ(quest.ToText(), "");
}

TEST_F(Save, ConvertsValuesOfOtherTypesOrLeavesTheVariable) {
  struct {
    std::function<void()> write;
    const char* index;
    const char* text;
  } cases[] = {
      {[] { SaveManager::SetPersistentVariable("System:Level", 2.5); }, "System:Level", "2"},
      {[] { SaveManager::SetPersistentVariable("System:Level", true); }, "System:Level", "1"},
      {[] { SaveManager::SetPersistentVariable("Story:Speed", 5); }, "Story:Speed", "5"},
      {[] { SaveManager::SetPersistentVariable("System:Level", "7"); }, "System:Level", "7"},
      {[] { SaveManager::SetPersistentVariable("System:Level", 1e12); }, "System:Level", "7"},
      {[] { SaveManager::SetPersistentVariable("System:Level", DateTime()); }, "System:Level", "7"},
      {[] { SaveManager::SetPersistentVariable("System:Level", Quest()); }, "System:Level", "7"},
  };
  for (const auto& c : cases) {
    LogCapture log;
    c.write();
    EXPECT_EQ(Text(c.index), c.text);
  }
  LogCapture log;
  SaveManager::SetPersistentVariable("System:Level", DateTime());
  EXPECT_THAT(log.Texts(LogLevel::Error), ElementsAre("Invalid Cast in Level!!!"));
}

TEST_F(Save, ReadsUnsuitableTextAsTheDefault) {
  SaveManager::GetPersistentVariableBase("System:Level")->SetValueText("many");
  LogCapture log;
  // The declared default 1 wins over the caller's 9, which counts only for a variable that is not
  // declared. The unsuitable text itself stays in place.
  EXPECT_EQ(SaveManager::GetPersistentVariable<int>("System:Level", 9), 1);
  EXPECT_EQ(Text("System:Level"), "many");
  EXPECT_EQ(log.Texts(LogLevel::Error).size(), 1u);
  bool isDefault = false;
  EXPECT_EQ(SaveManager::GetPersistentVariable<int>("System:Nothing", 9, &isDefault), 9);
  EXPECT_TRUE(isDefault);
}

TEST_F(Save, CarriesUnknownRecordsAlong) {
  // The first record has an unknown id and the second a null value. Both must be written back
  // unchanged and in their order, with the new record after them.
  std::string before = "[" + Record("\"5\"", kStranger) + "," + Record("null", kLevel);
  platform->preferences.SetText("CollectionN", before + "]");
  EXPECT_EQ(SaveManager::GetPersistentVariable<int>("System:Level"), 1);
  SaveManager::SetPersistentVariable("System:Name", "B");
  SaveManager::Serialize();
  EXPECT_EQ(Stored(), before + "," + Record("\"B\"", kName) + "]");
}

TEST_F(Save, SalvagesADamagedStoreAndKeepsItAside) {
  // The first text breaks off inside its last record, the second has a broken record before two
  // whole ones, and the third holds none. The stranger's value contains a brace, a bracket and a
  // quote, so a search for records must not take characters inside strings for structure.
  const std::string damaged[] = {
      "[" + Record("\"8\"", kLevel) + "," + Record("\"{[\\\"\"", kStranger) + ",{\"value\":\"br",
      "[{\"value\":\"x\",\"IdVar#\xFF" + Record("\"{[\\\"\"", kStranger) + "," +
          Record("\"8\"", kLevel) + "]",
      "garbage",
  };
  int number = 0;
  for (const std::string& text : damaged) {
    platform->preferences.SetText("CollectionN", text);
    StartAgain();
    LogCapture log;
    EXPECT_EQ(SaveManager::GetPersistentVariable<int>("System:Level"), text == "garbage" ? 1 : 8);
    EXPECT_EQ(log.Texts(LogLevel::Error).size(), 1u);
    // The number rises with each damaged store, so an earlier copy is not overwritten by a later
    // one.
    std::string aside = "CollectionN_Damaged" + std::to_string(++number);
    EXPECT_EQ(platform->preferences.GetText(aside), text);
    if (text != "garbage") EXPECT_THAT(Stored(), testing::HasSubstr(kStranger));
  }
}

TEST_F(Save, StoresBrokenTextSoThatItLoads) {
  // The byte C3 begins a two-byte UTF-8 character whose second byte is missing. It comes back as
  // the replacement character U+FFFD, and loading has nothing to report.
  SaveManager::SetPersistentVariable("System:Name", std::string("J\xC3"));
  SaveManager::Serialize();
  StartAgain();
  LogCapture log;
  EXPECT_EQ(SaveManager::GetPersistentVariable<std::string>("System:Name"), "J\xEF\xBF\xBD");
  EXPECT_TRUE(log.Lines().empty());
}

TEST_F(Save, RestoresBackupsAndRefusesOtherTexts) {
  SaveManager::SetPersistentVariable("System:Level", 5);
  SaveManager::Serialize();
  std::string backup = SaveManager::MakeBackup();
  SaveManager::SetPersistentVariable("System:Level", 6);
  // A backup holds the last written state, so the unsaved 6 does not appear in it.
  EXPECT_EQ(SaveManager::MakeBackup(), backup);

  std::string events;
  SaveManager::OnDeserializeSave().Add(nullptr, [&] { events += "read "; });
  SaveManager::OnSaveRestoreBackUp().Add(nullptr, [&] { events += "restored"; });
  LogCapture log;
  // A refused text must change nothing: neither the unsaved 6 nor the store, and no event may be
  // raised. The fourth one is a valid list, but its record has no id.
  for (const char* text : {"", "{}", "[1]", "[{\"value\":\"1\"}]", "[", "null"}) {
    EXPECT_FALSE(SaveManager::RestoreBackup(text)) << text;
  }
  EXPECT_EQ(SaveManager::GetPersistentVariable<int>("System:Level"), 6);
  EXPECT_EQ(Stored(), backup);
  EXPECT_EQ(events, "");

  EXPECT_TRUE(SaveManager::RestoreBackup(backup));
  EXPECT_EQ(events, "read restored");
  EXPECT_EQ(SaveManager::GetPersistentVariable<int>("System:Level"), 5);
  // One usable record is enough to accept a list, whereas "[1]" above has none. An empty list is
  // accepted as well and puts the defaults back.
  std::string odd = "[7," + Record("\"8\"", kLevel) + "]";
  EXPECT_TRUE(SaveManager::RestoreBackup(odd)) << "a save carries odd elements along";
  EXPECT_EQ(SaveManager::GetPersistentVariable<int>("System:Level"), 8);
  EXPECT_TRUE(SaveManager::RestoreBackup("[]"));
  EXPECT_EQ(SaveManager::GetPersistentVariable<int>("System:Level"), 1);
}

TEST_F(Save, StartsAnewAfterAllPreferencesAreGone) {
  SaveManager::SetPersistentVariable("System:Level", 5);
  // The pending save has to be stopped before the preferences are deleted, or it could write the
  // old 5 again. Playing 4 seconds goes past the delay and shows that nothing returns.
  SaveController::StopSaveTimer();
  platform->preferences.DeleteAll();
  SaveManager::RestartCollection();
  Play(4);
  EXPECT_EQ(Stored(), "[]");
  EXPECT_EQ(SaveManager::GetPersistentVariable<int>("System:Level"), 1);
}

TEST_F(Save, TakesOverTheFirstLayout) {
  // This asset maps old names to ids of the new schema through parallel lists of keys and values:
  // "Inn:Stars" leads to Level, so its old 12 ends up there. "Gone" and "Pond" have no entry and
  // are only logged.
  Author("SaveManager/Collections", R"({"$type": "OldSave", "DataBase": {
    "m_keys": ["Inn"], "m_values": [{"Collection": {"m_keys": ["Stars", "Motto"], "m_values": [
      {"idData": "11111111-0000-4000-8000-0000000000aa"},
      {"idData": "22222222-0000-4000-8000-0000000000aa"}]}}]}})");
  std::string old = R"({"DataBase":{"m_keys":["Inn","Pond"],"m_values":[
    {"Collection":{"m_keys":["Stars","Gone"],"m_values":[{"Type":0,"defaultData":"12"},{"defaultData":"x"}]}},
    {"Collection":{"m_keys":["Fish"],"m_values":[{"defaultData":"3"}]}}]}})";
  platform->preferences.SetText("Collection", old);
  LogCapture log;
  SaveManager::Initialize();
  EXPECT_TRUE(log.Has(LogLevel::Info, "The Variable \"Inn:Gone\" don't exist in NewCollection"));
  EXPECT_TRUE(log.Has(LogLevel::Info, "The Collection \"Pond:Fish\" don't exist"));
  // No time has passed since Initialize, so the values taken over must already be stored when the
  // run is killed.
  Kill();
  EXPECT_EQ(SaveManager::GetPersistentVariable<int>("System:Level"), 12);
  EXPECT_FALSE(SaveManager::CheckCollection());
  EXPECT_EQ(platform->preferences.GetText("OldCollection"), old);

  // An old text that cannot be read leaves the current values alone and stays where it is, so
  // CheckCollection still finds it.
  platform->preferences.SetText("Collection", "{\"DataBase\":");
  StartAgain();
  EXPECT_EQ(SaveManager::GetPersistentVariable<int>("System:Level"), 12);
  EXPECT_TRUE(SaveManager::CheckCollection());
}

TEST_F(Save, AppliesOperationsFromOutsideAndSkipsNonsense) {
  struct {
    const char* index;
    const char* before;
    VarOperations operation;
    const char* operand;
    const char* after;
  } cases[] = {
      {"System:Level", "5", VarOperations::Addition, "2.5", "7"},
      {"System:Coins", "5", VarOperations::Addition, "2.5", "7.5"},
      {"System:Level", "-7", VarOperations::Modulus, "3", "-1"},
      {"System:Coins", "9", VarOperations::Floor, "2", "3"},
      {"System:Level", "5", VarOperations::Negation, "", "-5"},
      {"System:Music", "False", VarOperations::Negation, "", "True"},
      {"System:Name", "Ann", VarOperations::Negation, "", "Ann"},
      {"System:Name", "Ann", VarOperations::Reset, "", ""},
      {"System:Level", "5", VarOperations::Assign, "x", "x"},
      {"System:Level", "5", VarOperations::Division, "0", "5"},
      {"System:Coins", "5", VarOperations::Division, "0", "5"},
      {"System:Level", "5", VarOperations::Multiplication, "1E+12", "5"},
      {"System:Level", "-2147483648", VarOperations::Negation, "", "-2147483648"},
      {"System:Coins", "5", VarOperations::Addition, "lots", "5"},
  };
  LogCapture log;
  for (const auto& c : cases) {
    VariableBase* variable = SaveManager::GetPersistentVariableBase(c.index);
    variable->SetValueText(c.before);
    SaveManager::ApplyOperation(*variable, {variable->StringIdVariable(), c.operand, c.operation});
    EXPECT_EQ(variable->Value(), c.after) << c.index << engine::EnumName(c.operation) << c.operand;
  }
  // The entry with the id "who" is skipped without stopping the next. That one is found despite
  // its capitals, and operation 0 replaces the value with 40.
  SaveManager::JSONAssimilation(R"({"Variables":[{"idVariable":"who","value":"1","operation":2},
    {"idVariable":"11111111-0000-4000-8000-0000000000AA","value":"40","operation":0}]})");
  EXPECT_EQ(Text("System:Level"), "40");
  SaveManager::JSONAssimilation("{\"Variables\":7}");
  EXPECT_EQ(Text("System:Level"), "40");
}

TEST_F(Save, FindsVariablesAsDevelopersType) {
  EXPECT_THAT(SaveManager::GetPersistentVariableMatchWith("sto", true),
              ElementsAre("Story:Seen", "Story:Quest", "Story:Speed"));
  // Case does not matter, and the part after the colon may stand inside the name: Level and Name
  // contain an e, Coins and Music do not.
  EXPECT_THAT(SaveManager::GetPersistentVariableMatchWith("system:e", false),
              ElementsAre("System:Level", "System:Name"));
  EXPECT_THAT(SaveManager::GetPersistentVariableMatchWith("S", true, engine::ValueTypeOf<float>()),
              ElementsAre("Story:Speed"));
  EXPECT_TRUE(SaveManager::ExistPersistentVariable(kLevel));
  // Text is compared literally, so capitals miss. A parsed Guid has no spelling, so braces and
  // capitals do no harm there.
  EXPECT_FALSE(SaveManager::ExistPersistentVariable("11111111-0000-4000-8000-0000000000AA"));
  EXPECT_TRUE(
      SaveManager::ExistPersistentVariable(*Guid::Parse("{11111111-0000-4000-8000-0000000000AA}")));
}

TEST_F(Save, ReadsWhatIsNoNumberAsTheDefault) {
  // These may parse as floating-point values, but a variable must not hand out anything that is
  // not finite; 1E+999 is far beyond the range of a float.
  for (const char* text : {"NaN", "-Infinity", "1E+999"}) {
    SaveManager::GetPersistentVariableBase("Story:Speed")->SetValueText(text);
    LogCapture log;
    EXPECT_EQ(SaveManager::GetPersistentVariable<float>("Story:Speed"), 1) << text;
  }
}

}  // namespace
}  // namespace framework
