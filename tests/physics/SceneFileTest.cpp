/*
 * Writes a surface and a scene to a temporary folder, loads the scene and copies one of its
 * objects, to show that physics settings survive both reading and copying. The folder and the
 * physics types are made known before the scene is loaded, since its text names files and types.
 */
#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "engine/files/Resources.h"
#include "engine/physics/ConfigurableJoint.h"
#include "engine/physics/RegisterTypes.h"
#include "engine/physics/SphereCollider.h"
#include "tests/support/PhysicsTestWorld.h"
#include "tests/support/TemporaryFolder.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(Physics, CanBeWrittenInSceneFilesAndCopied)
{
    TemporaryFolder folder;
    Resources::SetFolders({folder.Path()});
    RegisterPhysicsTypes(TypeRegistry::Instance());
    WriteFile(folder / "Surfaces/Ice.surface.json", R"({"friction": 0.05})");
    WriteFile(folder / "Scenes/yard.scene.json", R"({"objects": [
        {"name": "Crane", "components": [{"type": "Rigidbody", "isKinematic": true}]},
        {"name": "Ball", "position": [0, 3, 0], "components": [
            {"type": "Rigidbody", "mass": 5, "centreOfMass": [0, -0.5, 0], "frozenRotation": {"y": true}},
            {"type": "SphereCollider", "radius": 2, "material": "Surfaces/Ice"},
            {"type": "ConfigurableJoint", "connectedBody": "/Crane",
             "y": {"low": -4, "high": -2}, "turnX": {"isFree": true}}]}
    ]})");
    PhysicsTestWorld test;
    LogCapture log;
    test.world.Scenes().Load("yard");
    test.Step();
    // The message after << is put together only when the check fails, so front() isn't called on
    // an empty list.
    EXPECT_TRUE(log.Texts(LogKind::Error).empty()) << log.Texts(LogKind::Error).front();

    // Only the ball is copied. Its collider must belong to the copy's own body, while the joint
    // goes on pointing to the crane outside the copied object.
    const SceneObject& copy = Instantiate(*FindObject("Ball"));
    const Ref<SphereCollider> collider = copy.GetComponent<SphereCollider>();
    const Ref<Rigidbody> body = copy.GetComponent<Rigidbody>();
    EXPECT_EQ(collider->Radius(), 2.0f);
    // The material is shared and not duplicated: the copy holds the same one that loading by name
    // gives.
    EXPECT_EQ(collider->Material(), Resources::Load<SurfaceMaterial>("Surfaces/Ice"));
    EXPECT_EQ(collider->Material()->friction, 0.05f);
    EXPECT_EQ(collider->Body(), body);
    EXPECT_EQ(body->Mass(), 5.0f);
    EXPECT_EQ(body->CentreOfMass(), (Vector3{0, -0.5f, 0}));
    EXPECT_TRUE(body->FrozenRotation().y);
    EXPECT_EQ(copy.GetComponent<ConfigurableJoint>()->ConnectedBody(),
              FindObject("Crane")->GetComponent<Rigidbody>());
    EXPECT_EQ(copy.GetComponent<ConfigurableJoint>()->y.low, -4.0f);
}
