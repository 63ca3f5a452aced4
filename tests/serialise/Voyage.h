/*
 * Declares the sample types that the serialiser tests write and read. A Ship owns cargo, places
 * and further ships, and may share one object between several members or even own itself. Register
 * must run before such objects are stored, since it makes their descriptions known.
 */
#pragma once

#include "engine/core/Array.h"
#include "engine/core/DateTime.h"
#include "engine/core/Decimal.h"
#include "engine/core/Dictionary.h"
#include "engine/core/Guid.h"
#include "engine/core/TypeBuilder.h"
#include "engine/core/Vector.h"

/// A ship's voyage: small classes that use everything a document can hold.
namespace Voyage
{

enum class Flag
{
    // Has all its bits set, so it is not the empty combination that 0 would be.
    None = -1,
    Yellow = 1,
    Red = 2,
    Blue = 4
};
void Describe(engine::TypeBuilder<Flag>& type);

struct Cargo
{
    // Makes the class polymorphic, so that an Animals behind a pointer to Cargo can be recognised
    // and cast back.
    virtual ~Cargo() = default;
    std::string name = "ballast";
    float weight = 1.5f;

    static void Describe(engine::TypeBuilder<Cargo>& type);
};

struct Animals final : Cargo
{
    int legs = 4;

    static void Describe(engine::TypeBuilder<Animals>& type);
};

struct Place
{
    engine::Array<float> position = {0.0f, 0.0f};
    int depth = 10;

    static void Describe(engine::TypeBuilder<Place>& type);
};

struct Ship
{
    std::string Name() const { return name; }
    void SetName(std::string newName) { name = std::move(newName); }

    std::vector<std::shared_ptr<Cargo>> hold;
    std::shared_ptr<Cargo> dearest;
    std::shared_ptr<Ship> tender;
    engine::Dictionary<Flag, std::vector<Place>> anchorages;
    engine::Dictionary<engine::Value, engine::Value> log;
    std::optional<int> passengers;
    std::optional<std::string> motto;
    engine::Array<int, 2> berths;
    engine::Array<std::uint8_t> seal;
    // Deliberately unlike the defaults of Place, so a test can tell whose default it got back.
    Place home{{1.0f, 2.0f}, 99};
    Flag flags = Flag::None;
    engine::Vector3 heading;
    engine::DateTime launched;
    engine::TimeSpan age;
    engine::Guid registration;
    engine::Decimal price;
    char16_t berthLetter = u'A';
    std::int8_t trim = 0;
    std::uint64_t tonnage = 0;
    double range = 0;
    bool isAfloat = false;
    const engine::Type* rig = nullptr;
    int secret = 7; ///< a field: not stored

    static void Describe(engine::TypeBuilder<Ship>& type);

private:
    std::string name;
};

void Register();

/// A ship with something in each of its properties.
Ship Example();

} // namespace Voyage
