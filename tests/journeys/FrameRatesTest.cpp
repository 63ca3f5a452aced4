/*
 * Plays the same scenes with long, short and mixed frames and checks that the result is nearly the
 * one at 60 frames a second. A Device launches the game and hands it frame lengths from its list,
 * keeping its own clock, so that For() covers the same time whatever the frames are. On top of it,
 * Swipe(), Rewind() and Shaking() each measure one thing a player would notice. An Impression
 * gathers the three from one mission, and the tests compare the impressions or the swipes alone.
 */
#include "engine/physics/Rigidbody.h"
#include "engine/render/Screen.h"
#include "game/cameras/CameraSettingsManager.h"
#include "game/campaign/MissionDriver.h"
#include "game/level/GameSettings.h"
#include "game/level/LevelLoader.h"
#include "game/rewind/GameStateRecorder.h"
#include "tests/journeys/Launch.h"
#include "tests/support/TemporaryFolder.h"

#include <gtest/gtest.h>

#include <map>

using namespace engine;
using VorurazIvoz::Cameras::CameraSettingsManager;
using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Gameplay::GameState;

namespace
{

/// The lengths of a device's frames, s, again and again.
using Frames = std::vector<double>;

const Frames usual{1.0 / 60};
// The last list changes its length from frame to frame, which shows errors that even frames hide,
// such as dividing a way by the wrong frame's time.
const std::vector<Frames> others{
    {1.0 / 15}, {1.0 / 30}, {1.0 / 144}, {1.0 / 30, 1.0 / 144, 1.0 / 60, 1.0 / 20}};

/// The game on a device with such frames.
class Device
{
public:
    explicit Device(const Frames& newFrames) : frames(newFrames)
    {
        if (!game.PlayUntilOpen("Play"))
        {
            // Thrown because a constructor can't use ASSERT, and without the menu there is nothing
            // to measure.
            throw std::runtime_error("the menu does not open");
        }
    }

    void Step()
    {
        const double length = NextFrame();
        ++frame;
        now += length;
        lastFrame = static_cast<float>(length);
        game.Step(1, length);
    }

    template <class Action>
    void For(double seconds, Action beforeEachFrame)
    {
        // A frame is played if more than half of it fits. For a second of 1/60 s frames that is
        // 60, even if the sum of their lengths falls a little short of 1; without the half,
        // rounding could add one more.
        for (const double end = now + seconds; now + NextFrame() / 2 < end;)
        {
            beforeEachFrame();
            Step();
        }
    }

    /// How far the view turns for a finger that crosses an eighth of the screen in half a second,
    /// degrees.
    float Swipe()
    {
        constexpr double duration = 0.5; // s
        const Camera& view = *CameraSettingsManager::Instance().GetCurrentCamera();
        const float before = view.Transform().EulerAngles().y;
        const Vector2 start{Screen::Width() * 0.5f, Screen::Height() * 0.5f};
        const Vector2 end{Screen::Width() * 0.625f, start.y};
        const double began = now;
        game.input->TouchDown(start);
        For(duration, [&] {
            // Where the finger is at the end of the coming frame, as now is still the time before
            // it. With frames of 1/15 s the first share is 2/15.
            const double done = (now + NextFrame() - began) / duration;
            game.input->TouchMove(Lerp(start, end, static_cast<float>(done)));
        });
        // Half a second is 7.5 frames of 1/15 s, so the last share would be 14/15 or 16/15. This
        // puts the finger on the same end for every device.
        game.input->TouchMove(end);
        game.input->TouchUp(end);
        For(3, [] {}); // it follows gently
        return DeltaAngle(before, view.Transform().EulerAngles().y);
    }

    /// How far a key that is held for a second goes back, s.
    float Rewind()
    {
        GameStateRecorder::Instance()->StartRewind();
        Step();
        // Read one frame after the rewind has begun and before the key goes down, so only the
        // second with the key counts. Time runs backwards, which makes the difference positive.
        const float end = GameManager::Instance()->ElapsedTime();
        game.input->Hold(Key::Left);
        For(1, [] {});
        game.input->Release(Key::Left);
        Step();
        return end - GameManager::Instance()->ElapsedTime();
    }

    /// How strongly what moves is seen to speed up and slow down from frame to frame: the average
    /// of whatever does so the most, m/s².
    template <class Action>
    float Shaking(double seconds, Action beforeEachFrame)
    {
        struct Course
        {
            std::vector<Vector3> speeds;
            Vector3 place;
        };
        std::map<const Transform*, Course> courses;
        const auto look = [&](const Transform& body) {
            const auto [known, isNew] = courses.try_emplace(&body);
            Course& course = known->second;
            if (!isNew)
            {
                // Called before a frame is played, so the way since the last look was covered in
                // the frame before, whose length is lastFrame. A body seen for the first time has
                // no earlier place and gives no speed.
                course.speeds.push_back((body.Position() - course.place) / lastFrame);
            }
            course.place = body.Position();
        };
        For(seconds, [&] {
            beforeEachFrame();
            for (const Ref<Rigidbody>& body : FindAll<Rigidbody>())
            {
                look(body->Transform());
            }
            look(CameraSettingsManager::Instance().GetCurrentCamera()->Transform());
        });

        constexpr float fastest = 50.0f; // m/s; what is faster has been put elsewhere
        float most = 0.0f;
        for (auto& [body, course] : courses)
        {
            // Being put elsewhere would look like an enormous speed and outweigh all real shaking.
            std::erase_if(course.speeds,
                          [](const Vector3& speed) { return speed.Length() > fastest; });
            float change = 0.0f;
            // Starts at 1 because each speed is compared with the one before it; with none or one
            // left, the change stays 0.
            for (std::size_t index = 1; index < course.speeds.size(); ++index)
            {
                change += Distance(course.speeds[index], course.speeds[index - 1]);
            }
            // The sum of changes over the time: speeds of 10, 11 and 10 m/s within a second give 2
            // m/s².
            most = std::max(most, change / static_cast<float>(seconds));
        }
        return most;
    }

private:
    // Goes round the list: with four lengths, frame 5 has the second one again.
    double NextFrame() const { return frames[frame % frames.size()]; }

    const Frames frames;
    std::size_t frame = 0;
    double now = 0.0;       ///< s
    float lastFrame = 0.0f; ///< its length, s

    const TemporaryFolder folder;

public:
    // Declared after the folder, as it is launched from it and has to end before it is removed.
    Launch game{FolderOfAPlayer(folder)};
};

/// What a player does and sees in a mission.
struct Impression
{
    // The device is local, so one launch is over before the next impression begins. The order
    // counts: the swipe is made while the car still waits, and the rewind needs the five seconds
    // driven before it.
    Impression(const std::string& mission, const Frames& frames)
    {
        Device device(frames);
        MissionDriver driver(*device.game.input, Mission::Load(mission));
        driver.Begin();
        EXPECT_TRUE(device.game.PlayUntil(GameState::WaitingForPlayer));
        // These frames have the launch's own length and don't move the device's clock, so the
        // measuring starts alike on each device.
        device.game.Step(50);
        swipe = device.Swipe();
        device.For(4, [&] { driver.Play(); });
        shaking = device.Shaking(1, [&] { driver.Play(); });
        // No key of the driver may stay down, or it would mix with the one that rewinds.
        driver.LetGo();
        rewind = device.Rewind();
    }

    float swipe = 0.0f;
    float rewind = 0.0f;
    float shaking = 0.0f;
};

/// Missions with buoys, with traffic and with something in tow.
class FrameRates : public testing::TestWithParam<const char*>
{
};

} // namespace

TEST_P(FrameRates, ChangeNeitherControlsNorPicture)
{
    const Impression expected(GetParam(), usual);
    // If nothing turned or went back at all, every device would agree on 0; these two lines rule
    // that out.
    EXPECT_GT(std::abs(expected.swipe), 20);
    EXPECT_GT(expected.rewind, 1);
    for (const Frames& frames : others)
    {
        const Impression impression(GetParam(), frames);
        EXPECT_NEAR(impression.swipe, expected.swipe, 1) << frames.front();
        EXPECT_NEAR(impression.rewind, expected.rewind, 0.1) << frames.front();
        // Held against a fixed limit and not against the usual device. The number printed is the
        // first length, so the mixed frames show up like those of 1/30 s.
        EXPECT_LT(impression.shaking, 60) << frames.front();
    }
}

INSTANTIATE_TEST_SUITE_P(Campaign, FrameRates, testing::Values("level06", "level16", "level34"),
                         [](const auto& level) { return std::string(level.param); });

TEST(Binoculars, ChangeNoViewThroughBinoculars)
{
    const auto swipe = [](const Frames& frames) {
        Device device(frames);
        GameSettings::Instance().levelSettings.SetLevelName("trials/binoculars");
        GameSettings::Instance().levelSettings.SetVehicleType(VehicleType::Binoculars);
        LevelLoader::LoadLevel("game");
        // Waits for Playing, not for a waiting player as the missions do, and only then can the
        // view be swiped.
        EXPECT_TRUE(device.game.PlayUntil(GameState::Playing));
        device.game.Step(50);
        return device.Swipe();
    };
    const float expected = swipe(usual);
    // Keeps the comparison below from passing with a view that doesn't turn.
    EXPECT_GT(std::abs(expected), 10);
    for (const Frames& frames : others)
    {
        EXPECT_NEAR(swipe(frames), expected, 1) << frames.front();
    }
}
