/*
 * Hits a car with collisions made by hand and checks the hit points lost, the depth of the dents,
 * the repair, and a bumper that breaks off and returns. The fixture calls OnCollisionEnter
 * directly, so impacts need no other body and count at once. The scene is stepped only where
 * something takes time: the repair, the fall of the broken piece and its removal.
 */
#include "engine/physics/Collision.h"
#include "engine/physics/Rigidbody.h"
#include "engine/render/MeshBuilder.h"
#include "engine/render/MeshRenderer.h"
#include "game/vehicles/CarDamageBones.h"
#include "tests/support/GameScene.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

/// A car at the origin that looks along +z, with a body of some vertices and a bumper that falls
/// off easily.
class Dents : public testing::Test
{
protected:
    // The car is kinematic, so it stays at the origin; without noise and with a multiplier of 1
    // the results can be predicted. Both parts use the same mesh, and the bumper has a tenth of
    // the body's hit points.
    static constexpr const char* objects = R"({"name": "Car", "components": [
            {"type": "Rigidbody", "isKinematic": true},
            {"type": "CarDamageBones", "multiplier": 1, "deformNoise": 0, "deformableParts": [
                {"meshFilter": "Body", "hitPoints": 5},
                {"meshFilter": "Bumper", "hitPoints": 0.5, "detachable": true}]}],
         "children": [
            {"name": "Body", "components": [{"type": "MeshFilter", "mesh": "body"}]},
            {"name": "Bumper", "position": [0, 0, 2.1], "components": [{"type": "MeshFilter", "mesh": "body"}]}]})";

    /// Something comes against the car at a place, m/s.
    void Hit(const Vector3& place, const Vector3& normal, const Vector3& velocity)
    {
        Collision collision;
        collision.relativeVelocity = velocity;
        collision.contacts = {{place, normal, {}, {}}};
        car.OnCollisionEnter(collision);
    }
    // What comes from ahead moves along -z relative to the car.
    void HitFront(float speed) { Hit({0, 0, 2}, {0, 0, -1}, {0, 0, -speed}); }

    const std::vector<Vector3>& Shape() const
    {
        return car.deformableParts[0].meshFilter->SharedMesh()->Vertices();
    }

    /// Before the scene, which names it.
    Ref<Mesh> box = [] {
        MeshBuilder builder;
        // The box puts a corner at (1, 0.5, 2), which the dent test aims at.
        builder.AddBox({2, 1, 4});
        return Resources::Provide<Mesh>("body", builder.Build());
    }();
    GameScene scene{objects};
    CarDamageBones& car = scene.Get<CarDamageBones>("Car");
    // The undented vertices, to compare with Shape(). This is a reference into the part, not a
    // copy.
    const std::vector<Vector3>& sound = car.deformableParts[0].originalMeshData;
};

} // namespace

TEST_F(Dents, OnlyHardImpactsCountAndFromAboveNone)
{
    HitFront(4.9f);
    Hit({0, 0.5f, 0}, {0, -1, 0}, {0, -20, 0});
    EXPECT_EQ(car.carHitPoints, 100.0f);
    EXPECT_EQ(car.deformableParts[0].hitPoints, 5.0f);
}

TEST_F(Dents, TheFrontCostsMoreThanTheSidesAndTheBackLeast)
{
    const auto cost = [&](const Vector3& velocity) {
        const float before = car.carHitPoints;
        // Far from the body and bumper, so that only the points of the whole car change and the
        // direction alone decides the cost of 10 m/s.
        Hit({50, 0, 0}, velocity.Normalised(), velocity); // touches no part
        return before - car.carHitPoints;
    };
    EXPECT_NEAR(cost({0, 0, -10}), 1.1f, 1e-3f);
    EXPECT_NEAR(cost({10, 0, 0}), 0.7f, 1e-3f);
    EXPECT_NEAR(cost({0, 0, 10}), 0.4f, 1e-3f);
}

TEST_F(Dents, ADentIsNeverTooDeepAndComesOutAgain)
{
    // Twenty hits on one corner would add up to more than a single dent may. Depth is measured
    // from the undented shape, so the limit holds for the sum.
    for (int hit = 0; hit < 20; ++hit)
    {
        Hit({1, 0.5f, 2}, {-1, 0, 0}, {-15, 0, 0});
    }
    float deepest = 0;
    for (std::size_t index = 0; index < sound.size(); ++index)
    {
        deepest = std::max(deepest, Distance(sound[index], Shape()[index]));
    }
    EXPECT_NEAR(deepest, car.maxDeform, 1e-3f);

    // The flag clears itself once the repair is done, which also gives the part its full hit
    // points back.
    car.repair = true;
    scene.Step(300);
    EXPECT_FALSE(car.repair);
    EXPECT_LT(Distance(sound[0], Shape()[0]), 0.01f);
    EXPECT_EQ(car.deformableParts[0].hitPoints, 5.0f);
}

TEST_F(Dents, ABrokenBumperFallsOffComesToRestAndIsBackAfterARewind)
{
    scene.AddGround({0, -2, 0});
    const DeformablePart& bumper = car.deformableParts[1];
    // The bumper sits at z = 2.1 and reaches 2 m further, so 4.1 is its front. Losing its half
    // point switches the part off and leaves a separate falling piece.
    Hit({1, 0.5f, 4.1f}, {0, 0, -1}, {0, 0, -10});
    EXPECT_FALSE(bumper.scenode->IsActive());
    const Ref<SceneObject> piece = bumper.fallen;
    ASSERT_NE(piece, nullptr);
    scene.Step(500);
    EXPECT_LT(piece->Transform().Position().y, -1.0f);
    EXPECT_FALSE(piece->GetComponent<Rigidbody>()->DetectsCollisions())
        << "it lies still, and is in nobody's way";

    const std::shared_ptr<const CarDamage> damage = car.Damage();
    // Null stands for an undamaged car: the piece goes and the bumper returns. The snapshot taken
    // before breaks it off again without a step.
    car.SetDamage(nullptr);
    scene.Step();
    EXPECT_EQ(piece, nullptr);
    EXPECT_TRUE(bumper.scenode->IsActive());
    car.SetDamage(damage);
    EXPECT_FALSE(bumper.scenode->IsActive()) << "and off again in a later moment";
}
