/*
 * Describes the Voyage types to the engine and builds the sample ship of the serialiser tests. The
 * Describe functions pair the names used in documents with members, and Register hands the types
 * to the one registry, which has to happen before a ship is written or read. Example fills a ship
 * with shared objects, nulls and values at the ends of their ranges, so that whatever a round trip
 * loses or mixes up differs from a default.
 */
#include "tests/serialise/Voyage.h"

using engine::Value;

namespace Voyage
{

void Describe(engine::TypeBuilder<Flag>& type)
{
    type.Value("None", Flag::None)
        .Value("Yellow", Flag::Yellow)
        .Value("Red", Flag::Red)
        .Value("Blue", Flag::Blue);
}

void Cargo::Describe(engine::TypeBuilder<Cargo>& type)
{
    // A document that still says Voyage.Freight is read as Cargo.
    type.FormerName("Voyage.Freight")
        .Property("Name", &Cargo::name)
        .Property("Weight", &Cargo::weight);
}

void Animals::Describe(engine::TypeBuilder<Animals>& type)
{
    // Name and Weight come from the description of the base, so only the addition is listed.
    type.Base<Cargo>().Property("Legs", &Animals::legs);
}

void Place::Describe(engine::TypeBuilder<Place>& type)
{
    type.Property("Position", &Place::position).Property("Depth", &Place::depth);
}

void Ship::Describe(engine::TypeBuilder<Ship>& type)
{
    // The member itself is private, so reading and writing go through these two methods.
    type.Property("Name", &Ship::Name, &Ship::SetName)
        .Property("Hold", &Ship::hold)
        .Property("Dearest", &Ship::dearest)
        .Property("Tender", &Ship::tender)
        .Property("Anchorages", &Ship::anchorages)
        .Property("Log", &Ship::log)
        .Property("Passengers", &Ship::passengers)
        .Property("Motto", &Ship::motto)
        .Property("Berths", &Ship::berths)
        .Property("Seal", &Ship::seal)
        .Property("Home", &Ship::home)
        .Property("Flags", &Ship::flags)
        .Property("Heading", &Ship::heading)
        .Property("Launched", &Ship::launched)
        .Property("Age", &Ship::age)
        .Property("Registration", &Ship::registration)
        .Property("Price", &Ship::price)
        .Property("BerthLetter", &Ship::berthLetter)
        .Property("Trim", &Ship::trim)
        .Property("Tonnage", &Ship::tonnage)
        .Property("Range", &Ship::range)
        .Property("IsAfloat", &Ship::isAfloat)
        .Property("Rig", &Ship::rig)
        .Field("secret", &Ship::secret);
}

void Register()
{
    engine::TypeRegistry& types = engine::TypeRegistry::Instance();
    types.Add<Flag>("Game");
    types.Add<Cargo>("Game");
    types.Add<Animals>("Game");
    types.Add<Place>("Game");
    types.Add<Ship>("Game");
}

Ship Example()
{
    Ship ship;
    ship.SetName("Möwe & \"Söhne\"\n");
    const auto animals = std::make_shared<Animals>();
    animals->name = "sheep";
    // One object of the declared class, one of a derived class and a gap, in an order the test
    // relies on.
    ship.hold = {std::make_shared<Cargo>(), animals, nullptr};
    ship.dearest = animals;
    ship.tender = std::make_shared<Ship>();
    ship.tender->home.depth = 3;
    ship.anchorages[Flag::Red] = {Place{{3.0f}, 4}, Place()};
    ship.anchorages[Flag::Yellow] = {};
    ship.log.Set("Red", 5);
    ship.log.Set(Flag::Red, engine::Array<float>{1.5f, -2.5f});
    // Made a pointer to Cargo because the test asks the log for a Cargo; it is still the same
    // object as in the hold.
    ship.log.Set("friend", std::shared_ptr<Cargo>(animals));
    ship.log.Set("nothing", Value());
    ship.passengers = 40000;
    ship.motto = "";
    ship.berths = engine::Array<int, 2>({2, 3});
    ship.berths.At({1, 2}) = 300;
    ship.seal = {0, 255, 7};
    // Yellow and Red together, 1 + 2, a value without a name of its own.
    ship.flags = static_cast<Flag>(3);
    ship.heading = {1.0f, 2.0f, 3.0f};
    ship.launched = engine::DateTime::Of(1999, 12, 31, 23, 59, 58);
    ship.age = engine::TimeSpan::FromDays(1.5);
    ship.registration = *engine::Guid::Parse("00112233-4455-6677-8899-aabbccddeeff");
    // Without the point its digits are 2 to the power of 96 less 1, the most that 96 bits hold.
    ship.price = *engine::ParseDecimal("-79228162514264337593543950.335");
    ship.berthLetter = u'€';
    ship.trim = -128;
    ship.tonnage = 18446744073709551615ull;
    ship.range = 0.1;
    ship.isAfloat = true;
    ship.rig = &engine::TypeOf<Place>();
    // Differs from the default of 7, so the test can tell that it was not stored.
    ship.secret = 8;
    return ship;
}

} // namespace Voyage
