/*
 * Turns mission files into levels, one for each step, filled with elements whose parameters come
 * from templates and are then overridden by the mission. The constructor lists the elements there
 * are; Add reads a mission, sets the level's name and ground that the other methods rely on, and
 * has MakeLevel place road, things, conditions, story and traffic. All of these end in Place,
 * which finds the template, checks ground and parameters, and stores the result. Missions and
 * hints pile up along the way, so Hints and AddTo belong after the last Add.
 */
#include "tools/compile_content/Campaign.h"

#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "engine/files/Files.h"
#include "engine/files/Resources.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/SphereCollider.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Templates.h"
#include "engine/scene/Transform.h"
#include "engine/scene/ValueReader.h"
#include "game/level/LevelElement.h"
#include "game/mission/Waypoint.h"

#include <algorithm>
#include <array>

using namespace engine;
using VorurazIvoz::GameConfiguration::GameConfig;
using VorurazIvoz::GameConfiguration::MissionConfigurationParameters;
using VorurazIvoz::GameConfiguration::ModeLevelConfig;
using VorurazIvoz::Levels::LevelElementParameters;
using VorurazIvoz::Levels::LevelSettings;

namespace
{

const std::string elementFolder = "Moldins/PerLevel/";
constexpr std::string_view templateSuffix = ".template.json";

/// A parameter, of the type that the element's own has.
Value ToValue(const JsonValue& json, const Value& usual)
{
    // A place or a size has three numbers. Lists are empty by themselves, and take any.
    const auto* numbers = usual.As<Array<float>>();
    if (numbers != nullptr && numbers->Size() > 0 && json.Array().size() != numbers->Size())
    {
        throw json.Error("this takes " + ToText(numbers->Size()) + " numbers, not " +
                         ToText(json.Array().size()));
    }
    // The usual value is a typed object here: a new one of that type is filled from the page, and
    // nothing is carried over from the usual one.
    if (const Type* type = usual.ContentType())
    {
        const std::shared_ptr<void> content = type->Create();
        ValueReader().Read(json, *type, content.get());
        return Value(content, *type);
    }
    Value value;
    ValueReader().Read(json, TypeOf<Value>(), &value);
    return value;
}

/// The time for three stars. The game gives everybody half as much again as is stored, and counts
/// whole seconds.
float TargetFor(float seconds, float room)
{
    // 100 s with a room of 1.2 are stored as 120 / 1.5 = 80. Rounding goes up, so that nobody gets
    // less time than meant. Zero and negative times pass unchanged.
    constexpr float givenByTheGame = 1.5f;
    return seconds > 0.0f ? std::ceil(seconds * room / givenByTheGame) : seconds;
}

/// Who needs something to stand on.
bool IsPerson(const std::string& path)
{
    // Full paths, as PathOf returns them. A new kind of person has to be added here for Place to
    // keep it off the water.
    static constexpr std::array people{"Crews/Guest",  "Crews/OtherGuest", "Crews/Child",
                                       "Crews/Doctor", "Crews/Evacuee",    "Emergencies/Walker"};
    return std::ranges::find(people, path) != people.end();
}

// For the message about an unknown parameter; a key that is no text shows as a question mark.
std::string NamesOf(const VorurazIvoz::Levels::ElementParameterMap& parameters)
{
    std::vector<std::string> names;
    for (const auto& [key, value] : parameters)
    {
        names.push_back(key.Or<std::string>("?"));
    }
    return names.empty() ? "none" : Join(names, ", ");
}

/// "Anna: Good morning!" is who speaks, and what.
std::pair<std::string, std::string> SplitLine(const std::string& line)
{
    // The first colon followed by a space divides, so "at 12:30" stays whole. Without one, the
    // speaker is empty. AddHint reads a hint's icon in the same way.
    const std::size_t colon = line.find(": ");
    return colon == std::string::npos ? std::pair(std::string(), line)
                                      : std::pair(line.substr(0, colon), line.substr(colon + 2));
}

/// "Harbour master" looks as in Sprites/Story/harbourmaster.svg, and "Harbour master, worried" as
/// in harbourmaster-worried.svg.
std::string PictureOf(const std::string& speaker)
{
    // The comma with its space has to be replaced first: once the spaces are gone, ", " is no
    // longer found, and the comma would stay in the file's name.
    return "Sprites/Story/" + ToLower(Replace(Replace(speaker, ", ", "-"), " ", ""));
}

/// What one sees behind a last conversation: the mission's own picture, or else the place itself.
std::string BackgroundOf(const Mission& mission, const std::string& sourceFolder)
{
    // The file is looked for with its ending, but the level gets the path without it.
    const std::string picture = "Sprites/Story/" + mission.name + "/picture";
    return FileExists(sourceFolder + "/" + picture + ".svg") ? picture : "";
}

JsonValue Conversation(const std::vector<std::string>& lines, const std::string& background)
{
    if (lines.empty())
    {
        return {};
    }
    JsonValue::Items avatars;
    JsonValue::Items text;
    std::vector<std::string> speakers;
    for (const std::string& line : lines)
    {
        const auto [look, words] = SplitLine(line);
        const std::string speaker = look.substr(0, look.find(", "));
        // Each speaker gets one avatar, with the look of the first line they say: after "Anna,
        // worried: Oh!" a later "Anna: Hello!" still shows anna-worried. Words and avatar are
        // joined by the name before the comma.
        if (std::find(speakers.begin(), speakers.end(), speaker) == speakers.end())
        {
            speakers.push_back(speaker);
            avatars.emplace_back(JsonValue::Members{{"characterName", speaker},
                                                    {"avatarTexturePath", PictureOf(look)}});
        }
        text.emplace_back(JsonValue::Members{{"characterName", speaker},
                                             {"lines", JsonValue(JsonValue::Items{words})}});
    }
    return JsonValue::Members{{"type", "VorurazIvoz.Story.StoryLevelElement+StoryData"},
                              {"backgroundTexturePath", background},
                              {"avatars", std::move(avatars)},
                              {"dialogText", std::move(text)}};
}

/// Zones that players have to see on the ground, and vehicles that are parked there.
bool LiesOnGround(const std::string& path)
{
    return path.starts_with("Waypoints/") || path.starts_with("Finishes/") ||
           path.starts_with("Points/") || path == "Emergencies/BurningPlace" ||
           path.starts_with("Obstacles/Parked") || path.ends_with("Crew");
}

/// How wide and long a zone is: as the mission says, or as usual.
Vector2 SizeOf(const SceneObject& original, const Mission::Element& element)
{
    // The mission's size goes before the template's colliders, which still have the usual size
    // when Place asks. The middle one of the three numbers, the height, doesn't matter here.
    for (const JsonMember& parameter : element.parameters)
    {
        if (ToLower(parameter.name) == "triggersize" || parameter.name == "boxSize")
        {
            const JsonValue::Items& size = parameter.value.Array();
            if (size.size() == 3) // else it is refused as a parameter
            {
                return {static_cast<float>(size[0].Number()), static_cast<float>(size[2].Number())};
            }
        }
    }
    if (const auto circle = original.GetComponent<SphereCollider>())
    {
        // Its sides are the radius times the root of 2, about 1.4: a radius of 5 m gives 7 m by 7
        // m.
        return Vector2{1.4f, 1.4f} * circle->Radius(); // the square in it
    }
    const auto box = original.GetComponent<BoxCollider>();
    constexpr Vector2 bay{3.0f, 6.0f}; // m; it gets its vehicle's size
    return box != nullptr ? Vector2{box->Size().x, box->Size().z} : bay;
}

/// Lets a step end with its last element. Each kind has its own word for it.
void AddEnd(const std::string& path, const Mission::Element& element, bool isLastStep,
            JsonValue::Members& further)
{
    // Asked before the last step is ruled out, since what burns gets its mark there as well; the
    // other kinds need none then.
    if (path.starts_with("Emergencies/Burning"))
    {
        further.push_back({"IsStepEnd", true}); // the mission's end, too
    }
    else if (isLastStep)
    {
        return;
    }
    else if (path == "Waypoints/Checkpoint")
    {
        further.push_back({"isStepEnd", true});
    }
    else if (path == "Finishes/BoatZone")
    {
        further.push_back({"hasNextStep", true});
    }
    else if (!path.starts_with("Looking/") && path != "Finishes/TriggerZone" &&
             path != "Finishes/Runway" && path != "Points/PointOfInterest")
    {
        // The kinds excluded just above end a step without a parameter of their own. Whatever is
        // left can't lead on to the next step.
        throw element.source.Error("another step follows, so end with a Checkpoint, BoatZone, "
                                   "TriggerZone, Runway, PointOfInterest, something that burns or "
                                   "something to find");
    }
}

} // namespace

Campaign::Campaign(std::string newSourceFolder, std::string newBuiltFolder)
    : sourceFolder(std::move(newSourceFolder)),
      builtFolder(std::move(newBuiltFolder))
{
    // Goes one level of folders deep: Waypoints/Checkpoint.template.json becomes
    // "Waypoints/Checkpoint", the form that PathOf searches.
    const std::string folder = sourceFolder + "/" + elementFolder;
    for (const std::string& group : ListFolders(folder))
    {
        for (const std::string& file : ListFiles(folder + group))
        {
            if (file.ends_with(templateSuffix))
            {
                const std::string name = file.substr(0, file.size() - templateSuffix.size());
                kinds.push_back(group + "/" + name);
            }
        }
    }
}

std::vector<Campaign::Level> Campaign::Add(const std::string& file)
{
    const Mission mission = Mission::Read(sourceFolder + "/" + file);
    std::vector<Level> levels;
    for (std::size_t number = 0; number < mission.steps.size(); ++number)
    {
        // MakeLevel and the methods it calls read this name and the ground from the members, so
        // both have to be set for each step before it runs.
        levelName = mission.LevelOf(number);
        ground = &GroundOf(mission.steps[number]);
        // In free roam every step goes to the sandbox. Otherwise the first step stands for the
        // mission, and later ones are kept apart from it.
        const char* const levelFolder = mission.IsFreeRoam() ? "Levels/Sandbox/"
                                        : number == 0        ? "Levels/Quarnel/"
                                                             : "Levels/steps/";
        levels.push_back({levelFolder + levelName, MakeLevel(mission, number)});
    }
    // Kept for AddTo after all steps are made, so a mission that throws doesn't get into the
    // configuration.
    missions.push_back(mission);
    return levels;
}

const Heights& Campaign::GroundOf(const Mission::Step& step)
{
    // Checked before the heights are asked for, so that a misspelt place is reported where the
    // mission names it.
    if (!Resources::FindFile("Scenes/game_" + step.place, {".scene.json"}))
    {
        throw step.source.Error("there is no place \"" + step.place + "\"");
    }
    // The built folder begins with a capital: "harbour" is in Places/Harbour. Its heights are
    // constructed when the place first comes up, and shared by all later steps there.
    std::string folder = step.place;
    folder.front() = static_cast<char>(std::toupper(folder.front()));
    return places.try_emplace(step.place, builtFolder + "/Places/" + folder).first->second;
}

std::shared_ptr<Campaign::LevelData> Campaign::MakeLevel(const Mission& mission, std::size_t number)
{
    const Mission::Step& step = mission.steps[number];
    auto level = std::make_shared<LevelData>();
    level->Settings = std::make_shared<LevelSettings>();
    level->Settings->LevelName = levelName;
    float seconds = 0.0f; // stars go by the whole mission, so that none comes back in a later step
    for (const Mission::Step& any : mission.steps)
    {
        seconds += std::max(any.seconds, 0.0f);
    }
    // With a room of 1, steps of 60 and 90 s both get the target for 150 s, which is 100. A step
    // without a time keeps its 0 or negative number, and doesn't lower the sum for the others.
    level->Settings->TargetTime =
        TargetFor(step.seconds > 0.0f ? seconds : step.seconds, mission.room);
    level->Settings->VehicleType = step.vehicle;
    level->Settings->IsStep = number > 0;
    level->Settings->StepNumber = static_cast<int>(number);
    // The first level alone lists the later ones, by number from 1; for any other step the loop
    // doesn't run.
    for (std::size_t later = 1; number == 0 && later < mission.steps.size(); ++later)
    {
        level->Settings->LevelSteps.Set(static_cast<int>(later), mission.LevelOf(later));
    }

    // The step's part of the whole: 60 of 150 s give 0.4. The sum includes this step's own
    // positive time, so it can't be 0 here.
    if (mission.steps.size() > 1 && step.seconds > 0.0f)
    {
        PlaceAnywhere("Races/StepTime", step, *level, {{"share", step.seconds / seconds}});
    }

    PlaceRoad(mission, number, *level);
    // One flat list with three numbers for each point: x, height and z. A height from the mission
    // goes before the ground's.
    JsonValue::Items road;
    for (const Mission::Element& point : step.road)
    {
        const Vector2& place = point.place;
        road.insert(road.end(), {place.x, point.height.value_or(ground->At(place)), place.y});
    }
    PlaceAnywhere("Traffic/Road", step, *level, {{"points", std::move(road)}});
    for (const Mission::Element& thing : step.things)
    {
        Place(thing, thing.heading.value_or(0.0f), *level);
    }

    PlaceConditions(mission, step, *level);
    PlaceStory(mission, number, *level);
    PlaceTraffic(step, *level);
    if (number > 0 && step.vehicle == VehicleType::Binoculars && !step.description.empty())
    {
        throw step.source.Error("who looks through binoculars begins at once, and sees no "
                                "\"description\": write a \"hint\"");
    }
    // AddHint leaves out empty texts, so neither of these needs a check here.
    AddHint(mission, number, -2, step.readFirst);
    AddHint(mission, number, -1, step.hint);
    if (!step.arrivalHint.empty())
    {
        // Ties the trigger at the road's last point to the text added below, so both have to use
        // the same number.
        constexpr int hintNumber = 1;
        constexpr double triggerRadius = 20.0; // m
        Mission::Element trigger;
        trigger.kind = "Hints/Trigger";
        trigger.place = step.road.back().place;
        Place(
            trigger, 0.0f, *level,
            {{"hintNumber", hintNumber}, {"triggerRadius", triggerRadius}, {"isForArrival", true}});
        AddHint(mission, number, hintNumber, step.arrivalHint);
    }
    return level;
}

void Campaign::PlaceConditions(const Mission& mission, const Mission::Step& step, LevelData& level)
{
    static const std::map<std::string, int> times{{"day", 0}, {"evening", 1}, {"night", 2}};
    const auto time = times.find(step.time);
    if (time == times.end())
    {
        throw step.source.Error("the time is day, evening or night, not \"" + step.time + "\"");
    }
    PlaceAnywhere("Light/TimeOfDay", step, level, {{"timeSet", time->second}});
    // The name isn't checked here: an unknown one makes a path that matches no element, and PathOf
    // refuses it.
    if (!step.weather.empty())
    {
        PlaceAnywhere("Weather/" + step.weather, step, level);
    }
    // With these two vehicles there is no patient to judge by, so "Patient" is left out for such a
    // step. Any other scoring stays.
    const bool isStretcherEmpty =
        step.vehicle == VehicleType::Quad_Stretchers || step.vehicle == VehicleType::Binoculars;
    if (!mission.scoring.empty() && !(mission.scoring == "Patient" && isStretcherEmpty))
    {
        PlaceAnywhere("Scoring/" + mission.scoring, step, level);
    }
}

void Campaign::PlaceStory(const Mission& mission, std::size_t number, LevelData& level)
{
    const Mission::Step& step = mission.steps[number];
    const bool isLast = number + 1 == mission.steps.size();
    if (!step.comic.empty())
    {
        PlaceAnywhere("Story/Comic", step, level, {{"comicAtlasPath", "2D/Comics/" + step.comic}});
    }
    // What is said after a step is heard before the next one.
    std::vector<std::string> before;
    // In a mission of three steps, what is said after step 0 opens level 1, and what is said after
    // step 1 opens level 2, each ahead of that level's own lines. The last step has no next one,
    // so its "after" goes into its own level.
    if (number > 0)
    {
        before = mission.steps[number - 1].after;
    }
    before.insert(before.end(), step.before.begin(), step.before.end());
    const std::vector<std::string> after = isLast ? step.after : std::vector<std::string>();
    // One of the two may still be empty; Conversation then gives an empty value for it.
    if (!before.empty() || !after.empty())
    {
        PlaceAnywhere("Story/Dialogue", step, level,
                      {{"dialogStartData", Conversation(before, "")},
                       {"dialogData", Conversation(after, BackgroundOf(mission, sourceFolder))}});
    }
}

void Campaign::PlaceRoad(const Mission& mission, std::size_t number, LevelData& level)
{
    const Mission::Step& step = mission.steps[number];
    const bool isLastStep = number + 1 == mission.steps.size();
    const float heading = step.HeadingAt(0);
    const Mission::Element& finish = step.road.back();
    // A last point may have no kind and just end the road. PathOf would throw on it, so it isn't
    // asked then.
    const bool isLanding = !finish.kind.empty() && PathOf(finish) == "Finishes/Runway";
    // Equal means a runway without an aeroplane or an aeroplane without a runway, and both are
    // refused.
    if (isLanding == step.aeroplane.empty())
    {
        throw finish.source.Error("an \"aeroplane\" lands on a Runway, and nothing else does");
    }

    // A copy of the road's first point. Its kind changes from one Place to the next, so that
    // vehicle, trailer and binoculars share place, height and heading.
    Mission::Element start = step.road.front();
    start.kind = step.aeroplane.empty() ? "Vehicles/Car" : "Aircraft/" + step.aeroplane;
    const bool canSwim =
        step.vehicle == VehicleType::QuarnelBoat || step.vehicle == VehicleType::QuarnelBoat_Towing;
    // A boat on water starts lower than the height found there, by its draught. This also replaces
    // a height that the mission gives.
    if (canSwim && ground->IsWater(start.place))
    {
        constexpr float draught = 0.6f; // m
        start.height = ground->At(start.place) - draught;
    }
    Place(start, heading, level);
    if (!step.trailer.empty())
    {
        start.kind = "Trailers/" + step.trailer;
        Place(start, heading, level);
    }
    if (step.vehicle == VehicleType::Binoculars)
    {
        start.kind = "Looking/Binoculars";
        Place(start, heading, level);
    }

    int waypoints = 0;
    // Begins at 1, because the first point is the start and is placed already. Points without a
    // kind just shape the road.
    for (std::size_t index = 1; index < step.road.size(); ++index)
    {
        const Mission::Element& point = step.road[index];
        if (point.kind.empty())
        {
            continue;
        }
        const std::string path = PathOf(point);
        Parameters further;
        if (path.starts_with("Waypoints/") || path.starts_with("Emergencies/Burning"))
        {
            // Counted apart from the road's own index, so that the numbers run 0, 1, 2 whatever
            // stands in between, as CheckWaypoints demands.
            further.push_back({"index", waypoints++});
        }
        if (index + 1 == step.road.size())
        {
            AddEnd(path, point, isLastStep, further);
        }
        Mission::Element thing = point;
        // What vehicle and trailer are off their marks adds up.
        if (path == "Finishes/ParkingBay" && !step.trailer.empty())
        {
            // Place looks up the new kind, so the mission's parameters are checked against those
            // of TrailerBay, not ParkingBay.
            thing.kind = "Finishes/TrailerBay";
        }
        else if (path == "Waypoints/Checkpoint" && !step.trailer.empty())
        {
            constexpr float enoughWithTrailer = 0.4f;
            further.push_back({"requiredPrecision", enoughWithTrailer});
        }
        Place(thing, step.HeadingAt(index), level, further);
    }
}

// Judges a level by what is in it, and tells waypoints by the component in their template, not by
// their path. Elements whose template isn't found are passed over.
void Campaign::CheckWaypoints(const LevelData& level)
{
    std::vector<int> indices;
    for (const auto& [path, placements] : level.Elements)
    {
        const Ref<SceneObject> original = Templates::Load(elementFolder + path);
        if (original == nullptr || original->GetComponent<Waypoint>() == nullptr)
        {
            continue;
        }
        for (const auto& placement : placements)
        {
            const Value* index = placement->ElementParameters->Find("index");
            // A missing number becomes -1, which sorts to the front and fails the comparison with
            // 0.
            indices.push_back(index != nullptr ? index->Or(-1) : -1);
        }
    }
    // Elements are grouped by path, not in the order of the road, so their numbers have to be
    // sorted. Then 0, 1, 1 fails at the third and 0, 2 at the second.
    std::ranges::sort(indices);
    for (std::size_t number = 0; number < indices.size(); ++number)
    {
        if (indices[number] != static_cast<int>(number))
        {
            throw std::runtime_error("the waypoints' \"index\" has to count 0, 1, 2 and so on");
        }
    }
}

std::string Campaign::PathOf(const Mission::Element& element) const
{
    std::vector<std::string> found;
    for (const std::string& path : kinds)
    {
        // A mission may write "Checkpoint" or "Waypoints/Checkpoint". The slash makes the whole
        // name count, so "Zone" doesn't match Finishes/BoatZone. A name that two groups share is
        // refused until it is written in full.
        if (path == element.kind || path.ends_with("/" + element.kind))
        {
            found.push_back(path);
        }
    }
    if (found.size() != 1)
    {
        throw element.source.Error(
            "\"" + element.kind + "\" " +
            (found.empty() ? "is no element" : "may be " + Join(found, " or ")));
    }
    return found.front();
}

void Campaign::Place(const Mission::Element& element, float heading, LevelData& level,
                     const Parameters& further)
{
    constexpr float boatZoneAboveWater = 2.1f; // its middle, m
    const bool isCar = element.kind == "Vehicles/Car";
    // The car is taken by its path as it stands: no template is loaded for it, no usual parameters
    // are copied, and it isn't laid onto the slope.
    const std::string path = isCar ? element.kind : PathOf(element);
    if (!element.height && IsPerson(path) && ground->IsWater(element.place))
    {
        throw element.source.Error(element.kind + " stands on water there: move them, or give the "
                                                  "\"height\" of a jetty or roof");
    }
    // The zone is raised above a given height as well: 1 m becomes 3.1 m.
    const float height = element.height.value_or(ground->At(element.place)) +
                         (path == "Finishes/BoatZone" ? boatZoneAboveWater : 0.0f);
    Vector3 position{element.place.x, height, element.place.y};
    Quaternion rotation = Quaternion::Euler({0.0f, heading, 0.0f});

    auto placement = std::make_shared<Placement>();
    if (!isCar)
    {
        const Ref<SceneObject> original = Templates::Load(elementFolder + path);
        const Ref<LevelElement> kind =
            original != nullptr ? original->GetComponent<LevelElement>() : Ref<LevelElement>();
        if (kind == nullptr)
        {
            throw element.source.Error("\"" + path + "\" is no level element");
        }
        // On water or with a given height, a thing stays upright at the height found above.
        // Otherwise the ground under its whole size decides how high it lies and how it tilts.
        if (LiesOnGround(path) && !element.height && !ground->IsWater(element.place))
        {
            const Vector2 size = SizeOf(*original, element);
            const Heights::Rest rest = ground->RestOn(element.place, heading, size);
            constexpr float widestGap = 0.4f; // m
            if (rest.gap > widestGap)
            {
                throw element.source.Error("the ground is too uneven: it would hang in the air");
            }
            position.y = rest.height;
            // Turned to its heading first and tilted after that, so that its up ends on the
            // slope's. The other way round, the heading would turn the tilt away from the slope.
            rotation = Quaternion::FromTo(Vector3::Up(), rest.up) * rotation;
        }
        // Some parameters are places in the world, so it has to stand where it will.
        kind->Transform().SetPose(position, rotation);
        *placement->ElementParameters = *kind->ElementSerializable()->ElementParameters;
        // Removed before the mission's parameters are read, so a mission that names it is refused
        // below.
        placement->ElementParameters->Remove(LevelElementParameters::MinimumPerformanceClass);
    }
    *placement->TransformValue = ::TransformValue(position, rotation, Vector3::One());

    auto& parameters = *placement->ElementParameters;
    auto& others = level.Elements[path];
    if (parameters.Find("GUID") != nullptr) // each is known by its own, in every build
    {
        // Made of the level, the path and how many of that path came before, as in "harbour
        // Waypoints/Checkpoint 0". Putting an element ahead of others with the same path therefore
        // changes theirs.
        parameters.Set("GUID", levelName + " " + path + " " + std::to_string(others.size()));
    }
    // The mission's own parameters come second, and so win over those that the caller adds, even
    // over an "index".
    for (const Parameters* group : {&further, &element.parameters})
    {
        for (const JsonMember& parameter : *group)
        {
            const Value* usual = parameters.Find(parameter.name);
            // What the element has by itself is the full list of what can be set. A misspelt name
            // stops here, and the usual value tells ToValue which type to read.
            if (usual == nullptr)
            {
                throw parameter.value.Error(element.kind + " has no \"" + parameter.name +
                                            "\", but " + NamesOf(parameters));
            }
            parameters.Set(parameter.name, ToValue(parameter.value, *usual));
        }
    }
    // Stored at the very end, so that an element that throws isn't in the level, and the GUID
    // counts just those before it.
    others.push_back(std::move(placement));
}

void Campaign::PlaceTraffic(const Mission::Step& step, LevelData& level)
{
    if (step.traffic.IsNull() && step.closed.empty())
    {
        return;
    }
    JsonValue::Items routes;
    if (!step.traffic.IsNull())
    {
        for (const JsonMember& lane : step.traffic.Object())
        {
            JsonValue::Items points;
            // A lane may have one number or a list of them; the single one is wrapped, so 3 is
            // read like [3].
            const JsonValue::Items single{lane.value};
            for (const JsonValue& point : lane.value.IsArray() ? lane.value.Array() : single)
            {
                points.emplace_back(JsonValue::Members{{"PointId", point.Int()}});
            }
            routes.emplace_back(JsonValue::Members{{"GroupsGUIDS", JsonValue::Items{lane.name}},
                                                   {"SpawnPoints", std::move(points)}});
        }
    }
    JsonValue::Items closed(step.closed.begin(), step.closed.end());
    PlaceAnywhere("Traffic/Routes", step, level,
                  {{"route", std::move(routes)}, {"disabled", std::move(closed)}});
}

void Campaign::PlaceAnywhere(const std::string& kind, const Mission::Step& step, LevelData& level,
                             const Parameters& parameters)
{
    Mission::Element element;
    element.kind = kind;
    // A given height keeps Place from laying this onto the ground, as these elements have no spot
    // of their own. The step's source lets errors point into the mission.
    element.height = 0.0f;
    element.source = step.source;
    Place(element, 0.0f, level, parameters);
}

void Campaign::AddHint(const Mission& mission, std::size_t step, int number,
                       const std::string& text)
{
    if (text.empty())
    {
        return;
    }
    // "Warning: Slow down" has the type Warning, and a text without such a start has Info. A colon
    // and space further on in a plain text would be taken for this as well.
    const auto [icon, words] = SplitLine(text);
    // Listed by mission, not by level; step_number tells its steps apart.
    hints[mission.name].emplace_back(JsonValue::Members{{"hint_id", number},
                                                        {"step_number", static_cast<int>(step)},
                                                        {"hintType", icon.empty() ? "Info" : icon},
                                                        {"hint_text", words}});
}

JsonValue Campaign::Hints(const std::string& file) const
{
    // Read anew on each call, so that calling twice doesn't add the hints twice. The file has to
    // have a "levelHints" list already.
    JsonValue written = ReadJsonFile(sourceFolder + "/" + file);
    for (const auto& [mission, texts] : hints)
    {
        written.Find("levelHints")
            ->Array()
            .emplace_back(JsonValue::Members{{"levelName", mission}, {"stepHints", texts}});
    }
    return written;
}

void Campaign::AddTo(GameConfig& config) const
{
    for (const Mission& mission : missions)
    {
        // The configuration has to have this mode already: levels are added to it here, modes
        // aren't.
        const auto mode =
            config.FindMode(mission.IsFreeRoam() ? GameMode::Sandbox : GameMode::Quarnel);
        float length = 0.0f;
        for (const Mission::Step& step : mission.steps)
        {
            // Adds up the whole mission, so each of its levels shows the same distance. Steps with
            // binoculars don't count, as nobody drives there.
            length += step.vehicle != VehicleType::Binoculars ? step.Length() : 0.0f;
        }
        for (std::size_t number = 0; number < mission.steps.size(); ++number)
        {
            const Mission::Step& step = mission.steps[number];
            // What a mission earns stands there already.
            std::shared_ptr<ModeLevelConfig>& level = mode->LevelsConfig[mission.LevelOf(number)];
            // An entry that exists is filled in, not replaced, so whatever isn't set below stays.
            // A new one goes straight into the map through the reference.
            if (level == nullptr)
            {
                level = std::make_shared<ModeLevelConfig>();
            }
            level->SceneryName = step.place;
            if (!mission.IsFreeRoam()) // where one drives what one likes
            {
                level->VehicleType = step.vehicle;
            }
            level->isSubLevel = number > 0;
            // Without scoring, the entry keeps whatever mode it has.
            if (!mission.scoring.empty())
            {
                // Passengers, patients and examiners all judge by comfort points.
                level->CustomParameters.Set(MissionConfigurationParameters::ScoringMode,
                                            mission.scoring == "Drift" ? "Drift" : "Comfort");
            }
            auto& shown = level->CustomViewParameters;
            shown.Set(MissionConfigurationParameters::Description, step.description);
            constexpr float metresPerKilometre = 1000.0f;
            // Kilometres with two decimals: 3456 m become 345.6, rounded to 346, and so 3.46.
            shown.Set(MissionConfigurationParameters::Distance,
                      std::round(length / metresPerKilometre * 100.0f) / 100.0f);
        }
    }
}
