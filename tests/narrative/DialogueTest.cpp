// Plays as their authors write them.
#include "framework/save/SaveManager.h"
#include "framework/texts/Localization.h"
#include "narrative/DialogueGame.h"
#include "narrative/dialogue/SubstituteText.h"

namespace narrative {
namespace {

class DialogueTest : public DialogueGame {};

TEST_F(DialogueTest, WritesALineAndGoesOnWithTheTap) {
  // Two speakers, so that the name in the dialog tells which line is current.
  Flowchart* play = Play(R"("Rosie happy: One two three four five.", "Pepper: Six.")");
  auto* dialog = engine::FindFirst<flowkit::SayDialog>();
  ASSERT_TRUE(dialog);
  ASSERT_EQ(dialog->NameText()->Text(), "Rosie");
  EXPECT_TRUE(dialog->CharacterImage()->sprite->Path().ends_with("happy1"));
  std::string begun = Shown();
  // After a tenth of a second the text must be a beginning of the line, and a short one: under 12
  // of its 24 characters. The first tap therefore still has something to complete.
  EXPECT_TRUE(std::string("One two three four five.").starts_with(begun) && begun.size() < 12);
  TapAnywhere();
  EXPECT_EQ(Shown(), "One two three four five.") << "the first tap shows the rest";
  TapAnywhere();
  EXPECT_EQ(dialog->NameText()->Text(), "Pepper");
  Wait(1);
  EXPECT_EQ(Shown(), "Six.");
  EXPECT_TRUE(play->IsPlaying()) << "it waits for the player";
  // "Six." was written out during the second before, so a single tap ends the play.
  TapAnywhere();
  EXPECT_FALSE(play->IsPlaying());
  Wait(0.5);
  EXPECT_FALSE(dialog->Owner()->IsActive());
}

TEST_F(DialogueTest, LeadsWhereThePlayerChooses) {
  // Both choices end at the same line: "Rich" jumps back to "More" when it is done. With 9 coins
  // the condition fails, so the second button leads to "Poor." and then to "More."
  Flowchart* play = Play(
      R"("? More? -> More", "? Rich -> Rich", "= More", "Rosie: More.", "= Rich",
         "if Coins >= 10", "Rosie: Rich.", "else", "Rosie: Poor.", "end", "-> More")",
      R"("Coins = 9")");
  auto buttons = flowkit::MenuDialog::GetMenuDialog()->CachedButtons();
  ASSERT_EQ(buttons.size(), 2u);
  EXPECT_TRUE(play->IsPlaying());
  buttons[1]->Click();
  Wait(1);
  EXPECT_EQ(Shown(), "Poor.");
  TapAnywhere();
  Wait(1);
  EXPECT_EQ(Shown(), "More.");
  EXPECT_FALSE(engine::FindFirst<flowkit::MenuDialog>());
}

// Whoever writes a play is told where it is wrong, and the player notices nothing.
TEST_F(DialogueTest, NamesFaultsWithTheirPlaceAndGoesOn) {
  // Has to exist before the play runs, or the faults logged on the way would be missed.
  engine::LogCapture log;
  Play(R"("Nobody: Hm?", "Rosie: NO_SUCH_TEXT {$nothing}", "Rosie angry: Yes.", "? Well -> Nowhere",
          "if Unknown", "end", "-> Nowhere", "Rosie: End.")");
  // Places count from 0 and include every entry of the list, even "end". That is why the last jump
  // is play[6].
  for (const char* fault : {"play[0] (Nobody: \"Hm?\"): there is no character \"Nobody\"",
                            "play[1]", "there is no variable \"nothing\"", "play[2]",
                            "no portrait \"angry\"", "play[3]", "there is no block \"Nowhere\"",
                            "play[4]", "there is no variable \"Unknown\"", "play[6]"}) {
    EXPECT_TRUE(log.Has(LogLevel::Error, fault)) << fault;
  }
  EXPECT_TRUE(log.Has(LogLevel::Error, "templates/Play1.json"));
  // Enough taps for the lines that still appear in spite of their faults. The choice that leads
  // nowhere can leave its menu open, and switching that off lets the play reach its last line.
  for (int i = 0; i < 6; ++i) TapAnywhere();
  engine::Ref<flowkit::MenuDialog> menu = engine::FindFirst<flowkit::MenuDialog>();
  if (menu) menu->Owner()->SetActive(false);
  Wait(1);
  EXPECT_EQ(Shown(), "End.");
}

TEST_F(DialogueTest, EndsWhatWouldNeverEnd) {
  engine::LogCapture log;
  // Two blocks that jump to each other with nothing to wait for between them. The flowchart must
  // notice this by itself, or Play would never return.
  Flowchart* play = Play(R"("= A", "-> B", "= B", "-> A")");
  EXPECT_FALSE(play->IsPlaying());
  EXPECT_TRUE(log.Has(LogLevel::Error, "goes round"));

  // A dialog that is taken away leaves nobody waiting.
  play = Play(R"("Rosie: Gone.", {"$type": "SetVariable", "variable": "Over", "value": "True"})",
              R"("Over = False")");
  // Switching the dialog off counts as the end of its line, so the next step runs and sets "Over".
  engine::FindFirst<flowkit::SayDialog>()->Owner()->SetActive(false);
  Wait(0.1);
  EXPECT_TRUE(play->GetValue<bool>("Over"));
}

TEST_F(DialogueTest, FillsTokens) {
  framework::SaveManager::SetPersistentVariable("System:Level", 4);
  // Persistent variables are addressed in a text by their id, not by their name, so the token is
  // built from it.
  std::string level =
      framework::SaveManager::GetPersistentVariableBase("System:Level")->StringIdVariable();
  // RING contains itself, and OUTER contains a text of the game, which shows that tokens inside a
  // filled text are filled as well.
  std::ofstream(folder.path + "/assets/data/Localization/Ring.json")
      << R"({"$type": "LocalizationSheet", "rows": [["RING", "a{%RING}"], ["OUTER", "<{%GUIDE_GO}>"]]})";
  // An empty play, needed only for the variables that the tokens look up.
  Flowchart* play = Play("", R"("Coins = 7", "Public Shared = 8")");
  struct Case {
    std::string text, result;
  };
  engine::LogCapture log;
  // A key may be closed with or without a second percent sign. What has no proper name, such as
  // {$}, stays as it is, while a name that isn't found comes back in square brackets. That happens
  // to "Shared" too, although the play declares it as Public.
  for (const Case& c : std::vector<Case>{
           {"plain {% x} {$}", "plain {% x} {$}"},
           {"{%GUIDE_GO} {%GUIDE_GO%}", "Let's go Let's go"},
           {"{%OUTER}", "<Let's go>"},
           {"{$Coins} and {$Coins}", "7 and 7"},
           {"{$Shared}", "[$Shared]"},
           {"{%NO_KEY} {$no}", "[%NO_KEY] [$no]"},
           {"{$" + level + "}", "4"},
           {"{$00000000-0000-4000-8000-000000000000}", "[$00000000-0000-4000-8000-000000000000]"},
       }) {
    EXPECT_EQ(SubstituteText::SubstituteVariables(c.text, play), c.result) << c.text;
  }
  // Each round adds an "a" until the filling stops and leaves the token in brackets. How many
  // rounds that takes is left open.
  EXPECT_TRUE(SubstituteText::SubstituteVariables("{%RING}", play).ends_with("a[%RING]"))
      << "a text that holds itself ends";
}

TEST_F(DialogueTest, ShowsPricesBesideTheChoice) {
  auto* menu = NarrativeAssets::GetMenuDialog("MenuDialog");
  menu->Owner()->SetActive(true);
  struct Case {
    const char *text, *label, *price;
  };
  // A price is cut out of the text and shown beside it, and a line break is dropped. A price of 0
  // isn't taken for one: the tag stays in the label and the amount is invisible.
  for (const Case& c :
       {Case{"A boat<price>120</price>", "A boat", "120"}, Case{"A\nboat", "Aboat", ""},
        Case{"Air<price>0</price>", "Air<price>0</price>", ""}}) {
    ASSERT_TRUE(menu->AddOption(c.text, true, false, nullptr, 1, nullptr));
    // Options pile up over the three cases, so the last button is the one just added.
    SceneObject* button = menu->CachedButtons().back()->Owner();
    SceneObject* amount = button->Find("Ammount");
    EXPECT_EQ(button->Find("Text")->Get<engine::Label>()->Text(), c.label);
    EXPECT_EQ(amount->Get<engine::CanvasGroup>()->alpha, *c.price ? 1 : 0);
    if (*c.price) EXPECT_EQ(amount->Find("price")->Get<engine::Label>()->Text(), c.price);
  }
}

}  // namespace
}  // namespace narrative
