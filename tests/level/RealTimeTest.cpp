/*
 * Checks which time of day belongs to an hour, and how that time, a level's own choice and mist
 * change the render settings. The clock is fixed before the scene exists, and the results are read
 * from RenderSettings::Current() after the level events that apply them.
 */
#include "engine/core/DateTime.h"
#include "engine/render/RenderSettings.h"
#include "game/level/RealTimeManager.h"
#include "game/mission/weather/Mist.h"
#include "tests/support/GameScene.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(RealTime, EachHourHasItsLight)
{
    // These are the first and last hours of each stretch, so a border moved by one hour is
    // noticed: night to 2, afternoon 3 to 6, day 7 to 14, afternoon 15 to 18, night from 19.
    const std::pair<int, DayTime> hours[] = {{0, DayTime::night},      {2, DayTime::night},
                                             {3, DayTime::afternoon},  {6, DayTime::afternoon},
                                             {7, DayTime::day},        {14, DayTime::day},
                                             {15, DayTime::afternoon}, {18, DayTime::afternoon},
                                             {19, DayTime::night},     {23, DayTime::night}};
    for (const auto& [hour, time] : hours)
    {
        EXPECT_EQ(RealTimeManager::TimeAt(hour), time) << hour;
    }
}

TEST(RealTime, ALevelMayChooseItsOwn)
{
    DateTime::SetClock([] { return DateTime::Of(2024, 6, 1, 12).ToUtc(); });
    // Pure red, green and blue let one colour channel tell which child supplied the light.
    GameScene scene(R"({"name": "Time", "components": [
            {"type": "RealTimeManager", "Day": "Day", "Afternoon": "Afternoon", "Night": "Night"}],
         "children": [
            {"name": "Day", "components": [{"type": "TimeProperties", "grad1": "#ff0000"}]},
            {"name": "Afternoon", "components": [{"type": "TimeProperties", "grad1": "#00ff00"}]},
            {"name": "Night", "components": [{"type": "TimeProperties", "grad1": "#0000ff"}]}]})");
    scene.Level().LevelLoaded();
    EXPECT_EQ(RenderSettings::Current().ambientSky.r, 1.0f);

    auto night = std::make_shared<PlacedElement::Placement>();
    night->ElementParameters->Set("timeSet", 2);
    scene.Add<ChangeDayTime>().SetElementSerializable(night);
    // The clock still says noon; the placed choice overrides it at the restart.
    scene.Level().GameRestart();
    EXPECT_EQ(RenderSettings::Current().ambientSky.b, 1.0f);

    const float breeze = RenderSettings::Current().waves;
    Mist& mist = scene.Add<Mist>();
    mist.colour = Colour::White();
    scene.Level().VehicleLoaded(); // people may speak before the level has loaded
    EXPECT_LT(RenderSettings::Current().ambientSky.b, 0.6f) << "mist takes the colour out of light";
    EXPECT_GT(RenderSettings::Current().ambientSky.r, 0.2f);
    EXPECT_LT(RenderSettings::Current().waves, breeze);
    // The waves return as soon as the mist is gone, with no step in between.
    DestroyNow(mist.Object());
    EXPECT_EQ(RenderSettings::Current().waves, breeze);
}
