/*
 * Turns a set-up text into changes of a car's fields, in two passes. The first reads line by line:
 * a section name is resolved to places in live components, and each assignment under it becomes a
 * Change with a value already converted to the field's type. The second writes the changes, and
 * only if no line failed. Helpers report a mistake by throwing, and LoadSetup catches it per line.
 * Fields are reached through type descriptions, so this code needs no knowledge of most
 * components.
 */
#include "engine/carphysics/Setup.h"

#include "engine/carphysics/CarController.h"
#include "engine/carphysics/CarDynamics.h"
#include "engine/carphysics/Drivetrain.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Rigidbody.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/ValueReader.h"

namespace carphysics
{

namespace
{

/// The part of a component that a line changes.
struct Place
{
    // Points into the live component and owns nothing. The type must be that of the object at the
    // address, since everything after relies on it to read the memory.
    void* address = nullptr;
    const engine::Type* type = nullptr;
};

/// An item of a list by its number, from 0; null when there is none.
void* FindItem(const Place& list, const std::string& number)
{
    const std::optional<int> index = engine::ParseInt(number);
    // Text that is no number, a negative number and one past the end all count as no item.
    const bool exists = index && *index >= 0 &&
                        static_cast<std::size_t>(*index) < list.type->list->size(list.address);
    return exists ? list.type->list->at(list.address, static_cast<std::size_t>(*index)) : nullptr;
}

/// Follows a path of field names and item numbers into a component; throws what is wrong.
Place Follow(Place place, const std::vector<std::string>& path)
{
    // For "Axles.otherAxles.0" the path is "otherAxles", "0": the first step finds a member by
    // name, and as that is a list, the second is taken as a number. An empty path gives back the
    // place itself.
    for (const std::string& step : path)
    {
        if (place.type->list)
        {
            void* item = FindItem(place, step);
            if (item == nullptr)
            {
                throw std::runtime_error("there is no number " + step + " in the list");
            }
            place = {item, &place.type->element()};
            continue;
        }
        const engine::Member* member = place.type->FindMember(step);
        void* address = member != nullptr ? member->Address(place.address) : nullptr;
        if (address == nullptr)
        {
            throw std::runtime_error(place.type->FullName() + " has no record \"" + step + "\"");
        }
        place = {address, &member->ValueType()};
    }
    return place;
}

/// Values are numbers, lists of numbers with commas, flags and names.
engine::JsonValue ReadText(const std::string& text)
{
    // Commas are looked for first, since the items go through this function one by one. Whole
    // numbers are tried before fractions, so that 120 stays an integer, and what fits nothing else
    // is a name.
    if (text.find(',') != std::string::npos)
    {
        engine::JsonValue::Items items;
        for (const std::string& item : engine::Split(text, ","))
        {
            items.push_back(ReadText(engine::Trim(item)));
        }
        return items;
    }
    if (const std::optional<bool> flag = engine::ParseBool(text))
    {
        return *flag;
    }
    if (const std::optional<int> number = engine::ParseInt(text))
    {
        return *number;
    }
    if (const std::optional<double> number = engine::ParseDouble(text))
    {
        return *number;
    }
    return text;
}

/// What a section name stands for: a component of the car, a record in it, or all wheels. Empty
/// for a part that not every car has, and this one hasn't.
std::vector<Place> FindSection(const engine::SceneObject& car, const std::string& name)
{
    const bool isOptional = name.ends_with('?');
    // "BoatController?" loses its mark here; what follows the first point is the path within the
    // component.
    std::vector<std::string> path = engine::Split(engine::Trim(name, "?"), ".");
    const std::string component = path.front();
    path.erase(path.begin());

    std::vector<Place> places;
    if (component == "Wheels")
    {
        for (const engine::Ref<Wheel>& wheel : car.GetComponentsInChildren<Wheel>(true))
        {
            places.push_back(Follow({wheel.Get(), &engine::TypeOf<Wheel>()}, path));
        }
        return places;
    }
    for (engine::Component* candidate : car.Components())
    {
        const engine::Type& type = candidate->GetType();
        const engine::Type* named = engine::TypeRegistry::Instance().Find(component);
        // A section may also name a base type of the component. The first component that fits is
        // taken, and later ones are left alone.
        if (type.Name() == component || (named != nullptr && type.IsA(*named)))
        {
            // The cast to void* gives the start of the whole object, which is what its own type
            // describes; the address of the Component part may differ.
            places.push_back(Follow({dynamic_cast<void*>(candidate), &type}, path));
            return places;
        }
    }
    if (!isOptional)
    {
        throw std::runtime_error("the car has no " + component);
    }
    return places;
}

/// A value that is read, and not yet set.
struct Change
{
    Place record;
    const engine::Member* member = nullptr;
    // Owns a value of the member's type until it is written.
    std::shared_ptr<void> value;
};

/// What there is, times a factor.
engine::JsonValue Multiplied(const Place& record, const engine::Member& member,
                             const engine::JsonValue& factor)
{
    // Only plain float fields can take a factor; an int such as clampValue, or a whole list, is
    // refused.
    if (&member.ValueType() != &engine::TypeOf<float>())
    {
        throw std::runtime_error("\"" + member.name + "\" cannot be multiplied");
    }
    double product = factor.Number();
    // Takes what the car holds while the text is being read, before any change is written.
    member.Read(record.address, [&](const void* value) {
        product *= static_cast<double>(*static_cast<const float*>(value));
    });
    return product;
}

/// Reads a line "name = value", where the name may lead into a record, for all places.
void ReadLine(const std::string& line, const std::optional<std::vector<Place>>& places,
              std::vector<Change>& changes)
{
    const std::size_t equals = line.find('=');
    if (equals == std::string::npos)
    {
        throw std::runtime_error("a line is a [section] or name = value");
    }
    if (!places)
    {
        throw std::runtime_error("it stands in no section");
    }
    // In "tyre.friction *= 1.15" the star stands right before the equals sign. The trimming below
    // removes it from the name along with the blanks.
    const bool multiplies = equals > 0 && line[equals - 1] == '*';
    std::vector<std::string> path =
        engine::Split(engine::Trim(line.substr(0, equals), "* \t"), ".");
    const std::string name = path.back();
    const engine::JsonValue text = ReadText(engine::Trim(line.substr(equals + 1)));
    path.pop_back();
    // With no places, as under an optional section that the car lacks, nothing is looked up and
    // the names go unchecked.
    for (const Place& place : *places)
    {
        const Place record = Follow(place, path);
        const engine::Member* member = record.type->FindMember(name);
        if (member == nullptr)
        {
            throw std::runtime_error(record.type->FullName() + " has no field \"" + name + "\"");
        }
        // Converted into a value of its own, so that text which does not suit the field throws
        // before the car is touched.
        const std::shared_ptr<void> value = member->ValueType().Create();
        engine::ValueReader().Read(multiplies ? Multiplied(record, *member, text) : text,
                                   member->ValueType(), value.get());
        changes.push_back({record, member, value});
    }
}

} // namespace

void Setup::Describe(engine::TypeBuilder<Setup>&) {}

void Setup::LoadSetup(const std::string& text)
{
    std::optional<std::vector<Place>> places; // what the present section stands for
    std::vector<Change> changes;
    bool isSound = true;
    int lineNumber = 0;
    for (const std::string& line : engine::Split(text, "\n"))
    {
        ++lineNumber;
        // Without a # the search gives npos, and substr then takes the whole line.
        const std::string content = engine::Trim(line.substr(0, line.find('#')));
        try
        {
            if (content.starts_with('['))
            {
                // Cleared first: if the new section is not found, the lines below must not land in
                // the one before. They are then logged as standing in no section, while an
                // optional section that is missing leaves an empty list, which is no mistake.
                places.reset();
                places = FindSection(Object(), engine::Trim(content, "[]"));
            }
            else if (!content.empty())
            {
                ReadLine(content, places, changes);
            }
        }
        catch (const std::exception& error)
        {
            // Reading goes on after a mistake, so that one run logs them all.
            isSound = false;
            engine::LogError("set-up of " + Name() + ", line " + engine::ToText(lineNumber) + ": " +
                             error.what());
        }
    }
    if (!isSound)
    {
        return;
    }
    // In the order of the text, so the last line for a field wins.
    for (const Change& change : changes)
    {
        change.member->Write(change.record.address, change.value.get());
    }
    // Only after all writes, so that both calls see the complete set-up.
    if (const engine::Ref<CarDynamics> dynamics = GetComponent<CarDynamics>())
    {
        dynamics->SetWheelsParams();
        dynamics->SetBrakes();
    }
}

} // namespace carphysics
