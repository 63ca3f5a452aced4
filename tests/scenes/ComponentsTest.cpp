/*
 * Tests small scene components in a test world: a singleton, a host for routines, a transform
 * handled as one value and a helper that sets objects on the road. Each test builds its own
 * TestWorld and drives it by steps. Two of them also load a second scene from a temporary folder
 * to see what outlives the change.
 */
#include "engine/core/TypeBuilder.h"
#include "engine/files/Files.h"
#include "engine/files/Resources.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/SphereCollider.h"
#include "game/scenes/FibrelHost.h"
#include "game/scenes/MovementHelper.h"
#include "game/scenes/Road.h"
#include "game/scenes/SerializableTransform.h"
#include "tests/support/TemporaryFolder.h"
#include "tests/support/TestWorld.h"

#include <gtest/gtest.h>

namespace
{

class Counter final : public TesselSingleton<Counter>
{
};

class Placed final : public SerializableTransform
{
};

// Counts once before its first wait, so the number is one ahead of the frames in which it was
// resumed.
engine::Routine CountFrames(int* frames)
{
    while (true)
    {
        ++*frames;
        co_await engine::NextFrame();
    }
}

bool wasPaused = false;

void NoticePause(bool isPaused)
{
    wasPaused = isPaused;
}

// Ends with a step of its own, which callers that count frames must include.
void LoadAnotherScene(TestWorld& test, const TemporaryFolder& folder)
{
    engine::Resources::SetFolders({folder.Path()});
    engine::WriteFile(folder / "Scenes/next.scene.json", R"({"objects": [{"name": "next"}]})");
    test.world.Scenes().Load("next");
    test.Step();
}

} // namespace

TEST(TesselSingleton, IsCreatedOnceAndSurvivesSceneLoadsButNotItsEnd)
{
    const TemporaryFolder folder;
    TestWorld test;
    const engine::Ref<Counter> counter = Counter::Instance();
    EXPECT_EQ(counter->Name(), "Counter");
    LoadAnotherScene(test, folder);
    EXPECT_NE(engine::FindObject("next"), nullptr);
    EXPECT_EQ(Counter::Instance(), counter);

    // Destroying the object by hand ends the singleton: Instance() then gives null and makes no
    // new one.
    engine::DestroyNow(counter->Object());
    EXPECT_EQ(Counter::Instance(), nullptr);
}

TEST(FibrelHost, RunsRoutinesAcrossSceneLoadsAndTellsOfPauses)
{
    const TemporaryFolder folder;
    TestWorld test;
    FibrelHost::ApplicationPause.Add(&NoticePause);
    int frames = 0;
    const engine::RoutineHandle routine = FibrelHost::HostFibrel(CountFrames(&frames));
    EXPECT_EQ(frames, 1) << "the first step runs at once";
    LoadAnotherScene(test, folder);
    test.Step();
    // One from the start, one from the step inside LoadAnotherScene and one from the step after it
    // make 3.
    EXPECT_EQ(frames, 3);

    FibrelHost::StopHostedFibrel(routine);
    test.Step();
    EXPECT_EQ(frames, 3);
    test.world.SetPaused(true);
    EXPECT_TRUE(wasPaused);
}

TEST(SerializableTransform, TakesAndSetsWhereTheObjectStands)
{
    TestWorld test;
    Placed& placed = test.Add<Placed>();
    const TransformValue value({1.0f, 2.0f, 3.0f}, engine::Quaternion::Euler(0.0f, -90.0f, 0.0f),
                               {2.0f, 2.0f, 2.0f});
    // Angles are read within a full turn, so -90 comes back as 270.
    EXPECT_NEAR(value.Rotation().y, 270.0f, 1e-3f);
    placed.SetTransformValue(value);
    EXPECT_EQ(placed.Transform().Position(), (engine::Vector3{1.0f, 2.0f, 3.0f}));
    EXPECT_EQ(placed.Transform().LocalScale().x, 2.0f);
    EXPECT_NEAR(placed.TransformValue().Rotation().y, 270.0f, 1e-3f);
}

TEST(MovementHelper, PutsThingsOnTheRoad)
{
    TestWorld test;
    ColliderMovementHelper& box = test.Add<ColliderMovementHelper>();
    engine::BoxCollider& collider = box.Object().AddComponent<engine::BoxCollider>();
    collider.SetSize({1.0f, 4.0f, 1.0f});
    collider.SetCentre({0.0f, 0.5f, 0.0f});
    box.Transform().SetPosition({5.0f, 7.0f, 0.0f});
    box.Snap();
    EXPECT_EQ(box.Transform().Position().y, 7.0f) << "without a road it stays";

    test.Add<Road>().Transform().SetPosition({0.0f, 10.0f, 0.0f});
    box.Snap();
    // Half the height less the raised centre puts the underside on the road: 10 + 4 / 2 - 0.5 =
    // 11.5. x and z stay as they were.
    EXPECT_EQ(box.Transform().Position(), (engine::Vector3{5.0f, 11.5f, 0.0f}));

    // A half goes to the even multiple: 0.25 / 0.5 = 0.5 becomes 0, while 0.75 / 0.5 = 1.5 becomes
    // 2 and gives 1.0. A step of zero gives 0.
    EXPECT_EQ(MovementHelper::Round(0.25f, 0.5f), 0.0f);
    EXPECT_EQ(MovementHelper::Round(0.75f, 0.5f), 1.0f);
    EXPECT_EQ(MovementHelper::Round(1.0f, 0.0f), 0.0f);
}
