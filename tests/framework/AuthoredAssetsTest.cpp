#include "TestGame.h"
#include "engine/core/AssetStore.h"

namespace framework {
namespace {

class AuthoredAssets : public engine::TestGame {};

// A broken one names its file and place here, not on a player's phone.
TEST_F(AuthoredAssets, AreAllSound) { EXPECT_NO_THROW(run->assets->CheckAll()); }

}  // namespace
}  // namespace framework
