/*
 * Turns a mission's JSON into a Mission with its steps, and works out lengths and headings from
 * the roads in them. Each object is read through a Members, which notes the names it is asked for;
 * what is left over becomes an element's parameters or, in a mission or step, an error. The root
 * object is the mission and its first step at once, and the objects under "then" are further steps
 * that fall back on the first.
 */
#include "game/campaign/Mission.h"

#include "engine/core/Maths.h"
#include "engine/core/TypeBuilder.h"
#include "engine/files/Files.h"
#include "engine/files/Resources.h"
#include "engine/scene/ValueReader.h"

#include <algorithm>
#include <cmath>
#include <filesystem>

using engine::JsonMember;
using engine::JsonValue;
using engine::Vector2;

namespace
{

constexpr std::string_view suffix = ".mission.json";

/// Hands out the members of an object, and complains about those that nobody asked for.
class Members
{
public:
    explicit Members(const JsonValue& newObject) : object(newObject) { object.Object(); }

    const JsonValue* Find(std::string_view name)
    {
        // Noted even if the object has no such member; asking twice does no harm.
        known.push_back(name);
        return object.Find(name);
    }

    std::string Text(std::string_view name, std::string otherwise = "")
    {
        const JsonValue* value = Find(name);
        return value != nullptr ? value->Text() : std::move(otherwise);
    }

    std::vector<std::string> Texts(std::string_view name)
    {
        std::vector<std::string> texts;
        if (const JsonValue* value = Find(name))
        {
            for (const JsonValue& item : value->Array())
            {
                texts.push_back(item.Text());
            }
        }
        return texts;
    }

    /// What is left.
    JsonValue::Members Others() const
    {
        // The answer depends on what has been asked for so far, so all calls of Find have to come
        // before.
        JsonValue::Members others;
        for (const JsonMember& member : object.Object())
        {
            if (std::find(known.begin(), known.end(), member.name) == known.end())
            {
                others.push_back(member);
            }
        }
        return others;
    }

    void Finish() const
    {
        // The first stranger ends the loop by throwing. Call this last, or members still to be
        // read count as mistakes.
        for (const JsonMember& other : Others())
        {
            throw other.value.Error("a mission has no \"" + other.name + "\" here");
        }
    }

private:
    // Only referred to, and the names below are views: the JSON and each name asked for must
    // outlive this object.
    const JsonValue& object;
    std::vector<std::string_view> known;
};

/// [east, north] or [east, north, heading].
void ReadPlace(const JsonValue& json, Mission::Element& element)
{
    const JsonValue::Items& numbers = json.Array();
    if (numbers.size() != 2 && numbers.size() != 3)
    {
        throw json.Error("a place is [east, north] or [east, north, heading]");
    }
    element.place = {static_cast<float>(numbers[0].Number()),
                     static_cast<float>(numbers[1].Number())};
    // With two numbers the heading stays unset, and HeadingAt takes it from the road.
    if (numbers.size() == 3)
    {
        element.heading = static_cast<float>(numbers[2].Number());
    }
    element.source = json;
}

/// {"Checkpoint": [40, 12], "checkpointTime": 3}: the kind begins with a capital letter.
Mission::Element ReadElement(const JsonValue& json)
{
    Mission::Element element;
    // A bare array is a bend: its kind stays empty and it has no parameters.
    if (json.IsArray())
    {
        ReadPlace(json, element);
        return element;
    }
    Members members(json);
    if (const JsonValue* height = members.Find("height"))
    {
        element.height = static_cast<float>(height->Number());
    }
    if (const JsonValue* backwards = members.Find("backwards"))
    {
        element.isBackwards = backwards->Flag();
    }
    // This has to come before front(), which must not be called on an empty list.
    if (json.Object().empty())
    {
        throw json.Error("an element begins with its kind and place");
    }
    // The order counts: whatever stands first is taken for the kind, even "height".
    const JsonMember& first = json.Object().front();
    element.kind = first.name;
    // Asked for only to be noted, or the kind would turn up among the parameters. In the example
    // above, just "checkpointTime" is left for them.
    members.Find(first.name);
    ReadPlace(first.value, element);
    element.parameters = members.Others();
    return element;
}

/// {"Cone": [[4, 12], [6, 12]], "Areas/Text": {"at": [0, 3], "text": "Hello"}}
std::vector<Mission::Element> ReadThings(const JsonValue* json)
{
    std::vector<Mission::Element> things;
    if (json == nullptr)
    {
        return things;
    }
    for (const JsonMember& kind : json->Object())
    {
        for (const JsonValue& item : kind.value.Array())
        {
            Mission::Element element;
            if (item.IsObject())
            {
                Members members(item);
                const JsonValue* place = members.Find("at");
                if (place == nullptr)
                {
                    throw item.Error("say where it stands: \"at\": [east, north]");
                }
                ReadPlace(*place, element);
                if (const JsonValue* height = members.Find("height"))
                {
                    element.height = static_cast<float>(height->Number());
                }
                // Only "at" and "height" are taken out here; unlike at a point of the road,
                // "backwards" would stay a parameter.
                element.parameters = members.Others();
            }
            else
            {
                ReadPlace(item, element);
            }
            element.kind = kind.name;
            things.push_back(std::move(element));
        }
    }
    return things;
}

// The fallback comes by value, so reading over it leaves the first step's vehicle as it is.
VehicleType ReadVehicle(const JsonValue* json, VehicleType otherwise)
{
    if (json != nullptr)
    {
        engine::ValueReader().Read(*json, engine::TypeOf<VehicleType>(), &otherwise);
    }
    return otherwise;
}

/// @param first where it isn't said otherwise, all is as in the first step
/// @param hasFinish false in free roam
Mission::Step ReadStep(Members& members, const JsonValue& json, const Mission::Step& first,
                       bool hasFinish = true)
{
    Mission::Step step;
    step.source = json;
    // Only these four are taken over from the first step; whatever else is missing starts out
    // empty, such as the aeroplane or the trailer.
    step.place = members.Text("place", first.place);
    step.time = members.Text("time", first.time);
    step.weather = members.Text("weather", first.weather);
    step.vehicle = ReadVehicle(members.Find("vehicle"), first.vehicle);
    step.aeroplane = members.Text("aeroplane");
    step.description = members.Text("description");
    step.trailer = members.Text("trailer");
    const JsonValue* road = members.Find("road");
    // A start and a finish make two points; in free roam the start is enough.
    if (road == nullptr || road->Array().size() < (hasFinish ? 2 : 1))
    {
        throw json.Error("a mission needs a \"road\" from its start to its finish");
    }
    for (const JsonValue& point : road->Array())
    {
        step.road.push_back(ReadElement(point));
    }
    step.things = ReadThings(members.Find("things"));
    step.before = members.Texts("before");
    step.after = members.Texts("after");
    step.comic = members.Text("comic");
    step.readFirst = members.Text("readFirst");
    step.hint = members.Text("hint");
    step.arrivalHint = members.Text("arrivalHint");
    if (const JsonValue* traffic = members.Find("traffic"))
    {
        step.traffic = *traffic;
    }
    step.closed = members.Texts("closed");
    const JsonValue* seconds = members.Find("seconds");
    if (seconds == nullptr && hasFinish)
    {
        throw json.Error("say how many \"seconds\" a good run takes");
    }
    // Only free roam gets here without "seconds", and -1 then means that there is no clock.
    step.seconds = seconds != nullptr ? static_cast<float>(seconds->Number()) : -1.0f;
    return step;
}

// East comes first in atan2, so that north is 0 and degrees grow clockwise: [1, 0] gives 90, and
// [-1, 0] gives -90, which becomes 270.
float HeadingOf(const Vector2& way)
{
    const float degrees = std::atan2(way.x, way.y) * engine::radiansToDegrees;
    return degrees < 0.0f ? degrees + 360.0f : degrees;
}

} // namespace

// Adds up the straight lines between neighbours: [0, 0], [30, 40], [30, 50] make 50 + 10 = 60.
// With fewer than two points it is 0.
float Mission::Step::Length() const
{
    float length = 0.0f;
    for (std::size_t index = 1; index < road.size(); ++index)
    {
        length += (road[index].place - road[index - 1].place).Length();
    }
    return length;
}

// Adds the directions of the legs before and after the point, each of length 1, so that a long leg
// counts no more than a short one. From [0, 0] over [0, 10] to [5, 10], the middle point gets [0,
// 1] + [1, 0], thus 45 degrees. At either end only one leg counts. The index must be within the
// road.
float Mission::Step::HeadingAt(std::size_t index) const
{
    const Element& point = road[index];
    if (point.heading)
    {
        return *point.heading;
    }
    Vector2 way;
    if (index > 0)
    {
        way = way + (point.place - road[index - 1].place).Normalised();
    }
    if (index + 1 < road.size())
    {
        way = way + (road[index + 1].place - point.place).Normalised();
    }
    // Reversing turns the 45 degrees into 225. A heading of the point's own was returned above,
    // unturned.
    return HeadingOf(point.isBackwards ? way * -1.0f : way);
}

// Step 1 gets 'a' and step 26 'z'. MissionDriver compares these names with the loaded level's to
// find its step.
std::string Mission::LevelOf(std::size_t step) const
{
    return step == 0 ? name : name + static_cast<char>('a' + step - 1);
}

Mission Mission::Read(const std::string& file)
{
    const JsonValue json = engine::ReadJsonFile(file);
    Members members(json);
    Mission mission;
    const std::string fileName = std::filesystem::path(file).filename().string();
    // Cuts by length alone, so the file has to end in the suffix: "level07.mission.json" has 20
    // characters, and without the last 13 "level07" remains.
    mission.name = fileName.substr(0, fileName.size() - suffix.size());
    mission.scoring = members.Text("scoring");
    if (const JsonValue* room = members.Find("room"))
    {
        mission.room = static_cast<float>(room->Number());
    }
    // The name must be set by now, as IsFreeRoam goes by it. The empty step passed here supplies
    // the defaults from Mission::Step.
    mission.steps.push_back(ReadStep(members, json, {}, !mission.IsFreeRoam()));
    if (const JsonValue* others = members.Find("then"))
    {
        for (const JsonValue& other : others->Array())
        {
            Members step(other);
            // The fallback is the first step, not the one before. Each of these needs a finish and
            // "seconds", even in free roam.
            mission.steps.push_back(ReadStep(step, other, mission.steps.front()));
            step.Finish();
        }
    }
    // Not before "then" has been asked for, since the root's members belong to the mission and its
    // first step alike.
    members.Finish();
    return mission;
}

Mission Mission::Load(const std::string& name)
{
    const auto file = engine::Resources::FindFile("Missions/" + name, {std::string(suffix)});
    if (!file)
    {
        // A missing mission is no JsonError, unlike the mistakes that Read finds in a file.
        throw std::invalid_argument("there is no mission \"" + name + "\"");
    }
    return Read(*file);
}

std::vector<std::string> Mission::List(const std::string& contentFolder)
{
    std::vector<std::string> names;
    for (const std::string& file : engine::ListFiles(contentFolder + "/Missions"))
    {
        // Passes over other files, and makes sure that there is a suffix to cut off.
        if (file.ends_with(suffix))
        {
            names.push_back(file.substr(0, file.size() - suffix.size()));
        }
    }
    return names;
}
