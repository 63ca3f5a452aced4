/*
 * Checks what a truck and its trailer report to the level and how they act as one. The tests call
 * the trigger and collision handlers directly with colliders of their own making, and the fixture
 * notes each event as a word in one string, which shows order and number at once. The truck and
 * trailer come from a template given to LevelScene as text, so no game files decide the outcome.
 */
#include "game/vehicles/Vehicle.h"

#include "engine/carphysics/Axles.h"
#include "game/economy/GarageConfigDataManager.h"
#include "game/vehicles/Trailer.h"
#include "tests/level/LevelScene.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

constexpr int wheelsLayer = 11;
constexpr int harmlessLayer = 12;

// Runs while the scene member is being built, so the layer names are known before the level loads.
// Gravity is off in both bodies because there is no ground to hold them.
LevelScene::Files TruckTemplate()
{
    Layers::SetName(wheelsLayer, "Wheels");
    Layers::SetName(harmlessLayer, "IgnoreVehicleCollisions");
    return {{"Moldins/PerLevel/Vehicles/Six_Wheeler/Normal/Car.template.json",
             R"({"name": "Car", "components": [{"type": "LevelElement"}], "children": [
                    {"name": "Cabin", "layer": "Vehicle", "components": [
                        {"type": "Rigidbody", "usesGravity": false}, {"type": "BoxCollider"},
                        {"type": "Vehicle"}]},
                    {"name": "Trailer", "layer": "Vehicle", "position": [0, 0, -5], "components": [
                        {"type": "Rigidbody", "usesGravity": false}, {"type": "BoxCollider"},
                        {"type": "Trailer"}]}]})"}};
}

/// A truck with a trailer, and what it tells about its journey.
class Truck : public testing::Test, public Referable
{
protected:
    // The members are built by now, so truck and trailer can be subscribed to. The trailer gets
    // one handler only; whatever else it reports has to arrive through the truck's events.
    Truck()
    {
        truck->EndGameTriggerEntered.Add(this, &Truck::NoteEntry);
        truck->EndGameTriggerExited.Add(this, &Truck::NoteExit);
        truck->CheckpointTriggerEntered.Add(this, &Truck::NoteCheckpoint);
        truck->VehicleCollision.Add(this, &Truck::NoteCrash);
        trailer->EndGameTriggerEntered.Add(this, &Truck::NoteTrailerEntry);
    }

    /// Somewhere out of the way: the tests say what touches it.
    Collider& AddZone(const std::string& tag, float heading = 0.0f)
    {
        // Only a bay's heading matters to the tests, as the approach angle is measured against it;
        // at a height of 1000 nothing touches the zone by itself.
        BoxCollider& zone = scene.Add<BoxCollider>("Zone");
        zone.SetTrigger(true);
        zone.Object().SetTag(tag);
        zone.Transform().SetPose({0, 1000, 0}, Quaternion::Euler(0, heading, 0));
        return zone;
    }

    // The contact carries both colliders, the vehicle's own first, because the collision itself
    // names only the other one. That is how a wheel can be told from the body.
    Collision Hit(int ownLayer, int otherLayer)
    {
        Collider& own = scene.Add<BoxCollider>("Own");
        Collider& other = scene.Add<BoxCollider>("Other");
        own.Object().SetLayer(ownLayer);
        other.Object().SetLayer(otherLayer);
        Collision collision;
        collision.collider = &other;
        collision.object = &other.Object();
        collision.contacts = {{{}, Vector3::Up(), &own, &other}};
        return collision;
    }

    void NoteEntry(Transform&) { story += "bay "; }
    void NoteExit(Transform&) { story += "left "; }
    void NoteCheckpoint(Transform&) { story += "checkpoint "; }
    void NoteTrailerEntry(Transform&, int index)
    {
        story += "trailer" + std::to_string(index) + " ";
    }
    void NoteCrash(const Collision&) { story += "crash "; }

    // Must stay above truck and trailer, which are taken from it as the members are built in
    // order.
    LevelScene scene{"", TruckTemplate()};
    Ref<Vehicle> truck = scene.Level().Vehicle();
    Ref<Trailer> trailer = scene.Level().Trailer();
    std::string story;
};

} // namespace

TEST_F(Truck, IsInABayFromItsFirstColliderToItsLast)
{
    Collider& front = AddZone("TruckPlacement");
    Collider& back = AddZone("TruckPlacement");
    truck->OnTriggerEnter(front);
    // A bay may consist of several colliders: the second one adds no second "bay", and leaving the
    // first adds no "left" while the other is still touched.
    truck->OnTriggerEnter(back);
    EXPECT_TRUE(truck->CorrectApproachAngle());
    truck->OnTriggerExit(front);
    EXPECT_EQ(story, "bay ");
    truck->OnTriggerExit(back);
    EXPECT_EQ(story, "bay left ");
    EXPECT_FALSE(truck->CorrectApproachAngle());

    Collider& checkpoint = AddZone("Checkpoint");
    // A checkpoint is reported with its own word on entry, yet leaving it raises the same exit
    // event as a bay.
    truck->OnTriggerEnter(checkpoint);
    truck->OnTriggerExit(checkpoint);
    EXPECT_EQ(story, "bay left checkpoint left ");
}

TEST_F(Truck, MayStraightenUpInItsBay)
{
    // 101 degrees are too many, and the 99 left after turning the truck by 2 are accepted, so the
    // limit lies between them.
    truck->OnTriggerEnter(AddZone("TruckPlacement", 101));
    EXPECT_FALSE(truck->CorrectApproachAngle());
    truck->Transform().SetRotation(Quaternion::Euler(0, 2, 0)); // 99 degrees are left
    // At 0.02 seconds a step this is 1.8 seconds, just short of the next look; the 15 steps after
    // it reach 2.1.
    scene.Step(90);
    EXPECT_FALSE(truck->CorrectApproachAngle()) << "it looks again after two seconds";
    scene.Step(15);
    EXPECT_TRUE(truck->CorrectApproachAngle());
}

TEST_F(Truck, SurvivesABayThatLeavesTheLevel)
{
    Collider& bay = AddZone("TruckPlacement");
    truck->OnTriggerEnter(bay);
    // Errors logged so far are set aside, so only those caused by the missing bay count.
    const std::size_t errors = scene.log.Texts(LogKind::Error).size();
    DestroyNow(bay.Object());
    // Three seconds take in the next look at the angle, which would otherwise reach for the
    // destroyed collider.
    scene.Step(150);
    EXPECT_EQ(scene.log.Texts(LogKind::Error).size(), errors);
}

TEST_F(Truck, ReportsOnlyCollisionsOfItsBody)
{
    const int body = LevelScene::vehicleLayer;
    // In turn: the truck's own wheel touches something, its body touches a wheel, its body touches
    // the harmless layer, and a collision without collider or contacts, which must not be followed
    // into a null pointer.
    for (const Collision& harmless :
         {Hit(wheelsLayer, 0), Hit(body, wheelsLayer), Hit(body, harmlessLayer), Collision()})
    {
        truck->OnCollisionEnter(harmless);
    }
    EXPECT_EQ(story, "");

    truck->OnCollisionEnter(Hit(body, 0));
    // The same hit that has just been reported is now ignored, so the story holds one crash and
    // not two.
    truck->cancollide = false;
    truck->OnCollisionEnter(Hit(body, 0));
    EXPECT_EQ(story, "crash ");
}

TEST_F(Truck, AnswersForItsTrailerButNotInTheBays)
{
    // The truck's bay means nothing to the trailer, which answers to a tag of its own and passes
    // on its index with the entry.
    trailer->OnTriggerEnter(AddZone("TruckPlacement"));
    EXPECT_EQ(story, "");
    trailer->OnTriggerEnter(AddZone("TrailerPlacement"));
    trailer->OnTriggerEnter(AddZone("Checkpoint"));
    trailer->OnCollisionEnter(Hit(LevelScene::vehicleLayer, harmlessLayer));
    // The fixture hears the checkpoint and the crash through the truck, so the trailer has
    // forwarded them; the hit on the harmless layer leaves no word.
    trailer->OnCollisionEnter(Hit(LevelScene::vehicleLayer, 0));
    EXPECT_EQ(story, "trailer0 checkpoint crash ");
}

TEST_F(Truck, StopsAndStartsWithItsTrailer)
{
    truck->StopEngine();
    EXPECT_TRUE(truck->Rigidbody()->IsKinematic());
    EXPECT_TRUE(trailer->Rigidbody()->IsKinematic());
    truck->StartEngine();
    EXPECT_FALSE(truck->Rigidbody()->IsKinematic());
    EXPECT_FALSE(trailer->Rigidbody()->IsKinematic());
}

TEST(TruckSetup, OfTheGarageReachesItsTrailer)
{
    const std::string upgrade = "VantorCarSettingsUpgrades/Six_Wheeler/upgradeLevel01";
    LevelScene::Files files = TruckTemplate();
    std::string& truckTemplate = files.begin()->second;
    const std::string last = R"({"type": "Trailer"})";
    // The components go in front of the trailer's own, and the inserted text ends in a comma so
    // that the JSON stays valid. Axles has to be there for the setting to land in.
    truckTemplate.insert(truckTemplate.find(last),
                         R"({"type": "Axles"}, {"type": "CarDynamics"}, )");
    files[upgrade + ".txt"] = "# the truck stays as it is";
    // The trailer's settings lie beside the truck's under the same name with "_trailer" added; 777
    // is there to be recognised again.
    files[upgrade + "_trailer.txt"] = "[Axles.rearAxle]\nbrakeFrictionTorque = 777";
    LevelScene scene("", files);
    // Has to be set before the game starts, since the level picks the file "upgradeLevel01" by it.
    Garage::GarageConfigDataManager::Instance()
        .Config()
        .GetSerializableParameters(VehicleType::Six_Wheeler)
        ->upgradeLevel = 1;

    scene.Level().StartGame();
    scene.Level().RestartLevel();
    scene.Step(LevelScene::loadingFrames);
    // The trailer is asked for anew once the restart has loaded, as a reference from before it
    // might be to the old one.
    EXPECT_EQ(
        scene.Level().Trailer()->GetComponent<carphysics::Axles>()->rearAxle.brakeFrictionTorque,
        777.0f);
}
