/*
 * Checks the components that fit a scene to the performance class. They are given values by class,
 * the class is changed through the DevicePerformance singleton, and the camera, lights, particles,
 * shaders or quality level they act on are read back. Components that are already there follow a
 * change at once, without a step in between; a camera added later takes up the class already
 * known. The last tests bring in the level, the quality level and the frame rate as further
 * influences on how far a camera sees.
 */
#include "engine/particles/ParticleSystem.h"
#include "engine/render/Camera.h"
#include "engine/render/Material.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/QualitySettings.h"
#include "game/level/GameSettings.h"
#include "game/performance/ChangeCameraDistanceRealtime.h"
#include "game/performance/ChangeCameraParamsOnTargetPerformance.h"
#include "game/performance/ChangeEffectsTargetPerformance.h"
#include "game/performance/ChangeLightingOnTargetPerformance.h"
#include "game/performance/ChangeParticleOnSpecifiedDevices.h"
#include "game/performance/ChangeQualitySettings.h"
#include "game/performance/ChangeShadersOnTargetPerformance.h"
#include "game/performance/DestroyOnSpecifiedDevices.h"
#include "game/performance/DevicePerformance.h"
#include "game/performance/SetDrawDistanceToFPS.h"
#include "game/scenes/DontDestroyOnLoad.h"
#include "game/scenes/VantorSceneManager.h"
#include "game/startup/ApplicationInitialization.h"
#include "sdk/config/testing/FPSCounter.h"
#include "tests/sdk/SdkWorld.h"
#include "tests/support/GameScene.h"

#include <gtest/gtest.h>

using namespace engine;
using Performance::DevicePerformance;
using Performance::DevicePerformanceClass;

namespace
{

void Become(DevicePerformanceClass newClass)
{
    DevicePerformance::Instance().SetPerformanceClass(newClass);
}

/// A camera that sees 300, 500 and 700 m by class.
Camera& AddCamera(TestWorld& test)
{
    SceneObject& object = SceneObject::Create("Camera");
    // The object stays inactive until the list is filled, so that the component does not become
    // active with an empty one.
    object.SetActive(false);
    Camera& camera = object.AddComponent<Camera>();
    // Not in order of speed, and without an entry for Medium, so that the tests also cover the
    // search for a class that fits.
    object.AddComponent<ChangeCameraParamsOnTargetPerformance>().cameraClassParameters = {
        {DevicePerformanceClass::Fast, 700},
        {DevicePerformanceClass::Slow, 300},
        {DevicePerformanceClass::Medium_Fast, 500}};
    object.SetActive(true);
    test.Step();
    return camera;
}

} // namespace

TEST(QualitySwitch, FollowsTheClassOfTheDevice)
{
    SdkWorld sdk;
    const Camera& camera = AddCamera(sdk.test);
    EXPECT_EQ(camera.farDistance, 1000) << "nothing is known yet";

    DevicePerformance::Instance().InitPerformance();
    // InitPerformance arrives at Fast here, hence 700.
    EXPECT_EQ(camera.farDistance, 700);
    // Medium has no entry of its own and takes the next faster one, Medium_Fast with 500.
    Become(DevicePerformanceClass::Medium);
    EXPECT_EQ(camera.farDistance, 500);
    Become(DevicePerformanceClass::Slow);
    EXPECT_EQ(camera.farDistance, 300);
}

TEST(QualitySwitch, PrefersThePublishersEntriesAndOnesForTheDeviceItself)
{
    // Three sources compete: the entry for the device, which is "far" and thus no number, the
    // publisher's entry for the class with 600, and the camera's own 700. The first one that can
    // be read wins.
    SdkWorld sdk(
        Parameter("CAMERA_SETTINGS", "classes=Fast@distance:600|devices=Undefined@distance:far"));
    DevicePerformance::Instance().InitPerformance();
    EXPECT_EQ(AddCamera(sdk.test).farDistance, 600) << "the device's own entry is damaged";
}

TEST(QualitySwitch, LeavesTheLevelForAnUnknownName)
{
    // The class is Fast, whose entry names no known level. The sound entry for Slow must not be
    // used in its place.
    SdkWorld sdk(Parameter("QUALITY_SETTINGS", "classes=Fast@quality:Splendid;Slow@quality:Fast"));
    DevicePerformance::Instance().InitPerformance();
    SceneObject& object = SceneObject::Create("Switch");
    const int before = QualitySettings::CurrentLevel();
    // Begins after InitPerformance, so that it holds what ChangeParameters reports.
    const LogCapture log;
    object.AddComponent<VorurazIvoz::HUDScaler::HookBehaviour>().ChangeParameters(
        Performance::PerformanceFunctionality::QUALITY_SETTINGS);
    EXPECT_EQ(QualitySettings::CurrentLevel(), before);
    EXPECT_TRUE(log.Has(LogKind::Warning, "There is no quality level \"Splendid\""));
}

TEST(QualitySwitch, ChangesLightsParticlesObjectsAndEffects)
{
    const std::string slowLast =
        R"([{"devicePerformanceClass": "Slow", "lightingType": "STATIC"},
            {"devicePerformanceClass": "Fast", "lightingType": "DYNAMIC"}])";
    GameScene scene(
        R"({"name": "Lamps", "components": [{"type": "ChangeLightingOnTargetPerformance",
            "functionality": "LIGHTING", "perClassParams": )" +
        slowLast + R"(, "lightingObjects": [
            {"lightingType": "STATIC", "lightingObject": "Glow"},
            {"lightingType": "DYNAMIC", "lightingObject": "Light"}]}],
            "children": [{"name": "Glow"}, {"name": "Light"}]},
        {"name": "Smoke", "components": [{"type": "ParticleSystem"},
            {"type": "ChangeParticleOnSpecifiedDevices", "particleSystemClassParameters": [
                {"devicePerformance": "Slow", "maxParticles": 20}, {"devicePerformance": "Fast", "maxParticles": 90}]}]},
        {"name": "Statue", "components": [{"type": "DestroyOnSpecifiedDevices", "performanceClass": "Slow"}]},
        {"name": "Effects", "components": [{"type": "DontDestroyOnLoad"}, {"type": "ChangeEffectsTargetPerformance",
            "forceSlowOnPhones": false, "cameraClassEffects": [{"devicePerformance": "Slow", "TurnOffEffects": ["DontDestroyOnLoad"]},
                {"devicePerformance": "Fast", "TurnOffEffects": ["Nothing"]}]}]})");
    DevicePerformance::Instance().InitPerformance();
    const Ref<SceneObject> statue = FindObject("Statue");
    // Objects 0 and 1 are the STATIC and the DYNAMIC one, which the list above gives to Slow and
    // Fast. They are fetched once and held by Ref, as they are switched off and on below.
    const Ref<SceneObject> glow =
        scene.Get<ChangeLightingOnTargetPerformance>("Lamps").lightingObjects[0].lightingObject;
    const Ref<SceneObject> light =
        scene.Get<ChangeLightingOnTargetPerformance>("Lamps").lightingObjects[1].lightingObject;
    const ParticleSystem& smoke = scene.Get<ParticleSystem>("Smoke");
    // This component plays the part of an effect: the Slow entry lists it by its type name, while
    // the Fast entry lists just "Nothing", which leaves it enabled.
    const Component& effect = scene.Get<DontDestroyOnLoad>("Effects");

    // InitPerformance has left the class at Fast, so the three rounds change it each time, and
    // Slow is reached a second time after a return to Fast.
    for (const bool isSlow : {true, false, true})
    {
        Become(isSlow ? DevicePerformanceClass::Slow : DevicePerformanceClass::Fast);
        EXPECT_EQ(glow->IsActive(), isSlow);
        EXPECT_EQ(light->IsActive(), !isSlow);
        EXPECT_EQ(smoke.maxCount, isSlow ? 20 : 90);
        // The statue is merely switched off on Slow: it is there again in the second round.
        EXPECT_EQ(statue->IsActive(), !isSlow);
        EXPECT_EQ(effect.Enabled(), !isSlow);
    }
}

TEST(QualitySwitch, GivesMaterialsSimplerShadersAndTheirOwnBack)
{
    SdkWorld sdk;
    Material water("Water");
    auto& sea = SceneObject::Create("Sea").AddComponent<MeshRenderer>();
    sea.SetSharedMaterial(&water);
    auto& change = sdk.test.Add<ChangeShadersOnTargetPerformance>();
    // Material and shader share the name "Water" here: the first one picks the material, the one
    // beside Fast is the shader it is to have.
    change.shaderQualityChange = {
        {"Water",
         StandardShaderMode::Opaque,
         {{DevicePerformanceClass::Slow, "Unlit"}, {DevicePerformanceClass::Fast, "Water"}},
         {}}};
    ApplicationInitialization::InitInstance();
    // Initialization takes a number of frames. The limit of 100 rounds of 10 steps ends the loop
    // even if it never finishes.
    for (int frame = 0; frame < 100 && !ApplicationInitialization::IsInitialized(); ++frame)
    {
        sdk.test.Step(10);
    }
    // The load is announced while the sea wears the material. The change of class then alters the
    // material itself, which is why the test can ask water and not the renderer.
    VantorSceneManager::LoadSceneFinished("menu");
    Become(DevicePerformanceClass::Slow);
    EXPECT_EQ(water.Shader()->Name(), "Unlit");

    // The scene is left, and comes back later with the same material.
    sea.SetSharedMaterial(nullptr);
    // At this load nothing in the scene uses the material. The next one finds it again, and the
    // change to Fast must still reach it.
    VantorSceneManager::LoadSceneFinished("menu");
    sea.SetSharedMaterial(&water);
    VantorSceneManager::LoadSceneFinished("menu");
    Become(DevicePerformanceClass::Fast);
    EXPECT_EQ(water.Shader()->Name(), "Water");
}

TEST(SetDrawDistanceToFPS, FollowsLevelAndQuality)
{
    GameScene scene(R"({"name": "Eye", "components": [{"type": "Camera"},
        {"type": "VorurazIvoz.SetDrawDistanceToFPS", "levelDrawDistances": [
            {"levelModeData": {"levelName": "level01"}, "drawDistance": 400},
            {"levelModeData": {"levelName": "level02"}, "drawDistance": 800, "forceDistanceOnAllQuality": true},
            {"levelModeData": {"levelName": "level04"}, "drawDistance": -1}]}]})");
    const Camera& camera = scene.Get<Camera>("Eye");
    // The level is named first, since the distance is set when the vehicle is reported as loaded.
    const auto distanceIn = [&](const std::string& level) {
        GameSettings::Instance().levelSettings.SetLevelName(level);
        scene.Level().VehicleLoaded();
        return camera.farDistance;
    };
    // At level 0 the 400 m of level01 are cut to 300, and level 3 at the end lets all 400 through.
    // The 800 m of level02 hold even at level 0, because that entry forces them.
    QualitySettings::SetLevel(0);
    EXPECT_EQ(distanceIn("level01"), 300);
    EXPECT_EQ(distanceIn("level02"), 800);
    // Level03 has no entry and level04 has -1, so both keep what level02 has set; the order of
    // these calls is what makes 800 the expected value.
    EXPECT_EQ(distanceIn("level03"), 800) << "nobody says anything about it";
    EXPECT_EQ(distanceIn("level04"), 800) << "this one is to be left alone";
    QualitySettings::SetLevel(3);
    EXPECT_EQ(distanceIn("level01"), 400);
}

TEST(ChangeCameraDistanceRealtime, SeesLessFarWhileItIsSlowAndNeverFartherThanTheClassAllows)
{
    SdkWorld sdk;
    FPSCounter::ShowFPS();
    Camera& camera = AddCamera(sdk.test);
    auto& adaptation = camera.Object().AddComponent<ChangeCameraDistanceRealtime>();
    adaptation.MinDistance = 200;
    // With 0 the component has no upper limit of its own, and the distance of the class, 300 for
    // Slow, is the limit.
    adaptation.MaxDistance = 0;
    DevicePerformance::Instance().InitPerformance();
    Become(DevicePerformanceClass::Slow);
    sdk.test.Step(300, 1.0 / 60);
    EXPECT_EQ(camera.farDistance, 300);
    // 15 s at 20 frames a second bring the distance down to MinDistance. The 900 frames after that
    // are 15 s at 60, enough to climb back to 300, where it stops.
    sdk.test.Step(300, 1.0 / 20);
    EXPECT_EQ(camera.farDistance, 200);
    sdk.test.Step(900, 1.0 / 60);
    EXPECT_EQ(camera.farDistance, 300);

    // A limit above 0 takes the place of the 300 m of the class.
    adaptation.MaxDistance = 500;
    sdk.test.Step(300, 1.0 / 60);
    EXPECT_EQ(camera.farDistance, 500);
}

TEST(ChangeCameraDistanceRealtime, SeesAsFarWheneverALevelStarts)
{
    SdkWorld sdk;
    FPSCounter::ShowFPS();
    Camera& camera = AddCamera(sdk.test);
    // The runs last from 35 / 60 = 0.58 s to 69 / 60 = 1.15 s, so that the component starts and
    // ends at many different points of the counter's period. None of them may make it see less far
    // at a steady 60 frames a second.
    for (int frames = 35; frames < 70; ++frames) // in one of them the counter begins anew
    {
        auto& adaptation = camera.Object().AddComponent<ChangeCameraDistanceRealtime>();
        adaptation.MaxDistance = 0;
        sdk.test.Step(frames, 1.0 / 60);
        ASSERT_EQ(camera.farDistance, 1000) << frames;
        // Removed at once, so that the next round starts a fresh component while the camera and
        // the counter go on.
        DestroyNow(adaptation);
    }
}
