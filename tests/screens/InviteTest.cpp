// The megaphone and what stands around it, in an inn where guests really come.
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/world/Camera.h"
#include "screens/tutorial/TutorialManager.h"
#include "sim/SmallInn.h"
#include "toolkit/tweens/TweenUtilities.h"

namespace screens {
namespace {

using engine::SceneObject;

class InviteTest : public sim::SmallInn {
 protected:
  // The inn is opened and the tutorials are skipped before the HUD is made, so no lesson stands in
  // the way of the megaphone.
  InviteTest() {
    engine::Screen::SetSize(540, 960);
    (new SceneObject("Camera"))->Add<engine::Camera>()->Owner()->SetPosition({0, 0, -10});
    Open();
    TutorialManager::SkipAll();
    hud = engine::Instantiate(engine::Assets::Load<SceneObject>("screens/HomeHud"));
    invite = hud->Find("Safe/Invite");
    Play(0.5);
  }
  void Invite() { invite->Find("InviteButton")->Get<engine::Button>()->Click(); }
  void SetWaiting(int guests) { hotel->Spawner()->SetVirtualQueue(guests); }
  float Fill() { return invite->Find("RingFill")->Get<engine::Picture>()->fillAmount; }
  // Parts grow and shrink instead of being switched off, so more than half the size counts as
  // shown.
  bool Shows(const char* part) { return invite->Find(part)->LocalScale().x > 0.5f; }

  SceneObject* hud;
  SceneObject* invite;
};

TEST_F(InviteTest, AFullRingBringsAGuest) {
  // A ring takes eight invitations: six give 6 / 8 = 0.75, and two more complete it, empty it and
  // bring one guest.
  for (int i = 0; i < 6; ++i) Invite();
  Play(0.2);
  EXPECT_FLOAT_EQ(Fill(), 0.75f);
  Invite();
  Invite();
  Play(0.2);
  EXPECT_EQ(Fill(), 0);
  EXPECT_EQ(hotel->Spawner()->CurrentGuestsInHotel(), 1);
}

TEST_F(InviteTest, RefusesWhileTheInnIsFull) {
  SetWaiting(60);
  Play(0.5);
  EXPECT_TRUE(Shows("FullMessage"));
  EXPECT_TRUE(invite->Find("Full")->IsActive());
  // The message goes away by itself although the inn is still full; another invitation brings it
  // back.
  Play(2.2);
  EXPECT_FALSE(Shows("FullMessage"));
  // Nine would be more than a whole ring, yet none of them may count while the inn is full.
  for (int i = 0; i < 9; ++i) Invite();
  Play(0.5);
  EXPECT_TRUE(Shows("FullMessage"));
  EXPECT_EQ(Fill(), 0);
  SetWaiting(0);
  EXPECT_FALSE(invite->Find("Full")->IsActive());
  Invite();
  Play(0.2);
  EXPECT_GT(Fill(), 0);
}

TEST_F(InviteTest, CountsTheGuestsOutOfSight) {
  auto* count = invite->Find("Waiting/Text")->Get<engine::Label>();
  // Three guests can be seen, so 4 waiting shows 1 and 5 shows 2. The last 3 checks that the
  // number hides again after it was shown.
  for (auto [waiting, text] :
       std::initializer_list<std::pair<int, const char*>>{{3, ""}, {4, "1"}, {5, "2"}, {3, ""}}) {
    SetWaiting(waiting);
    Play(0.5);
    EXPECT_EQ(Shows("Waiting"), *text != 0) << waiting;
    if (*text) EXPECT_EQ(count->Text(), text);
  }
}

class FillOfferTest : public InviteTest {
 protected:
  FillOfferTest() {
    // A small template with just the parts that the button names: the megaphone it blocks, the
    // bubble it grows and the icons it swaps.
    Write("templates/test/Offer.json", R"({"Rect": {}, "children": [
      {"name": "Megaphone", "Picture": {}, "Button": {}, "children": [{"name": "Icon", "Picture": {}}]},
      {"name": "Bubble", "TweenUtilities": {"tweens": [{"endValue": [1, 1, 1]}]}},
      {"name": "Control", "PromoteAdButton": {"promoteButton": "Megaphone", "tweener": "Bubble",
        "idleIcon": "ui/icon-invite", "offIcon": "ui/icon-sound-off", "onIcon": "ui/icon-sound-on"}}]})");
    offer = engine::Instantiate(engine::Assets::Load<SceneObject>("test/Offer"));
    // Room for guests: 30 at the dock and those of the rooms.
    room = hotel->Spawner()->TotalAvailableCapacity();
  }
  bool IsOffered() { return offer->Find("Bubble")->LocalScale().x > 0.5f; }
  bool MayInvite() { return offer->Find("Megaphone")->Get<engine::Button>()->Interactable(); }
  std::string Icon() {
    return offer->Find("Megaphone/Icon")->Get<engine::Picture>()->sprite->Name();
  }
  // Fills the queue until this many places are left: with room for 40, LeaveRoom(12) sets 28
  // waiting.
  void LeaveRoom(int places) {
    SetWaiting(room - places);
    Play(0.3);
  }
  void WatchAd() {
    toolkit::EventBus::Instance().PublishEvent(nullptr, inn::PromoteEvents::FillHotelTriggered{});
  }

  SceneObject* offer;
  int room;
};

TEST_F(FillOfferTest, ComesWithMuchRoomAndGoesWithLittle) {
  Play(2.5);
  EXPECT_TRUE(IsOffered());
  // The limits for coming and going differ, so the offer doesn't flicker. Once shown it stays at
  // 12 places and goes at 9; once gone it stays away at 12 and returns at 15.
  LeaveRoom(12);
  EXPECT_TRUE(IsOffered());
  LeaveRoom(9);
  EXPECT_FALSE(IsOffered());
  LeaveRoom(12);
  EXPECT_FALSE(IsOffered());
  LeaveRoom(15);
  EXPECT_TRUE(IsOffered());
}

TEST_F(FillOfferTest, TheMegaphoneBlinksAndWorksAgainHoweverTheScreenIsLeft) {
  Play(2.5);
  std::string idle = Icon();
  WatchAd();
  Play(0.1);
  EXPECT_NE(Icon(), idle);
  EXPECT_FALSE(MayInvite());
  Play(5);
  EXPECT_EQ(Icon(), idle);
  EXPECT_TRUE(MayInvite());

  WatchAd();
  // Still in the middle of the blinking. Switching the screen off must end it, so the megaphone
  // works at once on return, without any more play.
  Play(3.8);
  EXPECT_FALSE(MayInvite());
  offer->SetActive(false);
  offer->SetActive(true);
  EXPECT_TRUE(MayInvite());
}

}  // namespace
}  // namespace screens
