/*
 * Checks the outside and cabin cameras, the settings they start from, and the ways in which a
 * player moves them: buttons, a key and one or two fingers. Choices go through
 * CameraSettingsManager, which decides the current place and camera, while the tests read the
 * resulting angles and distances from the cameras themselves. Those fields are what is asked for;
 * the transforms follow over many frames, hence the long steps before a position is measured. The
 * closing tests cover the animation at the end of a game and its hold on the time scale.
 */
#include "engine/core/Time.h"
#include "engine/render/Camera.h"
#include "game/cameras/CabinCamera.h"
#include "game/cameras/CameraFreeMove.h"
#include "game/cameras/CameraSettingsManager.h"
#include "game/cameras/CarCameras.h"
#include "game/controls/PlayerInput.h"
#include "game/level/EndGameAnimation.h"
#include "game/ui/buttons/SwitchButton.h"
#include "game/ui/touch/DragObserver.h"
#include "game/vehicles/VehicleSettingsManager.h"
#include "tests/level/LevelScene.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace VorurazIvoz::Cameras;
using VorurazIvoz::VehicleSettings::OutsideCameraSetting;
using VorurazIvoz::VehicleSettings::VehicleSettingsManager;
using Position = RelativeCameraPosition;

namespace
{

/// A level with both cameras, and buttons for three places.
class View : public testing::Test
{
protected:
    // The cabin's lens starts disabled, so at first the outside camera alone gives the picture.
    static constexpr const char* objects = R"(
        {"name": "Outside", "components": [{"type": "CarCameras"}],
         "children": [{"name": "Lens", "components": [{"type": "CameraLens"}, {"type": "Camera"}]}]},
        {"name": "Inside", "components": [{"type": "CabinCamera", "cabCam": "Lens"}],
         "children": [{"name": "Lens", "components": [{"type": "Camera", "enabled": false}]}]},
        {"name": "Surface", "components": [{"type": "CameraFreeMove"}]},
        {"name": "Keys", "components": [{"type": "KeyboardControls"}]},
        {"name": "Behind", "components": [{"type": "SwitchButton"}, {"type": "CameraPositionCommand"}]},
        {"name": "Left", "components": [{"type": "SwitchButton"},
            {"type": "CameraPositionCommand", "cameraPosition": "Left"}]},
        {"name": "Cabin", "components": [{"type": "SwitchButton"},
            {"type": "CameraPositionCommand", "cameraType": "Cabin", "cameraPosition": "Bonnet"}]})";

    void Press(const std::string& button) { scene.Get<SwitchButton>(button).SetState(true); }

    /// Drags a finger by a way in the interface's world.
    void Drag(ObserverTouch& touch, const Vector2& way)
    {
        // Only the delta changes; a test that needs a finger at another place sets its position
        // itself.
        touch.deltaWorldPosition = way;
        surface.HandleColliderMoving(touch);
    }

    // Comes first, since the members below look up objects that the scene creates.
    LevelScene scene{objects};
    DragObserver observer;
    CameraSettingsManager& cameras = CameraSettingsManager::Instance();
    CarCameras& outside = scene.Get<CarCameras>("Outside");
    CabinCamera& inside = *Find<CabinCamera>();
    CameraFreeMove& surface = scene.Get<CameraFreeMove>("Surface");
    Vehicle& vehicle = scene.Car();
};

} // namespace

TEST(VehicleSettings, KnowTheUsualPlaceOfEachCamera)
{
    struct Place
    {
        int position;
        float yaw;
    };
    // Positions are flags and can be joined. A joined place lies midway: 1 | 8 gives (0 + 90) / 2
    // = 45. For 2 | 4 the -90 has to count as 270, which gives (180 + 270) / 2 = 225 and not 45.
    for (const Place& place : {Place{1, 0}, Place{2, 180}, Place{4, -90}, Place{8, 90},
                               Place{1 | 8, 45}, Place{2 | 8, 135}, Place{2 | 4, 225}})
    {
        EXPECT_EQ(OutsideCameraSetting::GenerateYawAngle(static_cast<Position>(place.position)),
                  place.yaw)
            << place.position;
    }
    EXPECT_EQ(OutsideCameraSetting(Position::Center).PitchAngle, 90.0f);
}

TEST(VehicleSettings, ComeFromTheUsualDocumentWhereADifficultyHasNone)
{
    GameScene scene("", {{"VehicleSettings/RIB_Normal_VehicleSettings.document", R"(
        <Complex name="Root" type="VorurazIvoz.VehicleSettings.VehicleSettingsData, Game"><Properties>
            <Complex name="SteeringSettings"><Properties>
                <Simple name="SteeringSetup" value="Boat"/></Properties></Complex>
            <Complex name="CameraSettings"><Properties>
                <Null name="CabCameraPlacement"/>
                <SingleArray name="OutsideCameraPositions"><Items>
                    <Complex><Properties>
                        <Simple name="RelativePosition" value="Back, Left"/>
                        <Simple name="Distance" value="12.5"/></Properties></Complex>
                </Items></SingleArray></Properties></Complex>
        </Properties></Complex>)"},
                         {"VehicleSettings/Quarnel_Normal_VehicleSettings.document", "<Complex"}});
    VehicleSettingsManager& manager = VehicleSettingsManager::Instance();
    // There is no document for Kids, so the one for Normal is used.
    const auto settings = manager.LoadVehicleSettings(GameDifficulty::Kids, VehicleType::RIB);
    EXPECT_EQ(settings->SteeringSettings->SteeringSetup, SteeringSetupName::Boat);
    EXPECT_TRUE(settings->SteeringSettings->ManualReverse) << "not written: as usual";
    // The document says Null here, yet the caller still gets a placement.
    EXPECT_NE(settings->CameraSettings->CabCameraPlacement, nullptr);
    ASSERT_EQ(settings->CameraSettings->OutsideCameraPositions.Size(), 1u);
    // "Back, Left" in the document is read as the joined flags 1 | 8.
    const auto corner = settings->CameraSettings->Find(static_cast<Position>(1 | 8));
    ASSERT_NE(corner, nullptr);
    EXPECT_EQ(corner->Distance, 12.5f);
    // The document gives no pitch for this place, so the usual 30 is kept.
    EXPECT_EQ(corner->PitchAngle, 30.0f);

    EXPECT_NE(manager.LoadVehicleSettings(GameDifficulty::Normal, VehicleType::Quarnel), nullptr)
        << "a damaged document counts as none";
    // With false as the last argument the Normal document is not tried in its place, and the
    // answer is null.
    EXPECT_EQ(manager.LoadVehicleSettings(GameDifficulty::Kids, VehicleType::RIB, false), nullptr);
}

TEST_F(View, StartsBehindTheVehicleWithoutItsOwnSettings)
{
    EXPECT_EQ(cameras.CurrentCameraPosition(), Position::Back);
    EXPECT_EQ(cameras.CurrentCamType(), CameraType::Outside);
    // The root of 5 is about 2.236, so the camera may come as near as about 2.74 m.
    EXPECT_NEAR(outside.distanceMin, std::sqrt(2.0f * 2.0f + 1.0f) + 0.5f, 1e-4f)
        << "a body of 2 by 1 by 4 m";
    EXPECT_EQ(outside.distanceMax, 100.0f);
    scene.Step(200);
    const Vector3 place = outside.Transform().Position() - vehicle.Transform().Position();
    EXPECT_NEAR(place.Length(), 20.0f, 0.1f);
    EXPECT_LT(place.z, -10.0f);
    EXPECT_GT(place.y, 5.0f);
}

TEST_F(View, ButtonsChooseTheCamera)
{
    Press("Left");
    EXPECT_EQ(outside.yawAngle, 90.0f);
    PlayerInput::Instance().ReverseSteering = true;
    // The same place is set again after the flag, and its yaw changes sign.
    cameras.SetCameraPosition(Position::Left);
    EXPECT_EQ(outside.yawAngle, -90.0f) << "the picture is mirrored";

    Press("Cabin");
    EXPECT_TRUE(cameras.CabCamera()->Enabled());
    EXPECT_FALSE(outside.camera->Enabled());
    EXPECT_EQ(cameras.GetCurrentCamera(), cameras.CabCamera());
    // The cabin camera hangs on the vehicle itself and so moves along with it.
    EXPECT_EQ(inside.Transform().Parent(), &vehicle.Transform());

    OutsideCameraSetting above(Position::Center); // has no button
    above.Distance = 42.0f;
    cameras.ForceCameraPosition(above);
    // The setting's own distance is used, but a place that no button stands for is reported as
    // Free.
    EXPECT_EQ(cameras.CurrentCameraPosition(), Position::Free);
    EXPECT_EQ(outside.distance, 42.0f);
}

TEST_F(View, AKeyChoosesTheCameraBehindTheVehicleAfterADrag)
{
    // A touch that begins and ends without a drag is enough to make the place Free. The first key
    // press then leads to Back, and only the second goes on to Left.
    ObserverTouch finger(observer, 0);
    surface.HandleColliderBeginMove(finger);
    surface.HandleColliderEndMove(finger);
    for (const Position next : {Position::Back, Position::Left})
    {
        scene.input->Hold(KeyOf('c'));
        scene.Step();
        // The release gets a frame of its own, so that the next hold counts as a new press.
        scene.input->Release(KeyOf('c'));
        scene.Step();
        EXPECT_EQ(cameras.CurrentCameraPosition(), next);
    }
}

TEST_F(View, ThePictureLeansWithTheVehicleButDoesNotFallOver)
{
    const auto leanOfPicture = [this](float roll) {
        vehicle.Transform().SetEulerAngles({0, 0, roll});
        scene.Step(300);
        // DeltaAngle takes the short way round: a lean reported as 340 counts as 20.
        return std::abs(DeltaAngle(0, outside.Transform().EulerAngles().z));
    };
    EXPECT_NEAR(leanOfPicture(20), 20, 1);
    // Beyond some lean the picture no longer follows but returns to level.
    EXPECT_NEAR(leanOfPicture(90), 0, 1);
}

TEST_F(View, TheLensLooksAheadUnderANearlyLevelHorizon)
{
    outside.distance = 10.0f;
    vehicle.Transform().SetEulerAngles({0, 30, 20});
    // Each call sets the pitch and lets the camera settle, then gives the angles of the lens,
    // which differ from those of the outside camera's own object.
    const auto picture = [this](float pitch) {
        outside.pitchAngle = pitch;
        scene.Step(300);
        return outside.camera->Transform().EulerAngles();
    };
    // At a pitch of 16 the lens looks 5 degrees higher than the camera stands; at 26 that lift is
    // gone.
    EXPECT_NEAR(picture(16).x, 11, 0.1f);
    EXPECT_NEAR(picture(16).y, 30, 2);
    // Of the vehicle's lean of 20 degrees only a quarter reaches the picture.
    EXPECT_NEAR(picture(16).z, 5, 1);
    EXPECT_NEAR(picture(26).x, 26, 0.1f) << "there is something to look down on";

    outside.cameraMode = CarCameras::CameraMode::TargetRelative;
    EXPECT_NEAR(picture(16).z, 20, 1) << "in a loop the picture turns with the vehicle";
}

TEST_F(View, TheOutsideCameraMovesOnWhileTheGameIsPaused)
{
    Time::SetScale(0.0f);
    // Both values are out of range: 400 loses a full turn and becomes 40, and the distance is held
    // at its limit of 100.
    outside.pitchAngle = 400.0f;
    outside.distance = 1000.0f;
    scene.Step(300);
    EXPECT_EQ(outside.pitchAngle, 40.0f);
    EXPECT_NEAR(Distance(outside.Transform().Position(), vehicle.Transform().Position()), 100.0f,
                0.1f);
    outside.pitchAngle = -370.0f;
    scene.Step();
    // -370 loses a full turn and becomes -10, which the lower limit then raises to -2.
    EXPECT_EQ(outside.pitchAngle, -2.0f);
}

TEST_F(View, FromAboveAFastVehicleStaysNearTheMiddle)
{
    cameras.SetCameraPosition(Position::Center);
    scene.Step(100);
    constexpr float speed = 50.0f; // m/s
    for (int i = 0; i < 100; ++i)
    {
        // The vehicle is moved by hand before each frame, so the camera has a target that runs on
        // at 50 m/s, and its lag along z can be measured.
        vehicle.Transform().SetPosition(vehicle.Transform().Position() +
                                        Vector3::Forward() * speed * Time::Delta());
        scene.Step();
    }
    const Vector3 behind = vehicle.Transform().Position() - outside.Transform().Position();
    EXPECT_LT(behind.z, 3.0f);
}

TEST_F(View, OneFingerTurnsTheCameraAndTwoChangeItsDistance)
{
    ObserverTouch first(observer, 0);
    ObserverTouch second(observer, 1);
    surface.HandleColliderBeginMove(first);
    EXPECT_EQ(cameras.CurrentCameraPosition(), Position::Free);
    const float yaw = outside.yawAngle;
    Drag(first, {0.1f, 0});
    // A way of 0.1 turns the camera by a third of a degree, so one unit is worth 10 / 3 degrees.
    EXPECT_NEAR(outside.yawAngle - yaw, 1.0f / 3.0f, 1e-4f);
    scene.Step(1, 1.0 / 60);
    // At that rate 100 units would turn it by 333 degrees, but one frame of 1/60 s allows only 10.
    Drag(first, {100, 0});
    EXPECT_NEAR(outside.yawAngle - yaw, 10.0f + 1.0f / 3.0f, 1e-3f) << "no more in 1/60 s";
    scene.Step(60, 1.0 / 60);
    // Sixty frames of rest would allow 600 degrees if they were saved up. Only 20 are granted:
    // from 10.33 to -9.67.
    Drag(first, {-100, 0});
    EXPECT_NEAR(outside.yawAngle - yaw, -10.0f + 1.0f / 3.0f, 1e-3f) << "a rest is no part of it";

    second.position = {100, 0, 0};
    surface.HandleColliderBeginMove(second);
    // The second finger moves 200 further on while the first stays put, and the camera comes
    // nearer.
    second.position = {300, 0, 0};
    const float distance = outside.distance;
    Drag(second, {50, 0});
    EXPECT_LT(outside.distance, distance);

    surface.HandleColliderEndMove(second);
    surface.HandleColliderEndMove(first);
    Press("Cabin");
    // The touch still carries the delta of its last drag, which must not turn the head when the
    // new move begins.
    first.deltaWorldPosition = {};
    surface.HandleColliderBeginMove(first);
    Drag(first, {1, 0});
    // In the cabin one unit is worth one degree, unlike outside.
    EXPECT_NEAR(inside.angleY, 1.0f, 1e-4f);
    surface.HandleColliderEndMove(first);
    EXPECT_EQ(inside.angleY, 0.0f) << "the head turns back";
}

namespace
{

// Starts the end animation over a time hold that is already in force, and writes down its events
// in the order in which they arrive. The handlers are added before Play, so that no event is
// missed, and the hold at 0.8 comes first, so that the tests can see the time scale go back to it.
class LastMoments : public View, public Referable
{
protected:
    LastMoments()
    {
        animation.AnimationCanceled.Add(this, &LastMoments::NoteCancelled);
        animation.AnimationFinished.Add(this, &LastMoments::NoteFinished);
        other.Slow(0.8f);
        animation.Play();
    }

    void NoteCancelled() { story += "cancelled "; }
    void NoteFinished() { story += "finished "; }

    // The level scene brings this object with it; the text of the View fixture does not name it.
    EndGameAnimation& animation = scene.Get<EndGameAnimation>("End");
    std::string story;
    engine::TimeHold other{"somebody else"};
};

} // namespace

TEST_F(LastMoments, CircleTheVehicleInSlowMotion)
{
    const float yaw = outside.yawAngle;
    scene.Step(50);
    // While the animation plays, its 0.2 counts and not the 0.8 of the other hold.
    EXPECT_FLOAT_EQ(Time::Scale(), 0.2f);
    // 15 degrees in 50 frames, or 0.3 a frame.
    EXPECT_NEAR(outside.yawAngle - yaw, 15.0f, 0.5f);
    EXPECT_TRUE(animation.IsPlaying());
    scene.Step(30);
    // Even an animation that runs to its end reports cancelled first and finished second, so a
    // listener to both hears two events.
    EXPECT_EQ(story, "cancelled finished ");
    EXPECT_FLOAT_EQ(Time::Scale(), 0.8f) << "as it was before";
}

TEST_F(LastMoments, EndWithAKeyAndBreakOffWithARestart)
{
    scene.input->Hold(Key::Up);
    scene.Step(2);
    EXPECT_EQ(story, "cancelled finished ");
    animation.Play();
    animation.Stop();
    // Stop adds cancelled alone: code that waits for finished is not called after a restart.
    EXPECT_EQ(story, "cancelled finished cancelled ");
    EXPECT_FLOAT_EQ(Time::Scale(), 0.8f);
}

TEST(CameraButtons, ThatAppearWithALaterStepShowWhereThePlayerLooksFrom)
{
    LevelScene scene{R"(
        {"name": "Outside", "components": [{"type": "CarCameras"}]},
        {"name": "Behind", "active": false, "components": [{"type": "SwitchButton"}, {"type": "CameraPositionCommand"}]})"};
    // The button is inactive, so the search has to include inactive objects.
    SwitchButton& behind = *FindAll<SwitchButton>(true).front();
    behind.Object().SetActive(true);
    // The button was not active at the start, so it must take its state from the camera's present
    // place once the level reports that it has loaded.
    scene.Level().LevelLoaded();
    scene.Step();
    EXPECT_TRUE(behind.State());
}
