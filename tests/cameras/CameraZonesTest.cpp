/*
 * Checks how the surroundings change the camera: tunnels, walls, hills, poles, action zones, loops
 * and the vehicle's own direction. The fixture builds one level, and the tests put the car or an
 * obstacle somewhere, step some frames and compare the outside camera's fields with values noted
 * before. Many tests also undo the change, because a zone or obstacle must give back what it
 * altered. The order matters there: the usual values have to be read before the obstacle appears.
 */
#include "engine/core/Time.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "game/cameras/ActionCamera.h"
#include "game/cameras/CameraDependent.h"
#include "game/cameras/CameraSettingsManager.h"
#include "game/cameras/CarCameras.h"
#include "game/cameras/ObstaclesCheck.h"
#include "game/cameras/VehicleCameraModeTrigger.h"
#include "game/ui/buttons/SwitchButton.h"
#include "tests/level/LevelScene.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace VorurazIvoz::Cameras;
using Position = RelativeCameraPosition;

namespace
{

/// A level with an outside camera, and buttons for three of its places.
class Surroundings : public testing::Test
{
protected:
    // The tunnel's trigger is 20 m long around z = 40, so it reaches from 30 to 50, and a car at 0
    // is well outside. The child Behind is the point that ObstaclesCheck is told to use as a
    // camera collider.
    static constexpr const char* objects = R"(
        {"name": "Outside", "components": [{"type": "CarCameras"}, {"type": "ObstaclesCheck",
            "collisionLayerMask": ["Default"], "cameraColliders": ["Behind"], "maxLerpDistance": 1, "maxLerpDistanceRatio": 1}],
         "children": [{"name": "Lens", "components": [{"type": "Camera"}]}, {"name": "Behind"}]},
        {"name": "Action", "components": [{"type": "Camera", "enabled": false}, {"type": "ActionCameraController"}]},
        {"name": "Back", "components": [{"type": "SwitchButton"}, {"type": "CameraPositionCommand"}]},
        {"name": "Front", "components": [{"type": "SwitchButton"}, {"type": "CameraPositionCommand", "cameraPosition": "Front"}]},
        {"name": "Above", "components": [{"type": "SwitchButton"}, {"type": "CameraPositionCommand", "cameraPosition": "Center"}]},
        {"name": "Tunnel", "position": [0, 0, 40], "components": [
            {"type": "BoxCollider", "isTrigger": true, "size": [20, 20, 20]},
            {"type": "CameraSettingsCollider", "pitchAngleMin": 2, "pitchAngleMax": 20, "distanceMax": 8}]})";

    // Sets the car down at a place on the z axis and steps a few frames, in which triggers can
    // notice that it came or left.
    void DriveTo(float z)
    {
        scene.Car().Transform().SetPosition({0, 0, z});
        scene.Car().Rigidbody()->SetVelocity({0, 0, 1});
        scene.Step(3);
    }

    Surroundings() { scene.Step(3); }

    /// Before the scene, which names it.
    const bool hasLayer = (Layers::SetName(0, "Default"), true);
    LevelScene scene{objects};
    CameraSettingsManager& cameras = CameraSettingsManager::Instance();
    CarCameras& outside = scene.Get<CarCameras>("Outside");
};

} // namespace

TEST_F(Surroundings, ATunnelKeepsTheCameraLowUntilTheVehicleHasLeft)
{
    cameras.SetOutsideCameraPosition(Position::Center);
    // Noted after Center was chosen, since these are the values that must come back on leaving.
    const float distance = outside.distance;
    const float pitch = outside.pitchAngle;
    DriveTo(40);
    EXPECT_EQ(cameras.CurrentCameraPosition(), Position::Back);
    EXPECT_TRUE(cameras.BlockTopView);
    EXPECT_LE(outside.distance, 8.0f);
    EXPECT_LE(outside.pitchAngle, 20.0f);

    DriveTo(0);
    EXPECT_EQ(cameras.CurrentCameraPosition(), Position::Center);
    EXPECT_FALSE(cameras.BlockTopView);
    EXPECT_EQ(outside.distance, distance);
    EXPECT_EQ(outside.pitchAngle, pitch);

    DriveTo(40);
    // The car is still inside here, so the tunnel's limit of 8 has to be lifted by the preload and
    // not by an exit.
    scene.Level().LevelPreload();
    EXPECT_EQ(outside.distanceMax, 100.0f) << "another level leaves the tunnel too";
}

TEST_F(Surroundings, AWallPullsTheCameraInFrontOfIt)
{
    // Gives the camera time to come to rest; the line of view measured below would otherwise be
    // that of a camera on its way.
    scene.Step(200);
    const float usual = outside.distance;
    const float usualMax = outside.distanceMax;
    const Vector3 target = outside.target->Position();
    const Vector3 way = (outside.Transform().Position() - target).Normalised();
    BoxCollider& wall = scene.Add<BoxCollider>("Wall");
    wall.SetSize({30, 30, 1});
    // The wall is 1 m thick and turned across the line of view, so its near face is at 7.5 - 0.5 =
    // 7 m. The camera is expected a little nearer, at 7 - 0.1 - 1 = 5.9 m.
    wall.Transform().SetPosition(target + way * 7.5f);
    wall.Transform().SetForward(way);
    scene.Step();
    EXPECT_NEAR(outside.distance, 7.0f - 0.1f - 1.0f, 0.05f);
    // The upper limit comes down together with the distance, so both have to be restored when the
    // wall goes.
    EXPECT_EQ(outside.distanceMax, outside.distance);

    wall.Object().SetActive(false);
    scene.Step();
    EXPECT_EQ(outside.distance, usual);
    EXPECT_EQ(outside.distanceMax, usualMax);

    wall.Object().SetActive(true);
    scene.Step();
    // The level is loaded while the wall still holds the camera, so the shortened limit is in
    // force at that moment and must not be taken for the usual one.
    scene.Level().LoadLevel(false);
    scene.Step(LevelScene::loadingFrames);
    wall.Object().SetActive(false);
    scene.Step();
    EXPECT_EQ(outside.distanceMax, usualMax) << "the next vehicle inherits nothing from the wall";
}

TEST_F(Surroundings, AHillBehindTheVehicleIsLookedOver)
{
    scene.Step(200);
    const float usual = outside.distance;
    const Vector3 target = outside.target->Position();
    const auto height = [&] { return outside.Transform().Position().y - target.y; };
    const float usualHeight = height();
    Layers::SetName(9, "Road");
    BoxCollider& hill = scene.Add<BoxCollider>("Hill");
    // Not on Default, the one layer in the obstacle mask, so the hill does not shorten the
    // distance as the wall does.
    hill.Object().SetLayer(9);
    hill.SetSize({30, 8, 30});
    // The hill covers heights from 0 to 8 m above the target and reaches from 10 to 40 m behind
    // it, where the camera would be.
    hill.Transform().SetPosition(target + Vector3{0, 4, -25});
    scene.Step(200);
    EXPECT_GT(height(), usualHeight + 2);
    EXPECT_EQ(outside.distance, usual);

    // Now the box hangs from 4 to 12 m right over the vehicle, and the camera should return to its
    // usual height.
    hill.Transform().SetPosition(target + Vector3{0, 8, 0});
    scene.Step(200);
    EXPECT_NEAR(height(), usualHeight, 0.1f) << "a bridge is not";
}

TEST_F(Surroundings, ACameraBehindAPoleGoesNeitherToAndFroNorBackAtOnce)
{
    FindObject("Behind")->Transform().SetLocalPosition({3, 0, 0}); // looks past from nearer
    scene.Step(200);
    const Vector3 target = outside.target->Position();
    const Vector3 way = FindObject("Behind")->Transform().Position() - target;
    BoxCollider& pole = scene.Add<BoxCollider>("Pole");
    pole.SetSize({0.5f, 30, 0.5f});
    pole.Transform().SetPosition(target + way * 0.4f);
    const float usual = outside.distance;
    // Each frame is checked, because a camera that swings between two distances could look right
    // in a single one.
    for (int frame = 0; frame < 50; ++frame)
    {
        scene.Step();
        ASSERT_LT(outside.distance, usual / 2) << frame;
    }

    pole.Object().SetActive(false);
    scene.Step();
    // The pole now leaves room for 0.9 of the way instead of 0.4, yet after so few frames the
    // distance really in use must still be short.
    pole.Transform().SetPosition(target + way * 0.9f);
    pole.Object().SetActive(true);
    scene.Step();
    EXPECT_LT(outside.CurrentDistance(), usual / 2) << "it comes back gently";
}

TEST_F(Surroundings, ABodyWithoutMaterialsTurnsSeeThroughAlone)
{
    const MeshRenderer& body = scene.Add<MeshRenderer>("Body");
    const MeshRenderer& house = scene.Add<MeshRenderer>("House");
    auto& controller = scene.Add<ObjectTransparencyController>("Controller");
    // Only the body is handed over, so the house must keep its empty material.
    controller.Init({&body.Object()});

    controller.SetTransparency(true);
    ASSERT_NE(body.SharedMaterial(), nullptr);
    EXPECT_EQ(body.SharedMaterial()->Shader(), Shader::Find("Transparent/Diffuse"));
    EXPECT_EQ(house.SharedMaterial(), nullptr);
    controller.SetTransparency(false);
    // The body does not go back to having no material: it keeps one with the Standard shader.
    EXPECT_EQ(body.SharedMaterial()->Shader(), Shader::Find("Standard"));
}

TEST_F(Surroundings, TheActionCameraWatchesTheVehicleForFiveSeconds)
{
    BoxCollider& trigger = scene.Add<BoxCollider>("Voraza_ActionCamInTrigger");
    trigger.SetSize({20, 20, 20});
    trigger.SetTrigger(true);
    trigger.Transform().SetPosition({0, 0, -60});
    // The action camera takes its place from this child, 7 m to the side of the trigger's middle.
    SceneObject::Create("Spot", &trigger.Transform()).Transform().SetLocalPosition({7, 0, 0});
    trigger.Object().AddComponent<ActionCameraTriggerController>();
    scene.Step();
    const Camera& action = scene.Get<Camera>("Action");
    DriveTo(-60);
    ASSERT_TRUE(action.Enabled());
    EXPECT_FALSE(outside.camera->Enabled());
    EXPECT_FLOAT_EQ(Time::Scale(), 0.8f);
    EXPECT_NEAR(action.Transform().Position().x, 7, 1e-4f);
    const Vector3 way = scene.Car().Transform().Position() - action.Transform().Position();
    EXPECT_LT(Angle(way, action.Transform().Forward()), 1.0f);

    // At a scale of 0.8, five seconds of game time last 5 / 0.8 = 6.25 s.
    scene.Step(350); // slow motion: five seconds take longer
    EXPECT_FALSE(action.Enabled());
    EXPECT_TRUE(outside.camera->Enabled());
    EXPECT_FLOAT_EQ(Time::Scale(), 1.0f);
    // A second switch-off, with the action camera already off, must leave the outside camera on.
    ActionCameraController::Instance()->DisactivateActionCam();
    EXPECT_TRUE(outside.camera->Enabled());
}

TEST_F(Surroundings, OverlappingLoopsKeepTheirModeUntilTheVehicleHasLeftBoth)
{
    const CarCameras::CameraMode usual = outside.cameraMode;
    // The triggers reach from 92 to 108 and from 102 to 118. At 105 the car is in both, at 112
    // only in the second, so leaving the first must not end the mode.
    for (const float z : {100.0f, 110.0f})
    {
        BoxCollider& loop = scene.Add<BoxCollider>("Loop");
        loop.SetSize({20, 20, 16});
        loop.SetTrigger(true);
        loop.Transform().SetPosition({0, 0, z});
        loop.Object().AddComponent<VehicleCameraModeTrigger>();
    }
    DriveTo(100);
    EXPECT_EQ(outside.cameraMode, CarCameras::CameraMode::TargetRelative);
    DriveTo(105);
    DriveTo(112);
    EXPECT_EQ(outside.cameraMode, CarCameras::CameraMode::TargetRelative);
    DriveTo(200);
    EXPECT_EQ(outside.cameraMode, usual);
}

TEST_F(Surroundings, TheViewTurnsRoundWithTheVehicle)
{
    scene.Car().Object().AddComponent<VehicleAutomaticCamera>();
    const auto drive = [&](float speed) {
        scene.Car().Rigidbody()->SetVelocity({0, 0, speed});
        scene.Step(3);
        return cameras.CurrentCameraPosition();
    };
    // The view changes at 2 m/s either way but not at 1, so slow rolling to and fro does not flip
    // it. The order of the calls matters: the middle two show that Front is kept.
    EXPECT_EQ(drive(-2), Position::Front);
    EXPECT_EQ(drive(-1), Position::Front);
    EXPECT_EQ(drive(1), Position::Front);
    EXPECT_EQ(drive(2), Position::Back);
}
