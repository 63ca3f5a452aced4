/*
 * Checks the furnishing of each place in content/Places: that things rest on something, and that
 * what should be solid has a collider. The place files are listed when the tests are registered;
 * the fixture then loads one scene per test and steps it once. The first test casts rays from the
 * lowest mesh corners of each thing, the second looks for colliders. Offenders are gathered in a
 * set, so that one failure names them together.
 */
#include "engine/RegisterTypes.h"
#include "engine/core/Maths.h"
#include "engine/files/Files.h"
#include "engine/physics/MeshCollider.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/Find.h"
#include "game/RegisterTypes.h"
#include "tests/support/GameContent.h"
#include "tests/support/PhysicsTestWorld.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <ranges>
#include <set>

using namespace engine;

namespace
{

std::vector<std::string> PlaceNames()
{
    std::vector<std::string> names;
    for (const std::string& file : ListFiles(RepositoryFolder() + "/content/Places"))
    {
        if (const std::size_t end = file.find(".place"); end != std::string::npos)
        {
            names.push_back(file.substr(0, end));
        }
    }
    return names;
}

/// A place as the game loads it, with all that stands about.
class Places : public testing::TestWithParam<std::string>
{
protected:
    Places()
    {
        RegisterEngineTypes();
        RegisterGameTypes();
        UseGameContent();
        std::string scene = "game_" + GetParam();
        // Index 5 is the first letter after "game_", so a place called Harbour is loaded as
        // game_harbour.
        scene[5] = static_cast<char>(std::tolower(scene[5]));
        test.world.Scenes().Load(scene);
        test.Step();
    }

    static auto Things() { return FindObject("Furniture")->Transform().Children(); }

    PhysicsTestWorld test;
};

/// What gives way to a vehicle, or is out of reach.
bool IsSoft(const std::string& name)
{
    static const std::set<std::string> soft{"BorderBuoy", "BridgeArches", "Bush",    "Castaway",
                                            "Cloud",      "DuneGrass",    "Flowers", "Gulls",
                                            "Reeds",      "Stake"};
    return soft.contains(name);
}

/// The corners on which a thing stands, a little within its outline.
std::vector<Vector3> FeetOf(const Transform& thing)
{
    constexpr float sole = 0.05f; // m
    std::vector<Vector3> corners;
    for (const Ref<MeshFilter>& part : thing.Object().GetComponentsInChildren<MeshFilter>())
    {
        for (const Vector3& corner : part->SharedMesh()->Vertices())
        {
            corners.push_back(part->Transform().ToWorldPoint(corner));
        }
    }
    // Heights run along the thing's own up axis, so the feet of a tilted thing are still those on
    // its underside.
    const auto heightOf = [&](const Vector3& corner) { return Dot(corner, thing.Up()); };
    float lowest = std::numeric_limits<float>::max();
    for (const Vector3& corner : corners)
    {
        lowest = std::min(lowest, heightOf(corner));
    }
    std::erase_if(corners, [&](const Vector3& corner) { return heightOf(corner) > lowest + sole; });
    for (Vector3& corner : corners)
    {
        constexpr float inwards = 0.1f; // of the way to the middle
        // With the thing's middle at x = 20, a corner at 10 moves to 11. The height is left alone.
        corner.x = Lerp(corner.x, thing.Position().x, inwards);
        corner.z = Lerp(corner.z, thing.Position().z, inwards);
    }
    return corners;
}

/// Whether a foot has neither ground nor water below it, nor another thing.
bool IsInTheAir(const Vector3& foot)
{
    constexpr float most = 0.25f;  // m
    constexpr float high = 300.0f; // m
    constexpr float within = 0.5f; // where the thing itself is, whose shape a ray passes over
    const LayerMask land{1u << Layers::Number("Road")};
    // The ray starts at y = 300, so a surface higher than that is not found. Where it hits
    // nothing, the foot does not count as in the air.
    const auto surface = Physics::RayCast({{foot.x, high, foot.z}, -Vector3::Up()},
                                          {.layers = land, .triggers = false});
    // The second ray starts 0.5 above the foot and runs 0.75, so it ends 0.25 below the foot, the
    // same slack as for the ground.
    return surface && foot.y > surface->point.y + most &&
           !Physics::RayCast({foot + Vector3::Up() * within, -Vector3::Up()},
                             {.length = within + most, .triggers = false});
}

} // namespace

TEST_P(Places, HaveNothingInTheAir)
{
    for (const char* part : {"/Water", "/Land"}) // some land is only to be seen
    {
        if (const Ref<SceneObject> surface = FindObject(GetParam() + part))
        {
            // IsInTheAir casts its first ray at the Road layer alone, so water and land must be in
            // that layer and have a collider to count as ground.
            surface->SetLayer(Layers::Number("Road"));
            surface->AddComponent<MeshCollider>().SetMesh(
                surface->GetComponent<MeshFilter>()->SharedMesh());
        }
    }
    std::set<std::string> hanging;
    for (const Transform* thing : Things())
    {
        const bool flies = thing->Name() == "Cloud" || thing->Name() == "Gulls";
        // One foot in the air is enough. A thing without mesh corners has no feet and is passed
        // over.
        if (!flies && std::ranges::any_of(FeetOf(*thing), IsInTheAir))
        {
            hanging.insert(thing->Name() + " at " +
                           std::to_string(std::lround(thing->Position().x)) + "," +
                           std::to_string(std::lround(thing->Position().z)));
        }
    }
    EXPECT_THAT(hanging, testing::IsEmpty());
}

TEST_P(Places, HaveNothingSolidThatOneDrivesThrough)
{
    std::set<std::string> hollow;
    for (const Transform* thing : Things())
    {
        if (!IsSoft(thing->Name()) && thing->Object().GetComponentInChildren<Collider>() == nullptr)
        {
            // Just the name is kept, so a prop that stands in many spots is reported once.
            hollow.insert(thing->Name());
        }
    }
    EXPECT_THAT(hollow, testing::IsEmpty()) << "they need a collider in content/Props";
}

// The place's name becomes part of the test's name, so it must be unique and made of letters,
// digits and underscores, as GoogleTest demands.
INSTANTIATE_TEST_SUITE_P(All, Places, testing::ValuesIn(PlaceNames()),
                         [](const auto& place) { return place.param; });
