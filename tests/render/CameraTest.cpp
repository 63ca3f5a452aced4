/*
 * Checks how a camera converts between world, viewport and screen, what RenderSystem tells the
 * components around it, and which camera counts as the main one. The fixture fixes the screen at
 * 1000 by 500 pixels, from which the expected pixel values follow, and holds one camera called
 * "eye". Witness is put beside a camera or a renderer and keeps the callbacks in order, so a test
 * can compare the whole history after some steps.
 */
#include "engine/render/Camera.h"

#include "engine/core/TypeBuilder.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/RenderSystem.h"
#include "engine/render/Screen.h"
#include "tests/support/TestWorld.h"

#include <gmock/gmock.h>

using namespace engine;

namespace
{

/// Writes down what the engine tells the neighbours of cameras and renderers.
class Witness : public Component
{
public:
    static void Describe(TypeBuilder<Witness>&) {}

    void OnBeforeCamera(Camera& camera) override
    {
        // The current camera has to be set before this callback runs, because the name is read
        // through it and not through the argument.
        calls.push_back("before " + Camera::Current()->Name());
        EXPECT_EQ(Camera::Current(), &camera);
    }
    void OnAfterCamera(Camera&) override { calls.push_back("after"); }
    void OnBecameVisible() override { calls.push_back("visible"); }
    void OnBecameInvisible() override { calls.push_back("invisible"); }

    std::vector<std::string> calls;
};

class CameraTest : public testing::Test
{
protected:
    CameraTest() : camera(test.Add<Camera>("eye")) { Screen::SetResolution(1000, 500, false); }

    TestWorld test;
    Camera& camera;
};

void ExpectNear(const Vector3& actual, const Vector3& expected)
{
    // One bound on the distance between the points serves both for pixels and for world units.
    EXPECT_NEAR(Distance(actual, expected), 0.0f, 1e-2f)
        << actual.x << ", " << actual.y << ", " << actual.z;
}

} // namespace

TEST_F(CameraTest, ScreenAndWorldPointsMatchInBothProjections)
{
    camera.Transform().SetPose({10, 2, -5}, Quaternion::Euler(0, 90, 0)); // looks along +x
    for (const bool isOrthographic : {true, false})
    {
        camera.isOrthographic = isOrthographic;
        const Vector3 ahead = camera.Transform().Position() + Vector3{8, 0, 0};
        // A point straight ahead lands in the middle of the screen, and z carries its distance
        // from the camera, 8.
        ExpectNear(camera.WorldToScreen(ahead), {500, 250, 8});
        // The camera's right is -z, and up is up.
        const Vector3 seen = camera.WorldToScreen(ahead + Vector3{0, 1, -1});
        EXPECT_GT(seen.x, 500);
        EXPECT_GT(seen.y, 250);
        ExpectNear(camera.ScreenToWorld(seen), ahead + Vector3{0, 1, -1});

        // A depth of 0 means the plane through the camera itself, so x must be the camera's own 10
        // in either projection.
        const float atCamera = camera.ScreenToWorld({seen.x, seen.y, 0}).x;
        EXPECT_NEAR(atCamera, camera.Transform().Position().x, 1e-3f);

        const Ray ray = camera.ScreenRay({seen.x, seen.y});
        // With a direction of length 1, the dot product is the distance along the ray to the place
        // nearest the point. If that place is the point itself, the ray passes through it.
        ExpectNear(ray.At(Dot(ahead + Vector3{0, 1, -1} - ray.origin, ray.direction)),
                   ahead + Vector3{0, 1, -1});
    }
}

TEST_F(CameraTest, AViewportTakesItsPartOfTheScreenAndItsAspect)
{
    camera.isOrthographic = true;
    camera.orthographicSize = 10;
    // The orthographic size is half the height. With an aspect of 1000 / 500 = 2 the half width is
    // 20, so the upper right corner at depth 5 is (20, 10, 5).
    ExpectNear(camera.ViewportToWorld({1, 1, 5}), {20, 10, 5});

    // The right half of the screen is 500 by 500 pixels, hence an aspect of 1, and x = 10 now
    // reaches the right edge.
    camera.viewport = {0.5f, 0.0f, 0.5f, 1.0f};
    EXPECT_EQ(camera.Aspect(), 1.0f);
    ExpectNear(camera.WorldToScreen({10, 10, 5}), {1000, 500, 5});
    // An aspect set by hand overrides the one of the viewport, so the half width is 20 again.
    camera.SetAspect(2.0f);
    ExpectNear(camera.WorldToScreen({20, 10, 5}), {1000, 500, 5});
}

TEST_F(CameraTest, SeesAndTellsWithoutAGraphicsDevice)
{
    // The system gets no device here; culling and the callbacks have to work without one.
    test.world.AddSystem(std::make_unique<RenderSystem>());
    Witness& besideCamera = camera.Object().AddComponent<Witness>();
    MeshRenderer& box = test.Add<MeshRenderer>("box");
    const std::unique_ptr<Mesh> quad = Mesh::Quad();
    box.GetComponent<MeshFilter>()->SetSharedMesh(quad.get());
    Witness& besideBox = box.Object().AddComponent<Witness>();

    box.Transform().SetPosition({0, 0, 10});
    test.Step();
    EXPECT_TRUE(box.IsVisible());
    EXPECT_THAT(besideCamera.calls, testing::ElementsAre("before eye", "after"));

    box.Transform().SetPosition({0, 0, -10});
    test.Step();
    EXPECT_FALSE(box.IsVisible());

    box.Transform().SetPosition({0, 0, 10});
    // The box lies on layer 0, whose bit is cleared. It is ahead of the camera again, so the mask
    // alone keeps it hidden.
    camera.layers.bits &= ~1u;
    test.Step();
    EXPECT_FALSE(box.IsVisible()) << "the camera leaves its layer out";
    // Three steps give two calls: the box was already invisible before the last one, and only a
    // change is told.
    EXPECT_THAT(besideBox.calls, testing::ElementsAre("visible", "invisible"));
}

TEST_F(CameraTest, TheMainCameraIsTheFirstEnabledOneWithTheTag)
{
    // An enabled camera is not enough while none has the tag.
    EXPECT_EQ(Camera::Main(), nullptr);
    Camera& other = test.Add<Camera>("other");
    other.Object().SetTag("MainCamera");
    // This camera gets its tag last but was made first, and it still wins. The order of tagging
    // doesn't count.
    camera.Object().SetTag("MainCamera");
    EXPECT_EQ(Camera::Main(), &camera);
    camera.SetEnabled(false);
    EXPECT_EQ(Camera::Main(), &other);
}
