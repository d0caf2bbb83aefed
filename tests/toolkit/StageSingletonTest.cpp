/*
 * Checks that a StageSingleton is created on demand, found again afterwards and set up once per
 * instance, whether it was made by Instance or added to an object by hand. Porter counts its
 * set-ups to show this.
 */
#include "toolkit/core/StageSingleton.h"

#include "TestGame.h"

namespace toolkit {
namespace {

class Porter : public StageSingleton<Porter> {
 public:
  int setUps = 0;

 protected:
  void InitializeSingleton() override {
    ++setUps;
    SetAsPersistentSingleton();
  }
};
ENGINE_TYPE(Porter) {
  Porter::Describe(type);
}

using StageSingletonTest = engine::TestGame;

TEST_F(StageSingletonTest, IsMadeOnceAndFoundAgain) {
  EXPECT_FALSE(Porter::IsInstanceAvailable());
  Porter* porter = Porter::Instance();
  EXPECT_EQ(porter->Owner()->Name(), "Porter-Runtime");
  EXPECT_EQ(porter->setUps, 1);
  EXPECT_EQ(Porter::Instance(), porter);

  engine::Destroy(porter->Owner());
  Frame();
  EXPECT_FALSE(Porter::IsInstanceAvailable());
  // The count is 1 and not 2 because this is a new Porter.
  EXPECT_EQ(Porter::Instance()->setUps, 1);
}

TEST_F(StageSingletonTest, ASecondOneRemovesItselfWithoutSettingUp) {
  Porter* first = Porter::Instance();
  // The Ref turns empty when its object is destroyed, so it can be tested safely after the frame
  // in which the copy goes.
  engine::Ref<Porter> second = (new engine::SceneObject("Copy"))->Add<Porter>();
  EXPECT_EQ(second->setUps, 0);
  Frame();
  EXPECT_FALSE(second);
  EXPECT_EQ(Porter::Instance(), first);
}

TEST_F(StageSingletonTest, OneFoundBeforeItIsCreatedSetsItselfUp) {
  auto* object = new engine::SceneObject("Porter");
  // While the object is inactive the set-up waits; Instance must later return this Porter and not
  // make another.
  object->SetActive(false);
  Porter* porter = object->Add<Porter>();
  EXPECT_EQ(porter->setUps, 0);
  object->SetActive(true);
  EXPECT_EQ(porter->setUps, 1);
  EXPECT_EQ(Porter::Instance(), porter);
}

}  // namespace
}  // namespace toolkit
