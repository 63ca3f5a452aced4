/*
 * Builds places from short page texts and checks the meshes, lanes and furniture that come out, or
 * the mistake that is reported. Build writes the text to a file in a temporary folder and reads it
 * as a Place, and MistakeIn does the same but returns the error. The free helpers then turn the
 * result into something to measure: SurfaceOf gathers triangles for asking heights, while ThingsOf
 * and LanesOf search the template's JSON. Points on a page are given as east,north, which become x
 * and z in the meshes.
 */
#include "tools/build_places/Place.h"

#include "engine/files/Files.h"
#include "engine/files/Json.h"
#include "engine/files/Resources.h"
#include "tests/support/BuiltContent.h"
#include "tests/support/TemporaryFolder.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace engine;

namespace
{

// The two streets cross at 0,0, and the ring joins their four ends, as traffic must be able to go
// on from each. The crossing cuts each street in two, numbered in the direction it is drawn: Long
// Street 1 is the western half and Cross Street 1 the southern.
constexpr const char* crossroads =
    "street Long Street -100,0 100,0\n"
    "street Cross Street 0,-100 0,100\n"
    "street Ring -100,0 -80,80 0,100 80,80 100,0 80,-80 0,-100 -80,-80 -100,0\n";

class PlaceTest : public testing::Test
{
protected:
    PlaceTest() { Resources::SetFolders({RepositoryFolder() + "/content"}); }

    /// Builds a place from a page's text.
    Place Build(const std::string& text)
    {
        WriteFile(page, text);
        return Place(page);
    }

    // Gives the message without the page's path, so that it begins with ":line:column:", or "none"
    // if the page is in order. Exceptions other than PageError are let through and fail the test.
    std::string MistakeIn(const std::string& text)
    {
        try
        {
            Build(text);
        }
        catch (const PageError& error)
        {
            return std::string(error.what()).substr(page.size());
        }
        return "none";
    }

    TemporaryFolder folder;
    // Members are set up in the order they are declared, so this has to stay below the folder
    // whose path it uses.
    const std::string page = folder.Path() + "/Village.place";
};

/// Those parts of a place whose name begins like this, as one surface.
Surface SurfaceOf(const Place& place, std::string_view part)
{
    Surface surface;
    for (const auto& [name, mesh] : place.Parts())
    {
        const std::vector<int>& corners = mesh->Triangles();
        // The name is tested in the loop's condition, so a part with another name adds no
        // triangles. The indices are taken in threes, one triangle at a time.
        for (std::size_t first = 0; name.starts_with(part) && first < corners.size(); first += 3)
        {
            const auto corner = [&](std::size_t index) {
                return mesh->Vertices()[static_cast<std::size_t>(corners[first + index])];
            };
            surface.Add({corner(0), corner(1), corner(2)}, Vector3::Up(), {});
        }
    }
    return surface;
}

/// What stands about in a place, all of a kind.
JsonValue::Items ThingsOf(const Place& place, std::string_view name)
{
    const JsonValue town = ParseJson(place.Template("Village"));
    JsonValue::Items things;
    for (const JsonValue& child : town.At("children").Array())
    {
        // Furniture may come without children when nothing stands about, and then the list stays
        // empty.
        if (child.At("name").Text() == "Furniture" && child.Find("children") != nullptr)
        {
            things = child.At("children").Array();
        }
    }
    std::erase_if(things, [&](const JsonValue& thing) { return thing.At("name").Text() != name; });
    return things;
}

// Reads one number of a list such as "position", where 0 is east, 1 the height and 2 north.
float Part(const JsonValue& thing, std::string_view member, std::size_t index)
{
    return static_cast<float>(thing.At(member).Array()[index].Number());
}

/// The lane objects of a place, by their lasting name.
std::map<std::string, JsonValue> LanesOf(const JsonValue& object)
{
    std::map<std::string, JsonValue> lanes;
    if (const JsonValue* components = object.Find("components"))
    {
        for (const JsonValue& component : components->Array())
        {
            if (const JsonValue* name = component.Find("GUID"))
            {
                lanes.emplace(name->Text(), component);
            }
        }
    }
    if (const JsonValue* children = object.Find("children"))
    {
        for (const JsonValue& child : children->Array())
        {
            lanes.merge(LanesOf(child));
        }
    }
    return lanes;
}

// Puts each way on as "Left to Cross Street 2/Forwards". The group's path is cut after "Lanes/",
// which is six characters long and has to occur in it.
std::vector<std::string> TurnsOf(const JsonValue& lane)
{
    std::vector<std::string> turns;
    for (const JsonValue& way : lane.At("nextGroups").Array())
    {
        const std::string& path = way.At("group").Text();
        turns.push_back(way.At("direction").Text() + " to " + path.substr(path.find("Lanes/") + 6));
    }
    return turns;
}

} // namespace

TEST_F(PlaceTest, LanesKeepRightAndTurnIntoEveryOtherStreet)
{
    const Place place = Build(crossroads);
    const auto lanes = LanesOf(ParseJson(place.Template("Village")));

    const JsonValue& west = lanes.at("Long Street 1 Forwards");
    EXPECT_EQ(west.At("incomingSide").Text(), "Left");
    // Coming from the west, left is north, where Cross Street 2 leads away as it was drawn. Right
    // is south, where Cross Street 1 is driven against its drawing, hence "Back".
    EXPECT_THAT(TurnsOf(west), testing::UnorderedElementsAre("Straight to Long Street 2/Forwards",
                                                             "Left to Cross Street 2/Forwards",
                                                             "Right to Cross Street 1/Back"));
}

TEST_F(PlaceTest, GuidanceMayTurnBackOnLongStreetsAndAtCrossings)
{
    const Place place = Build(crossroads);
    const auto lanes = LanesOf(ParseJson(place.Template("Village")));
    // The half street of 100 m is cut into further pieces for guidance, and at the seam between
    // them one may turn back as well as go on.
    EXPECT_THAT(TurnsOf(lanes.at("Long Street 1 Forwards guidance")),
                testing::UnorderedElementsAre("Straight to Long Street 1/Forwards guidance 2",
                                              "Left to Long Street 1/Back guidance"));
    EXPECT_THAT(TurnsOf(lanes.at("Long Street 1 Forwards guidance 2")),
                testing::Contains("Left to Long Street 1/Back guidance 2"));
}

TEST_F(PlaceTest, MistakesAreNamedWithTheirLine)
{
    const std::pair<const char*, const char*> mistakes[] = {
        {"street Long Street -100,0 100,0",
         ":1:1: the traffic on Long Street can't go on at 100,-2"},
        {"# nothing\n\nriver 0,0 10,10", ":3:1: a page has no \"river\""},
        {"street Long Street 0,0 1o,5", ":1:1: \"1o,5\" is no point"},
        {"street Long Street 0,0 50,0 wide 5 quiet", ":1:1: \"street\" doesn't know \"wide\""},
        {"lights 20,20", ":1:1: no streets cross where these lights stand"},
        {"put Tree 0,0 paint", ":1:1: after \"paint\" something is missing"},
        {"ground 0,0 5,5 of plaid", ":1:1: there is no colour \"plaid\""},
        {"street A 0,0 100,0 quiet\nstreet B 50,0 50,9 quiet", ":2:1: the corners around 50,5"},
        {"street A 0,0 100,0 quiet\nstreet B 50,0 50,80 quiet\nstreet C 50,0 52,80 quiet",
         ":3:1: at 50,0 two streets leave by one side"}};
    for (const auto& [text, mistake] : mistakes)
    {
        EXPECT_THAT(MistakeIn(text), testing::StartsWith(mistake)) << text;
    }
}

TEST_F(PlaceTest, ThePartsOfATownMustBeConnected)
{
    // Each ring is closed, so traffic can go on within it, and the missing link between the two is
    // the one thing wrong.
    const std::string ring = " 0,0 0,60 60,60 60,0 0,0\n";
    const std::string otherRing = " 200,0 200,60 260,60 260,0 200,0\n";
    EXPECT_THAT(MistakeIn("streets corners 2\nstreet Here" + ring + "street There" + otherRing),
                testing::StartsWith(":3:1: no traffic gets from Here to There"));
}

TEST_F(PlaceTest, StreetsAreWhereThePageSaysAndFollowTheLand)
{
    const Place place = Build("land -200,-200 200,200 cells 10\n"
                              "hill 0,0 radius 150 height 20\n"
                              "street Hill Road -150,0 0,0 150,0 quiet width 8\n");
    const auto parts = place.Parts();
    // The bounds below are read from the first part, so it must be the street.
    ASSERT_EQ(parts.front().name, "GroundAsphalt");
    const Bounds bounds = parts.front().mesh->Bounds();
    EXPECT_NEAR(bounds.Max().y, 20.0f, 0.3f);
    // Half the width of 8 is 4, and a pavement of 2.6 is added although the page names none.
    EXPECT_NEAR(bounds.Max().z, 4.0f + 2.6f, 0.1f);
    EXPECT_NEAR(bounds.size.x, 300.0f, 8.0f);
}

TEST_F(PlaceTest, LandToDriveOnIsNoDitchBesideARoad)
{
    const Place place = Build("land -60,-60 60,60 cells 5 solid\n"
                              "street Road -60,0 0,0 60,0 quiet width 9 pavement 0 edge sand\n");
    // Starting from 0 means that only land below the road's level can change the result.
    float lowest = 0.0f;
    for (const auto& [name, mesh] : place.Parts())
    {
        for (const Vector3& corner : mesh->Vertices())
        {
            lowest = name.starts_with("Land") ? std::min(lowest, corner.y) : lowest;
        }
    }
    EXPECT_GT(lowest, -0.1f);
}

TEST_F(PlaceTest, NoGrassShowsThroughAStreetThatRunsOverHills)
{
    const Place place = Build("land -60,-60 60,60 cells 5 solid\n"
                              "hill -20,0 radius 25 height 8\n"
                              "hill 20,4 radius 20 height -5\n"
                              "street Track -60,2 60,2 quiet width 4.5 pavement 0 edge moss\n");
    const Surface land = SurfaceOf(place, "Land");
    const Surface street = SurfaceOf(place, "GroundAsphalt"); // its verges are of moss
    for (float east = -58.0f; east < 58.0f; east += 0.5f)
    {
        // The street is 4.5 wide around north 2 and so reaches from -0.25 to 4.25. The samples lie
        // in its middle and close to both edges.
        for (const float north : {0.1f, 2.0f, 3.9f})
        {
            const Vector2 at{east, north};
            // Where there is no land, -100 counts as well below the street. The street itself must
            // be there, as value() throws otherwise.
            EXPECT_LT(land.HeightAt(at).value_or(-100.0f), street.HeightAt(at).value())
                << "at " << east << "," << north;
        }
    }
}

TEST_F(PlaceTest, LandLiesUnderEverySlitBetweenPavementAndLawn)
{
    // The pavement ends at 6.6, the lawn begins at 6.8.
    const Place place = Build("land -60,-60 60,60 cells 7 solid\n"
                              "border -50,-50 50,50\n"
                              "street Road -60,0 60,0 quiet width 8 pavement 2.6\n"
                              "ground -60,6.8 60,60\n");
    const Surface land = SurfaceOf(place, "Land");
    for (float east = -50.0f; east < 50.0f; east += 0.5f)
    {
        // Halfway between 6.6 and 6.8, neither pavement nor lawn covers the ground, so only land
        // can fill the view.
        EXPECT_TRUE(land.HeightAt({east, 6.7f})) << "at " << east;
    }
}

TEST_F(PlaceTest, NoPlaceHasHolesWithinItsBorder)
{
    const std::string field = "ground -50,-50 50,20\n";
    // The field ends at north 20 but the border at 21, which leaves a strip of 1 m bare. Drawing
    // the border in to 19, or laying water from 20 onwards, closes it.
    EXPECT_EQ(MistakeIn(field + "border -40,-40 40,21\n"),
              ":2:1: there is a hole in the ground at -40,20");
    EXPECT_EQ(MistakeIn(field + "border -40,-40 40,19\n"), "none");
    EXPECT_EQ(MistakeIn(field + "border -40,-40 40,21\nwater -50,20 50,40 deep 5\n"), "none");
}

TEST_F(PlaceTest, FieldsRiseAndFallWithTheLand)
{
    const Place place = Build("land -60,-60 60,60 cells 5 solid\n"
                              "hill 0,0 radius 40 height 6\n"
                              "ground -50,-50 50,50 of earth height 0.05\n");
    const Surface field = SurfaceOf(place, "GroundGravel");
    // The field lies 0.05 above the land, so it is at 6.05 on the hilltop. The corner at -45,-45
    // is some 64 m away, beyond the radius of 40, and stays at 0.05.
    EXPECT_NEAR(field.HeightAt({0, 0}).value(), 6.05f, 0.2f);
    EXPECT_NEAR(field.HeightAt({-45, -45}).value(), 0.05f, 0.01f);
}

TEST_F(PlaceTest, TracksEndAtTheRoadThatTheyCross)
{
    const Place place = Build("street Track 0,-60 0,60 quiet width 5 of earth\n"
                              "street Road -60,0 60,0 quiet width 8\n");
    const Surface earth = SurfaceOf(place, "GroundGravel");
    // The road takes the crossing for itself, so no earth may lie beneath it, while 20 m further
    // on the track is whole.
    EXPECT_FALSE(earth.HeightAt({0, 0}));
    EXPECT_TRUE(earth.HeightAt({0, 20}));
}

TEST_F(PlaceTest, StreamsRunDownhillInABedOfTheirOwn)
{
    const std::string slope = "land -60,-60 60,60 cells 3\n"
                              "hill 0,60 radius 120 height 20\n";
    const std::string stream = "stream 0,40 0,-40 width 8 deep 2\n";
    // Finds the lowest corner of a part within 6 m of a point, measured on the map. If there is
    // none, the result is 1000.
    const auto heightBelow = [](const Place& place, std::string_view part, const Vector2& at) {
        float height = 1000.0f;
        for (const auto& [name, mesh] : place.Parts())
        {
            for (const Vector3& corner : mesh->Vertices())
            {
                if (name == part && Distance({corner.x, corner.z}, at) < 6.0f)
                {
                    height = std::min(height, corner.y);
                }
            }
        }
        return height;
    };
    const Place dry = Build(slope);
    // The stream stands before the land and hill it runs through, so the order of lines on the
    // page must not matter here.
    const Place wet = Build(stream + slope);
    for (const float north : {-30.0f, 0.0f, 30.0f})
    {
        const Vector2 at{0, north};
        EXPECT_LT(heightBelow(wet, "Land", at), heightBelow(dry, "Land", at) - 1.0f);
        EXPECT_GT(heightBelow(wet, "Water", at), heightBelow(wet, "Land", at));
        // This also catches missing water, whose height of 1000 would have passed the check
        // before.
        EXPECT_LT(heightBelow(wet, "Water", at), heightBelow(dry, "Land", at) + 0.5f);
    }
    // The hill slopes down from north to south, so 60 m upstream the water must be clearly higher.
    // A level pool would fail.
    EXPECT_GT(heightBelow(wet, "Water", {0, 30}), heightBelow(wet, "Water", {0, -30}) + 5.0f);
}

TEST_F(PlaceTest, PavementsLeadRoundABend)
{
    // Along the outer side of a right angle.
    const Place place = Build("street Ring 0,0 100,0 quiet width 8 pavement 2 corners 5\n"
                              "street Hill 100,0 100,100 quiet width 8 pavement 2 corners 5\n");
    // The way turns left from east to north at 100,0, so the right pavement is the one on the
    // outer side.
    const auto lanes = LanesOf(ParseJson(place.Template("Village")));
    const JsonValue::Items& points = lanes.at("Ring 1 Right pavement").At("points").Array();
    const JsonValue::Items& way = points.back().At("position").Array(); // from the lane's start
    EXPECT_GT(way[0].Number(), 97.0f) << "the outer corner, not the roadway";
    // The bend is to be drawn with few points.
    EXPECT_LT(points.size(), 20u);
}

TEST_F(PlaceTest, ARowMayFollowAStreet)
{
    const std::string road = "street Pass -100,0 -40,50 0,0 60,-60 100,0 quiet width 8\n";
    const JsonValue::Items rails =
        ThingsOf(Build(road + "row GuardRail -40,50 60,-60 along every 8 beside 5\n"), "GuardRail");
    // The same middle line as in the page, laid out by hand for measuring distances on the map.
    const Line middle =
        Line::Through({{-100, 0, 0}, {-40, 0, 50}, {0, 0, 0}, {60, 0, -60}, {100, 0, 0}});
    for (const JsonValue& rail : rails)
    {
        const Vector2 foot{Part(rail, "position", 0), Part(rail, "position", 2)};
        EXPECT_NEAR(middle.NearestTo(foot).distance, 5.0f, 0.3f);
    }
    // Between the two points the street is about 149 m long, so a rail every 8 m makes about 18.
    // The count also keeps the loop above from passing with no rails at all.
    EXPECT_GT(rails.size(), 15u);
    EXPECT_EQ(MistakeIn(road + "row GuardRail -40,50 60,60 along"),
              ":2:1: no street leads along there");
}

TEST_F(PlaceTest, ThingsMayStandBesideALineAndLeanWithTheLand)
{
    // The hill's top lies at north 60, so around the origin uphill means north. The row is 40 m
    // long and asks for a rail every 100 m, which gives a single one, standing 5 m to the right.
    const Place place = Build("land -60,-60 60,60 cells 4\n"
                              "hill 0,60 radius 200 height 60\n"
                              "row GuardRail 0,-20 0,20 every 100 beside 5 sloped\n"
                              "put Tent 0,0 turn 90 sloped\n"
                              "put Tent -20,0 sloped\n"
                              "ground 20,-10 40,10 level 90\n");
    const JsonValue rail = ThingsOf(place, "GuardRail").front();
    EXPECT_NEAR(Part(rail, "position", 0), 5.0f, 0.01f);
    EXPECT_GT(Part(rail, "rotation", 2), 5.0f) << "uphill";
    // The tents come in the page's order: the first is turned to face east and leans sideways, the
    // second faces north and tips backwards.
    const JsonValue::Items tents = ThingsOf(place, "Tent");
    EXPECT_LT(Part(tents[0], "rotation", 2), -5.0f) << "uphill is on its left";
    EXPECT_NEAR(Part(tents[0], "rotation", 0), 0.0f, 1.0f);
    EXPECT_LT(Part(tents[1], "rotation", 0), -5.0f) << "it looks uphill";
    // The terrace keeps to its level of 90 although the hill rises only to 60.
    EXPECT_NEAR(place.Parts().front().mesh->Bounds().Max().y, 90.1f, 0.2f) << "a terrace";
}

TEST_F(PlaceTest, WoodsKeepOutOfHousesAndWater)
{
    const std::string lake = "land -50,-50 50,50 cells 5 solid\n"
                             "hill 0,0 radius 40 height -6\n"
                             "water -50,-50 50,50 height -1 cells 10\n"
                             "put Warehouse -35,-35 turn 45\n";
    const Place place = Build(lake + "woods Fir -50,-50 50,50 count 300\n"
                                     "woods Reeds -50,-50 50,50 count 300 shallow 0.5\n");
    const Surface land = SurfaceOf(place, "Land");
    std::size_t wet = 0;
    // Firs must stay above the water's level of -1, while reeds may stand in up to 0.5 of water
    // and so go down to -1.5.
    for (const char* kind : {"Fir", "Reeds"})
    {
        const JsonValue::Items plants = ThingsOf(place, kind);
        // Fewer than the 300 asked for may grow, as unfit spots are left out, but enough must
        // remain for the checks to mean something.
        EXPECT_GT(plants.size(), 100u);
        for (const JsonValue& plant : plants)
        {
            const Vector2 foot{Part(plant, "position", 0), Part(plant, "position", 2)};
            const float height = Part(plant, "position", 1);
            EXPECT_GT(Distance(foot, {-35.0f, -35.0f}), 8.0f) << "half the depth of the house";
            EXPECT_GT(height, kind == std::string("Fir") ? -1.0f : -1.5f);
            EXPECT_NEAR(height, land.HeightAt(foot).value(), 0.01f);
            wet += height < -1.0f ? 1 : 0;
        }
    }
    // Firs below -1 fail above, so these are reeds, and they must really use the shallows.
    EXPECT_GT(wet, 10u);
}

TEST_F(PlaceTest, QuaysAreLevelWhateverTheSeaBedDoes)
{
    const Place place = Build("land -60,-60 60,60 cells 10 height 2\n"
                              "hill 0,-60 radius 70 height -9\n"
                              "ground -20,-40 20,40 level 1.5 height 0 deep 8\n");
    EXPECT_FLOAT_EQ(place.Parts().front().mesh->Bounds().Max().y, 1.5f);
    // The sea bed falls to 2 - 9 = -7 at the hollow's middle, yet the quay's top is level at 1.5
    // and its walls reach 8 m down to -6.5.
    EXPECT_FLOAT_EQ(place.Parts().front().mesh->Bounds().size.y, 8.0f);
}
