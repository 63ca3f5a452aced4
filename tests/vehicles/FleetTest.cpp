/*
 * Drives whole vehicles on road, water and slopes and compares what they do with expected figures.
 * The table of figures feeds the Fleet tests, which run once for each row on a proving ground of
 * their own; the Hill tests and the single ones below look at particular vehicles. Drive takes
 * seconds, throttle, brake and steering, with positive steering to the right, and the tests read
 * pose, speed and lean afterwards. Measurements often start from the state the one before left
 * behind, so their order matters.
 */
#include "engine/carphysics/Drivetrain.h"
#include "engine/physics/Physics.h"
#include "engine/physics/Rigidbody.h"
#include "game/boats/Boat.h"
#include "game/motorbike/BikeFall.h"
#include "game/vehicles/CarProximitySensor.h"
#include "game/vehicles/VehicleSettingsManager.h"
#include "tests/support/Outing.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

// Multiplying turns km/h into m/s, dividing turns it back: 50 * kmh is about 13.9 m/s.
constexpr float kmh = 1 / 3.6f; // m/s
constexpr auto road = ProvingGround::Surface::Road;
constexpr auto water = ProvingGround::Surface::Water;

// Both ends belong to the range.
struct Range
{
    float low;
    float high;
};

/// What a vehicle of its kind really does. Time and way are to and from 50 km/h on the road, 30
/// km/h on the water; the circle is the one between two walls.
struct Figures
{
    const char* vehicle;
    ProvingGround::Surface surface;
    Range topSpeed;      ///< km/h
    Range timeToSpeed;   ///< s
    Range braking;       ///< m
    Range turningCircle; ///< m
};

// Filled by position, in the order of the fields of Figures. A vehicle that is at home on both
// surfaces has a row for each, with figures of its own.
constexpr Figures fleet[] = {
    // vehicle, where, top speed, time to speed, braking, turning circle
    {"ClassicAmerican", road, {165, 195}, {2.5f, 4}, {9, 14}, {11, 14}},
    {"Quarnel", road, {135, 165}, {3.5f, 5}, {11, 15}, {11, 13}},
    {"Ambulance", road, {135, 165}, {4, 6}, {11, 15}, {12, 14.5f}},
    {"FireTruck", road, {95, 115}, {7, 11}, {13, 20}, {14, 17}},
    {"BigFiretruck", road, {90, 110}, {9, 14}, {14, 21}, {17, 21}},
    {"Six_Wheeler", road, {85, 105}, {8, 14}, {14, 21}, {16, 21}},
    {"Quad", road, {80, 105}, {3, 4.5f}, {10, 15}, {5.5f, 7.5f}},
    {"Quad_Stretchers", road, {75, 95}, {3, 5}, {10, 16}, {7, 9}},
    {"Quad_Stretchers_Loaded", road, {75, 95}, {3.5f, 5.5f}, {11, 17}, {7, 9}},
    {"CrossMotorbike", road, {115, 145}, {2, 3.6f}, {10, 17}, {4, 9}},
    {"QuarnelBoat", road, {110, 140}, {3.5f, 6}, {11, 15}, {11, 13}},
    {"QuarnelBoat", water, {35, 50}, {3, 7}, {6, 25}, {10, 25}},
    {"MotorBoat", water, {55, 75}, {2, 4}, {5, 20}, {10, 25}},
    {"RIB", water, {55, 80}, {2, 4}, {6, 25}, {12, 25}},
    {"Hovercraft", water, {60, 85}, {3, 7}, {8, 40}, {8, 30}},
    {"Hovercraft", road, {60, 85}, {6, 12}, {15, 60}, {8, 30}},
    {"Predator", water, {45, 60}, {4, 10}, {12, 40}, {30, 60}},
    {"Princes", water, {42, 56}, {6, 15}, {15, 60}, {45, 80}},
};

// GoogleTest finds this by argument-dependent lookup, so it has to stay in the namespace of
// Figures. Without it a failing test would show the parameter as raw bytes.
void PrintTo(const Figures& figures, std::ostream* out)
{
    *out << figures.vehicle << (figures.surface == road ? " on the road" : " on the water");
}

constexpr double moment = 0.02; // s

/// Drives straight on at full throttle until the vehicle is that fast, in m/s.
float TimeTo(float speed, ProvingGround& ground)
{
    // Counts from the present speed, so a vehicle that is already fast enough gives 0. One that
    // never gets there gives about 60 s, which lies outside the ranges in the table, instead of
    // hanging the test.
    float time = 0;
    for (; ground.vehicle->DrivingDirection() < speed && time < 60;
         time += static_cast<float>(moment))
    {
        ground.Drive(moment, 1, 0);
    }
    return time;
}

class Fleet : public testing::TestWithParam<Figures>
{
protected:
    float Speed() const { return ground.vehicle->DrivingDirection(); }
    Vehicle& Driven() { return *ground.vehicle; }

    // Starts at whatever speed the vehicle has, so it belongs right after TimeTo. It stops at 0.3
    // m/s, as a brake that is held on can drive a vehicle backwards (see the hovercraft below).
    // The result is the straight distance from start to end.
    float BrakingWay()
    {
        const Vector3 start = ground.Place();
        for (float time = 0; Speed() > 0.3f && time < 60; time += static_cast<float>(moment))
        {
            ground.Drive(moment, 0, 1);
        }
        return Distance(ground.Place(), start);
    }

    /// The circle in which the outer front corner goes round, slowly and at full lock.
    float TurningCircle()
    {
        // Throttle only below 12 km/h, at full lock to the right, keeps the vehicle crawling round
        // at about that speed.
        const auto roll = [this] { ground.Drive(moment, Speed() < 12 * kmh ? 0.6f : 0, 0, 1); };
        // Ten seconds to settle into a steady circle before anything is measured.
        for (int i = 0; i < 500; ++i)
        {
            roll();
        }
        float turned = 0; // degrees
        float way = 0;
        for (int i = 0; i < 1000; ++i)
        {
            const float heading = Driven().Transform().EulerAngles().y;
            const Vector3 place = ground.Place();
            roll();
            // DeltaAngle takes the short way round, so going from 359 to 1 degrees adds 2 and not
            // -358. That holds because a tick turns the vehicle by far less than half a circle.
            turned += DeltaAngle(heading, Driven().Transform().EulerAngles().y);
            way += Distance(ground.Place(), place);
        }
        // Arc length divided by angle: 60 m over 720 degrees (12.57 rad) is a radius of 4.8 m. A
        // vehicle that does not turn gets a huge or infinite one and fails the range.
        const float radius = way / (turned * degreesToRadians);

        // The largest x and the largest z are taken separately, from sensors that need not be the
        // same one. Together they give half the width and the length ahead of the vehicle's
        // origin.
        Vector3 corner;
        for (const Ref<CarProximitySensor>& sensor : Driven().Sensors())
        {
            const Vector3 place = Driven().Transform().ToLocalPoint(sensor->Transform().Position());
            corner = {std::max(corner.x, place.x), 0, std::max(corner.z, place.z)};
        }
        // The radius belongs to the vehicle's origin, the corner runs further out. With a radius
        // of 5 m and a corner at (0.9, 2.1) this is hypot(5.9, 2.1) * 2, about 12.5 m.
        return std::hypot(radius + corner.x, corner.z) * 2;
    }

    // GoogleTest sets the parameter before it makes the fixture, so GetParam() may be used here.
    ProvingGround ground{GetParam().vehicle, GetParam().surface};
};

void ExpectWithin(float value, const Range& range, const char* what)
{
    // Written so that NaN fails too, since both comparisons are false for it.
    EXPECT_TRUE(value >= range.low && value <= range.high)
        << what << " is " << value << ", not " << range.low << " to " << range.high;
}

} // namespace

TEST_P(Fleet, DrivesLikeTheRealThing)
{
    const Figures& real = GetParam();
    const float mark = (real.surface == road ? 50 : 30) * kmh;
    // The order counts: braking starts from the speed that was just reached, and the circle from
    // the standstill after it. Top speed comes last, after a minute at full throttle.
    ExpectWithin(TimeTo(mark, ground), real.timeToSpeed, "time to speed, s");
    ExpectWithin(BrakingWay(), real.braking, "braking way, m");
    ExpectWithin(TurningCircle(), real.turningCircle, "turning circle, m");
    ground.Drive(60, 1, 0);
    ExpectWithin(Speed() / kmh, real.topSpeed, "top speed, km/h");
}

TEST_P(Fleet, StandsStillKeepsStraightAndStaysUpright)
{
    // Anything with a Boat component gets the looser limits, even when it drives on the road.
    const bool onRoad = GetParam().surface == road && Driven().GetComponent<Boat>() == nullptr;
    const Vector3 start = ground.Place();
    ground.Drive(10, 0, 0);
    EXPECT_LT(Distance(ground.Place(), start), onRoad ? 0.02f : 0.5f) << "parked";

    ground.Drive(40, 1, 0);
    const Vector3 way = ground.Place() - start;
    // The limit grows with the way covered: after 1000 m a road vehicle may be 5 m off its line,
    // the others 20 m. It also fails if the vehicle has not moved forwards at all.
    EXPECT_LT(std::abs(way.x), way.z * (onRoad ? 0.005f : 0.02f)) << "at full throttle";

    // Quickly from side to side.
    float lean = 0;
    float highest = start.y;
    for (int i = 0; i < 180; ++i)
    {
        // Changes sides every 15 rounds of 0.1 s, that is every 1.5 s, for 18 s in all.
        const bool isRight = i / 15 % 2 == 0;
        ground.Drive(0.1, 1, 0, isRight ? 1.0f : -1.0f);
        lean = std::max(lean, ground.Lean());
        highest = std::max(highest, ground.Place().y);
    }
    EXPECT_LT(lean, onRoad ? 10.0f : 30.0f);
    EXPECT_LT(highest, start.y + (onRoad ? 0.05f : 0.4f));
    // The message is put together only when the check fails, so front() is not called on an empty
    // list.
    EXPECT_TRUE(ground.log.Texts(LogKind::Error).empty())
        << ground.log.Texts(LogKind::Error).front();
}

TEST_P(Fleet, LandsWithoutBouncing)
{
    if (GetParam().surface != road || Driven().GetComponent<Boat>() != nullptr)
    {
        return; // water throws boats up again
    }
    const float rest = ground.Place().y;
    // The root is lifted, so that whatever hangs beside the vehicle under it comes along.
    Transform& root = Driven().Transform().Root();
    root.SetPosition(root.Position() + Vector3{0, 2, 0});
    ground.Drive(moment, 0, 0);
    // Makes sure that the lift took hold; otherwise a vehicle still standing on the road would be
    // measured. One tick of falling costs only a few millimetres.
    ASSERT_GT(ground.Place().y, rest + 1.8f);
    bool hasLanded = false;
    float rebound = 0;
    for (float time = 0; time < 4; time += static_cast<float>(moment))
    {
        ground.Drive(moment, 0, 0);
        const float height = ground.Place().y - rest;
        // Below its resting height the springs are pressed in, which counts as landed. Only from
        // then on does height count as rebound, or the 2 m of the drop itself would.
        hasLanded = hasLanded || height < 0;
        rebound = std::max(rebound, hasLanded ? height : 0);
    }
    EXPECT_TRUE(hasLanded);
    EXPECT_LT(rebound, 0.4f);
}

/// However it comes down, its wheels find the ground again.
TEST_P(Fleet, DrivesOnAfterAHardLanding)
{
    if (GetParam().surface != road || Driven().GetComponent<Boat>() != nullptr)
    {
        return;
    }
    const Vector3 rest = ground.Place();
    for (const Vector3 lean : {Vector3{0, 0, 0}, {20, 0, 0}, {-10, 0, 10}, {15, 0, -15}})
    {
        Driven().Transform().SetPose(rest + Vector3{0, 3, 0}, Quaternion::Euler(lean));
        // The round before ended at full throttle, so its speed and spin have to go before the
        // next drop.
        Driven().Rigidbody()->SetVelocity({});
        Driven().Rigidbody()->SetAngularVelocity({});
        ground.Drive(5, 0, 0);
        EXPECT_NEAR(ground.Place().y, rest.y, 0.05f) << lean.x << ", " << lean.z;
        EXPECT_LT(ground.Lean(), 3) << lean.x << ", " << lean.z;
        // Standing upright at the right height is not enough: the wheels must also grip well
        // enough to pass 20 km/h within 4 s.
        ground.Drive(4, 1, 0);
        EXPECT_GT(Speed(), 20 * kmh) << lean.x << ", " << lean.z;
    }
}

TEST_P(Fleet, IsGentlerWhereItIsMeantToBeEasier)
{
    struct Feel
    {
        float time; ///< to speed, s
        float turn; ///< when one steers quickly, degrees
        float lean; ///< then, degrees
    };
    const auto tryOut = [&] {
        Feel feel{};
        // The turn is steered from the speed reached here, so time, turn and lean belong to one
        // run. Then follows one second at half throttle and full lock.
        feel.time = TimeTo(25 * kmh, ground);
        const float before = Driven().Transform().EulerAngles().y;
        for (int i = 0; i < 50; ++i)
        {
            ground.Drive(moment, 0.5f, 0, 1);
            feel.lean = std::max(feel.lean, ground.Lean());
        }
        feel.turn = DeltaAngle(before, Driven().Transform().EulerAngles().y);
        return feel;
    };
    using VorurazIvoz::VehicleSettings::VehicleSettingsManager;
    // Holds the figures of the step before, first those of the vehicle as it comes, and is
    // replaced in each round by the next easier difficulty.
    Feel harder = tryOut();
    const Feel normal = harder;
    for (const auto difficulty : {GameDifficulty::Fun, GameDifficulty::Kids, GameDifficulty::Baby})
    {
        // Brought back to the start before each fitting, so that the runs begin alike.
        ground.Bring(GetParam().vehicle, {}, 0);
        VehicleSettingsManager::FitToDifficulty(Driven(), difficulty);
        const Feel feel = tryOut();
        // A single step may be up to 10 % quicker, or turn up to 20 % further, than the one
        // before. The checks after the loop hold the easiest setting against the normal one: if
        // that takes 2 s, the easiest must stay below 3.2 s.
        EXPECT_GT(feel.time, harder.time * 0.9f);
        EXPECT_LT(feel.turn, harder.turn * 1.2f);
        harder = feel;
    }
    EXPECT_LT(harder.time, normal.time * 1.6f) << "still drives";
    EXPECT_GT(harder.turn, normal.turn * 0.5f) << "still turns";
    if (GetParam().surface == road) // waves rock everybody
    {
        EXPECT_LT(harder.turn, normal.turn * 0.95f);
        const bool balances = Driven().GetComponentInChildren<BikeFall>() != nullptr;
        EXPECT_LT(harder.lean, normal.lean + (balances ? 2.0f : 0.1f)) << "a motorbike sways";
    }
    EXPECT_TRUE(ground.log.Texts(LogKind::Error).empty())
        << ground.log.Texts(LogKind::Error).front();
}

INSTANTIATE_TEST_SUITE_P(Vehicles, Fleet, testing::ValuesIn(fleet));

namespace
{

/// A vehicle on a hill of 20 %, in a gear that leads up or down.
class Hill : public testing::TestWithParam<const char*>, protected Outing
{
protected:
    /// Goes on for as long as it rolls by itself; gives the way in the direction of the gear, m.
    float RollFrom(float speed, bool leadsUp, bool isInReverse)
    {
        // Brings the vehicle anew, so one roll does not affect the next. Manual reverse lets the
        // gear stick alone decide the direction.
        Bring(GetParam(), {}, 0);
        vehicle->SetManualReverse(true);
        // The hill rises along +z. A vehicle that is to reverse uphill has to look downhill, and
        // so does one that drives forwards downhill; these are the two cases turned by 180
        // degrees.
        const Quaternion heading =
            hill * Quaternion::Euler(0, leadsUp == isInReverse ? 180.0f : 0.0f, 0);
        vehicle->Transform().SetPose({}, heading);
        isInReverse ? PlayerInput::Instance().GearDown() : PlayerInput::Instance().GearUp();
        // Lets the springs settle first, so that this movement does not count as rolling.
        Drive(1, 0, 0);
        const Vector3 start = Place();
        const Vector3 way = heading * Vector3::Forward() * (isInReverse ? -1.0f : 1.0f);
        // A negative speed sends it against its gear, as when it slips back on a slope; the result
        // is then negative as well.
        vehicle->Rigidbody()->SetVelocity(way * speed);
        Drive(12, 0, 0);
        EXPECT_LT(vehicle->Velocity(), 0.01f);
        return Dot(Place() - start, way);
    }

private:
    // A rise of 0.2 m per metre is about 11.3 degrees. It has to stand before the ground, whose
    // initialiser uses it.
    const Quaternion hill = Quaternion::Euler(std::atan(0.2f) * -radiansToDegrees, 0, 0);
    const BoxCollider& ground = [this]() -> BoxCollider& {
        BoxCollider& slab = AddGround({}, {200, 1, 200});
        // The slab is 1 m thick, so its centre goes half a metre below the origin, square to the
        // slope. Its top then passes through the origin, where RollFrom puts the vehicle.
        slab.Transform().SetPose(hill * Vector3{0, -0.5f, 0}, hill);
        Step();
        return slab;
    }();
};

} // namespace

TEST_P(Hill, HoldsAVehicleThatIsLetGo)
{
    for (const bool leadsUp : {true, false})
    {
        for (const bool isInReverse : {true, false})
        {
            const auto where = [&] {
                return std::string(isInReverse ? "backwards " : "") + (leadsUp ? "up" : "down");
            };
            EXPECT_NEAR(RollFrom(0.5f, leadsUp, isInReverse), 0, 1) << where();
            EXPECT_NEAR(RollFrom(-2, leadsUp, isInReverse), 0, 1) << "slipping, " << where();
        }
        // 8 m/s is about the limit in reverse. To stop within 30 m it has to lose at least 1.07
        // m/s² on average, even downhill.
        EXPECT_LT(RollFrom(8, leadsUp, true), 30) << "as fast as it reverses";
    }
}

INSTANTIATE_TEST_SUITE_P(Vehicles, Hill,
                         testing::Values("ClassicAmerican", "Quarnel", "Ambulance", "FireTruck",
                                         "BigFiretruck", "Six_Wheeler", "Quad", "Quad_Stretchers",
                                         "CrossMotorbike", "QuarnelBoat"));

TEST(Quads, RightThemselvesInTheAir)
{
    ProvingGround ground("Quad", ProvingGround::Surface::Road);
    ground.vehicle->Transform().SetPose({0, 15, 0}, Quaternion::Euler(-20, 0, 35));
    ground.vehicle->Rigidbody()->SetVelocity({0, 4, 8});
    // Thrown up at 4 m/s from 15 m, it is still at about 12.7 m after 1.2 s. The height check
    // proves that the quad levelled itself without touching the ground.
    ground.Drive(1.2, 0, 0);
    EXPECT_GT(ground.Place().y, 5);
    EXPECT_LT(ground.Lean(), 15);
}

TEST(Hovercraft, SlidesRoundABendWithoutSpinning)
{
    ProvingGround ground("Hovercraft", ProvingGround::Surface::Water);
    // The angle between where the nose points and where the craft really goes, in degrees.
    const auto slide = [&ground] {
        return Angle(ground.vehicle->Transform().Forward(),
                     ground.vehicle->Rigidbody()->Velocity());
    };
    TimeTo(60 * kmh, ground);
    // Two seconds of full lock must swing the nose well away from the course. With the steering
    // let go, the course has to catch up within 3 s, and the craft must end up near 95 degrees
    // instead of turning on.
    ground.Drive(2, 1, 0, 1);
    EXPECT_GT(slide(), 40);
    ground.Drive(3, 1, 0);
    EXPECT_LT(slide(), 15);
    EXPECT_NEAR(ground.vehicle->Transform().EulerAngles().y, 95, 15);
}

TEST(Hovercraft, KeepsMovingWhileItTurns)
{
    ProvingGround ground("Hovercraft", ProvingGround::Surface::Water);
    const auto turnRate = [&] { return ground.vehicle->Rigidbody()->AngularVelocity().y; };
    ground.Drive(20, 1, 0, 1);
    EXPECT_GT(ground.vehicle->Velocity(), 16 * kmh);
    EXPECT_GT(turnRate(), 0.5f) << "to the right";
    // Holding the brake makes the craft go astern, so the same steering now turns it the other
    // way. The rates are in rad/s: 0.5 is about 29 degrees a second.
    ground.Drive(20, 0, 1, 1);
    EXPECT_LT(turnRate(), -0.5f) << "backwards its stern swings to the right, as with all boats";
}

TEST(Pickup, FollowsItsNoseUnderFullThrottle)
{
    for (const float speed : {20 * kmh, 40 * kmh, 60 * kmh, 80 * kmh})
    {
        ProvingGround ground("ClassicAmerican", ProvingGround::Surface::Road);
        TimeTo(speed, ground);
        float tail = 0; // degrees
        // Two seconds at full throttle and full lock. The largest angle between nose and course is
        // kept, so a tail that breaks out and recovers still counts.
        for (int i = 0; i < 20; ++i)
        {
            ground.Drive(0.1, 1, 0, 1);
            tail = std::max(tail, Angle(ground.vehicle->Transform().Forward(),
                                        ground.vehicle->Rigidbody()->Velocity()));
        }
        EXPECT_LT(tail, 9) << "from " << speed / kmh << " km/h";
    }
}

TEST(Pickup, StaysOnItsWheelsOnAHighStep)
{
    constexpr float step = 0.6f; // m
    for (const float angle : {40, 50, 60})
    {
        for (const float speed : {40 * kmh, 60 * kmh, 70 * kmh, 80 * kmh})
        {
            ProvingGround ground("Quarnel", ProvingGround::Surface::Road);
            // The step spans z from 12 to 112, with its top at 0.6 m. Coming at 40 to 60 degrees,
            // the car meets the edge slantwise after 16 to 24 m, one front wheel before the other.
            ground.AddGround({0, step, 62}, {400, step, 100});
            ground.Bring("Quarnel", {}, angle);
            ground.vehicle->Rigidbody()->SetVelocity(ground.vehicle->Transform().Forward() * speed);
            float lean = 0;
            for (int i = 0; i < 60; ++i)
            {
                // Half throttle for 2 s, then it rolls for 4 s.
                ground.Drive(0.1, i < 20 ? 0.5f : 0, 0);
                lean = std::max(lean, ground.Lean());
            }
            EXPECT_LT(lean, 45) << "at " << speed / kmh << " km/h and " << angle << " degrees";
        }
    }
}

constexpr const char* trucks[] = {"FireTruck", "BigFiretruck", "Six_Wheeler"};

TEST(Trucks, StopTurningWhenTheKeyIsLetGo)
{
    for (const char* truck : trucks)
    {
        ProvingGround ground(truck, ProvingGround::Surface::Road);
        TimeTo(60 * kmh, ground);
        ground.Drive(2, 0.3f, 0, 1);
        // Taken at the moment the key is let go, so only the turning after that counts.
        const Vector3 before = ground.vehicle->Transform().Forward();
        ground.Drive(4, 0.3f, 0);
        EXPECT_LT(Angle(ground.vehicle->Transform().Forward(), before), 15) << truck;
    }
}

TEST(Trucks, StayInGearWhileTapsHoldTheirSpeed)
{
    for (const char* truck : trucks)
    {
        for (const float tolerance : {1 * kmh, 3 * kmh})
        {
            constexpr float speed = 40 * kmh;
            ProvingGround ground(truck, ProvingGround::Surface::Road);
            TimeTo(speed, ground);
            const Ref<carphysics::Drivetrain> gearbox =
                ground.vehicle->GetComponent<carphysics::Drivetrain>();
            int changes = 0;
            bool isPressed = false;
            for (int i = 0; i < 1500; ++i)
            {
                // Read before the tick, so that a change made during it is counted once.
                const int gear = gearbox->gear;
                // Two limits, depending on the key: with a tolerance of 1 km/h it is held up to 41
                // and then let go until the truck is below 39. This gives the on and off tapping
                // that could tempt the gearbox to shift back and forth.
                const float most = isPressed ? speed + tolerance : speed - tolerance;
                isPressed = ground.vehicle->DrivingDirection() < most;
                ground.Drive(moment, isPressed ? 1.0f : 0.0f, 0);
                changes += gearbox->gear != gear ? 1 : 0;
            }
            EXPECT_LE(changes, 2) << truck << " in 30 s";
        }
    }
}

TEST(Trucks, ClimbTheSameSlopes)
{
    constexpr float slope = 22 * degreesToRadians;
    for (const char* truck : trucks)
    {
        ProvingGround ground(truck, ProvingGround::Surface::Road);
        // Tilts gravity instead of the road. At 22 degrees, 9.10 m/s² press the truck down and
        // 3.67 m/s² pull it back along -z, so driving on the flat towards +z is like climbing a 40
        // % slope.
        Physics::SetGravity({0, -9.81f * std::cos(slope), -9.81f * std::sin(slope)});
        ground.Drive(15, 1, 0);
        EXPECT_GT(ground.Place().z, 20) << truck;
    }
}
