/*
 * Checks that an object's state is written to the level state file only once the surrounding
 * OneWrite has ended, and can be read back. The treasure reports its change through StateChanged,
 * and GameFinished() asks for storing.
 */
#include "game/level/PersistentLevelStateManager.h"
#include "game/saving/RemotePrefsAgent.h"
#include "tests/level/LevelScene.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace VorurazIvoz::Levels;

namespace
{

struct Treasure final : IPersistentLevelObject
{
    const std::string& ElementGUID() override { return guid; }
    void SetElementGUID(std::string newGuid) override { guid = std::move(newGuid); }
    void SetObjectState(const Value& state) override { isThere = state.Or(true); }

    std::string guid = "treasure";
    bool isThere = true;
};

} // namespace

TEST(PersistentLevelState, IsStoredAfterWhatItWasExchangedFor)
{
    const LevelScene scene;
    PersistentLevelStateManager& states = PersistentLevelStateManager::Instance();
    Treasure treasure;
    states.RegisterClient(treasure);
    treasure.StateChanged(treasure, false);
    const std::string file = Folders::Current().persistent + "/LevelState/level01_Quarnel.txt";
    {
        const RemotePrefsAgent::OneWrite together; // as at the end of a level
        scene.Level().GameFinished();
        EXPECT_FALSE(FileExists(file)) << "the coins that it brought are not stored yet";
    }
    EXPECT_TRUE(FileExists(file));
    // The manager is a singleton and was given a reference to a local object, which has to be
    // withdrawn before that object is gone.
    states.RemoveClient(treasure);

    const auto stored = states.LoadLevelState("level01", GameMode::Quarnel);
    ASSERT_EQ(stored->ObjectsState.size(), 1U);
    // Or(true) would turn a missing value into true, so false shows that the state was really
    // stored.
    EXPECT_FALSE(stored->ObjectsState[0]->ObjectState.Or(true));
}
