/*
 * Moves a crate at a steady speed under a clock set by hand, so that its expected place at a time
 * can be worked out and compared with what the recorder shows. Play records, StartRewind stops the
 * level, PlaceAt moves it to a time, and StopRewind goes on from the time last shown. The tests
 * cover the new course after a rewind, the limits of what is kept, and the ends of a level and of
 * a rewind.
 */
#include "engine/physics/Rigidbody.h"
#include "game/rewind/GameStateRecorder.h"
#include "tests/support/GameScene.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

/// A crate that glides along, in a level whose clock runs.
class Rewind : public testing::Test
{
protected:
    Rewind()
    {
        // Without gravity the crate keeps its velocity, so at 1 m/s its x is simply the level's
        // time.
        crate.SetUsesGravity(false);
        // The list is static, because the handler is a static function, and still holds the states
        // of the test before.
        states.clear();
        // The handler is added before the level begins, so that the first change to Recording is
        // noted too.
        recorder.StateChanged.Add(&Rewind::NoteState);
        BeginLevel();
    }

    void BeginLevel()
    {
        scene.Level().SetElapsedTime(0.0f);
        scene.Level().LevelLoaded();
        scene.Level().StartGame();
        crate.Transform().SetPosition({});
    }

    void Play(float seconds, const Vector3& velocity)
    {
        crate.SetVelocity(velocity);
        const float end = scene.Level().ElapsedTime() + seconds;
        // The clock moves on before each step. Adding 0.02 again and again is not exact in floats,
        // so play may end a frame late, which the tolerance allows for.
        while (scene.Level().ElapsedTime() < end)
        {
            scene.Level().SetElapsedTime(scene.Level().ElapsedTime() + 0.02f);
            scene.Step();
        }
    }

    // This is more than a question: during a rewind it moves the whole level to that time and
    // leaves it there. While playing, SetTime changes nothing.
    Vector3 PlaceAt(float time)
    {
        recorder.SetTime(time);
        return crate.Transform().Position();
    }

    // Declared before the two references, which are taken from it when the fixture is built.
    GameScene scene{R"({"name": "Recorder", "components": [{"type": "GameStateRecorder"}]},
                       {"name": "Crate", "components": [
                            {"type": "Rigidbody"}, {"type": "RigidbodyStateRecorder"}]})"};
    GameStateRecorder& recorder = scene.Get<GameStateRecorder>("Recorder");
    Rigidbody& crate = scene.Get<Rigidbody>("Crate");

    static void NoteState(RecorderState state) { states.push_back(state); }
    static inline std::vector<RecorderState> states;
};

// At 1 m/s this is 0.05 s, a little over two steps of the clock.
constexpr float tolerance = 0.05f; // m

} // namespace

TEST_F(Rewind, GoesBackAndOnAlongAnotherWay)
{
    Play(4.0f, {1, 0, 0});
    recorder.StartRewind();
    EXPECT_NEAR(PlaceAt(2.05f).x, 2.05f, tolerance) << "also between two samples";
    EXPECT_NEAR(PlaceAt(3.5f).x, 3.5f, tolerance);
    // The last time asked for is where play goes on, so the order of these three matters.
    EXPECT_NEAR(PlaceAt(2.0f).x, 2.0f, tolerance);
    EXPECT_NEAR(crate.Velocity().x, 1.0f, tolerance);

    // The crate has its speed of 1 m/s back, and yet must not move while the level is being
    // rewound.
    scene.Step(10);
    EXPECT_NEAR(crate.Transform().Position().x, 2.0f, tolerance) << "the level stands still";
    recorder.StopRewind(GameStateRecorder::StopRewindMethod::Regular);
    recorder.LetBeHeard(false); // somebody who played it back notices too late
    Play(1.0f, {0, 0, 1});
    EXPECT_NEAR(crate.Transform().Position().z, 1.0f, tolerance);

    recorder.StartRewind();
    // The new way leaves the old one at 2 s and runs along z, so half a second later z is 0.5.
    EXPECT_NEAR(PlaceAt(2.5f).z, 0.5f, tolerance) << "the first way is forgotten";
    EXPECT_NEAR(PlaceAt(1.0f).x, 1.0f, tolerance) << "what came before is not";
    EXPECT_EQ(states, (std::vector{RecorderState::Recording, RecorderState::Rewinding,
                                   RecorderState::Recording, RecorderState::Rewinding}));
}

TEST_F(Rewind, KeepsWithinTheLastSecondsOfTheLevel)
{
    Play(2.0f, {1, 0, 0});
    recorder.SetTime(1.0f);
    EXPECT_NEAR(scene.Level().ElapsedTime(), 2.0f, tolerance) << "play goes on undisturbed";
    recorder.StartRewind();
    // Times outside the recording are drawn to its nearer end, here 0 and 2 s.
    recorder.SetTime(-5.0f);
    EXPECT_EQ(scene.Level().ElapsedTime(), 0.0f);
    recorder.SetTime(1000.0f);
    EXPECT_NEAR(scene.Level().ElapsedTime(), 2.0f, tolerance);
    recorder.StopRewind(GameStateRecorder::StopRewindMethod::Regular);

    // More than there is room for.
    const float room = recorder.RunInLowPerformanceMode() ? 10.0f : 30.0f;
    // Play goes on from 2 s. With room for 30 s it ends at 37 and with room for 10 s at 17, so in
    // both cases the earliest time kept is 7.
    Play(room + 5.0f, {1, 0, 0});
    recorder.StartRewind();
    EXPECT_NEAR(PlaceAt(0.0f).x, 7.0f, 0.3f);
    EXPECT_NEAR(scene.Level().ElapsedTime(), 7.0f, tolerance);
    EXPECT_NEAR(PlaceAt(room).x, room, tolerance);
}

TEST_F(Rewind, KeepsAsMuchAsTheDeviceCanOnceThatIsKnown)
{
    using Performance::DevicePerformance;
    using Performance::DevicePerformanceClass;
    Play(12.0f, {1, 0, 0});
    // The recording is already longer than a slow device keeps. After one more second it ends at
    // 13, and with 10 s kept it begins at 3.
    DevicePerformance::Instance().SetPerformanceClass(DevicePerformanceClass::Slow);
    Play(1.0f, {1, 0, 0});
    recorder.StartRewind();
    EXPECT_NEAR(PlaceAt(0.0f).x, 3.0f, 0.1f) << "10 s";
    EXPECT_NEAR(PlaceAt(5.0f).x, 5.0f, tolerance);

    // The class changes in the middle of a rewind, and what can be shown must stay as it is.
    DevicePerformance::Instance().SetPerformanceClass(DevicePerformanceClass::Fast);
    EXPECT_NEAR(PlaceAt(13.0f).x, 13.0f, tolerance) << "first it goes on";
    recorder.StopRewind(GameStateRecorder::StopRewindMethod::Regular);
    // Play now ends at 28. From 3 s on that is 25 s, which fits into the larger room, so the
    // beginning stays at 3.
    Play(15.0f, {1, 0, 0});
    recorder.StartRewind();
    EXPECT_NEAR(PlaceAt(0.0f).x, 3.0f, 0.1f) << "nothing more is forgotten";
    EXPECT_NEAR(PlaceAt(8.0f).x, 8.0f, tolerance);
    EXPECT_NEAR(PlaceAt(20.0f).x, 20.0f, tolerance);
}

TEST_F(Rewind, StartsAfreshWithEachLevel)
{
    Play(4.0f, {1, 0, 0});
    recorder.SetRewindOnDemandActive(true);
    scene.Level().LevelPreload();
    EXPECT_FALSE(recorder.RewindOnDemandActive());
    EXPECT_EQ(recorder.State(), RecorderState::Idle);

    BeginLevel();
    Play(1.0f, {0, 0, 1});
    recorder.StartRewind();
    EXPECT_NEAR(PlaceAt(0.5f).z, 0.5f, tolerance);
    EXPECT_NEAR(crate.Transform().Position().x, 0.0f, tolerance);
    // The level before ran to 4 s, this one to 1 s. A time of 3 s must give this one's end and
    // nothing left over from the other.
    EXPECT_NEAR(PlaceAt(3.0f).z, 1.0f, tolerance) << "there is nothing later";
}

TEST_F(Rewind, EndsWithTheLevel)
{
    Play(1.0f, {1, 0, 0});
    scene.Level().EndGameAnimationStarted();
    EXPECT_EQ(recorder.State(), RecorderState::Recording) << "nothing was being rewound";
    recorder.StartRewind();
    // The same call that left a recording alone ends a rewind, and the recorder goes idle.
    scene.Level().EndGameAnimationStarted(); // the player gave up
    EXPECT_EQ(recorder.State(), RecorderState::Idle);
}

TEST_F(Rewind, GoesBackByItselfToALimit)
{
    Play(4.0f, {1, 0, 0});
    // The limit is set before the rewind starts, and lies a second before the end. That makes the
    // recorder go back by itself first, in a state of its own, before the player may choose a
    // time.
    recorder.SetTimeEndLimit(3.0f);
    recorder.StartRewind();
    EXPECT_EQ(recorder.State(), RecorderState::ForcingRewind);
    scene.Step(40);
    EXPECT_EQ(recorder.State(), RecorderState::Rewinding);
    EXPECT_NEAR(crate.Transform().Position().x, 3.0f, tolerance);
    // From then on the limit is the latest time that can be shown, although the recording runs to
    // 4 s.
    EXPECT_NEAR(PlaceAt(4.0f).x, 3.0f, tolerance) << "the player cannot pass it";
}
