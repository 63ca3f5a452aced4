/*
 * Checks which ambience is switched on for the time and the weather, and that the music of the
 * listed places can be loaded and differs. The first test builds three inactive children and fires
 * level events; the second reads the game's own content.
 */
#include "game/mission/ambient/Ambience.h"

#include "engine/audio/AudioClip.h"
#include "engine/scene/Templates.h"
#include "game/level/RealTimeManager.h"
#include "game/mission/weather/RainSystem.h"
#include "tests/support/GameContent.h"
#include "tests/support/GameScene.h"

#include <gtest/gtest.h>

#include <set>

using namespace engine;

TEST(Ambience, ChangesWithTheTimeAndTheWeather)
{
    GameScene scene(R"({"name": "Ambience", "components": [
            {"type": "Ambience", "Day": "Day", "Night": "Night", "Storm": "Storm"}],
         "children": [{"name": "Day", "active": false}, {"name": "Night", "active": false},
                      {"name": "Storm", "active": false}]})");
    const auto heard = [] {
        // FindObject() passes over inactive objects, so the names joined here are those of the
        // active children. Two active at once would read "DayNight" and fail the comparison.
        std::string voices;
        for (const char* voice : {"Day", "Night", "Storm"})
        {
            voices += FindObject(std::string("Ambience/") + voice) != nullptr ? voice : "";
        }
        return voices;
    };
    scene.Level().LevelLoaded();
    EXPECT_EQ(heard(), "Day");

    auto night = std::make_shared<PlacedElement::Placement>();
    night->ElementParameters->Set("timeSet", 2);
    scene.Add<ChangeDayTime>().SetElementSerializable(night);
    scene.Level().GameRestart();
    EXPECT_EQ(heard(), "Night");

    scene.Add<VorurazIvoz::Weather::RainSystem>();
    // The level's choice of night still stands; the rain goes before it.
    scene.Level().GameRestart();
    EXPECT_EQ(heard(), "Storm");
}

TEST(Ambience, EachPlaceHasMusicOfItsOwn)
{
    GameScene scene;
    UseGameContent();
    std::set<std::string> played;
    for (const char* place :
         {"Town", "Harbour", "Beach", "Village", "Forest", "Port", "Valley", "Pass", "Islands"})
    {
        const Ref<SceneObject> original = Templates::Load(std::string("Ambience/") + place);
        ASSERT_NE(original, nullptr) << place;
        const std::string& music = original->GetComponent<Ambience>()->music;
        EXPECT_NE(Resources::Load<AudioClip>(music), nullptr) << music;
        // insert() reports false for a clip name that an earlier place has used.
        EXPECT_TRUE(played.insert(music).second) << place << " plays " << music << " too";
    }
}
