/*
 * Turns the statements of a place's description into scene objects: single things, rows, woods,
 * parking bays and street lamps. Each method works out places and angles, and all but the woods
 * hand them to Add, which makes the object and notes the room it takes. Woods keeps its trees out
 * of these rooms, so whatever trees should avoid has to be added first. The random numbers come
 * from one shared sequence, so a change in how many are drawn moves what is placed later.
 */
#include "tools/build_places/Furniture.h"

#include "engine/core/Maths.h"
#include "engine/files/Json.h"
#include "engine/files/Palette.h"
#include "engine/files/Resources.h"
#include "engine/render/MeshReader.h"
#include "tools/build_places/Outline.h"
#include "tools/build_places/Paving.h"

#include <algorithm>
#include <cmath>

using namespace engine;

namespace
{

// Headings run clockwise from the map's y, which is the world's z: 0 gives {0, 1} and 90 gives {1,
// 0}.
Vector2 DirectionOf(float heading)
{
    return {std::sin(heading * pi / 180.0f), std::cos(heading * pi / 180.0f)};
}

/// A thing's extent, as its mesh says; nothing where it is put together of several.
Bounds BoundsOf(const std::string& name)
{
    const std::optional<std::string> file =
        Resources::FindFile("Props/" + name, {".template.json"});
    // A prop without a file reads as an empty object, so it ends with empty bounds and raises no
    // error.
    const JsonValue prop = file ? ReadJsonFile(*file) : JsonValue(JsonValue::Members());
    if (const JsonValue* components = prop.Find("components"))
    {
        for (const JsonValue& component : components->Array())
        {
            if (component.At("type").Text() == "MeshFilter")
            {
                const JsonValue& path = component.At("mesh");
                const Ref<Mesh> mesh = Resources::Load<Mesh>(path.Text());
                if (mesh == nullptr)
                {
                    throw path.Error("there is no mesh \"" + path.Text() + "\"");
                }
                // The first MeshFilter settles it; meshes of child objects are not looked at.
                return mesh->Bounds();
            }
        }
    }
    return {};
}

// The map's y becomes the world's z, and the height goes between the two.
SceneText ObjectOf(const std::string& name, const Vector2& place, float height,
                   const Vector3& angles, float size)
{
    return SceneText(name, "Props/" + name).At({place.x, height, place.y}, angles, size);
}

} // namespace

Furniture::Furniture(const Surface& newGround, std::function<Floor(const Vector2&)> newFloorAt)
    : ground(newGround),
      floorAt(std::move(newFloorAt))
{
    // Needed before the first Add, as BoundsOf loads meshes of this kind.
    Resources::AddReader<Mesh>({".mesh.json"}, &ReadMesh);
}

void Furniture::Add(const std::string& name, const Point& point, const Vector3& angles, float size,
                    const std::string& paint)
{
    // A height given with the point wins; otherwise the thing stands on what HeightAt finds there.
    const float height = point.height ? *point.height : HeightAt(point.place);
    SceneText object = ObjectOf(name, point.place, height, angles, size);
    if (!paint.empty())
    {
        // The first part of such a mesh takes the paint.
        const std::vector<std::string> materials = {"Materials/Paint" + paint, "Materials/Solid"};
        object.AddComponent("MeshRenderer", JsonObject().Set("materials", materials));
    }
    objects.AddChild(object);
    // Each name's bounds are read once and kept, even when they are empty, so a long row does not
    // read its file again and again.
    const auto [entry, isNew] = extents.try_emplace(name);
    if (isNew)
    {
        entry->second = BoundsOf(name);
    }
    const Bounds& bounds = entry->second;
    const Vector2 ahead = DirectionOf(angles.y);
    const Vector2 middle = OnMap(bounds.centre) * size;
    // The mesh's centre need not be its origin, so the offset is scaled and turned with the thing.
    // A centre 1 m ahead at size 2 and heading 90 moves the room 2 m along x. Tilt is left out, as
    // rooms are flat.
    rooms.push_back({point.place + RightOf(ahead) * middle.x + ahead * middle.y,
                     OnMap(bounds.size) * size, ahead});
}

// Measures along the room's own axes, so turned things are covered exactly. A room 2 m wide and 4
// m long is taken up to 2 m to the side and 3 m ahead of its middle.
bool Furniture::IsTaken(const Vector2& place) const
{
    constexpr float distance = 1.0f; // that trees keep, m
    return std::ranges::any_of(rooms, [&](const Room& room) {
        const Vector2 way = place - room.middle;
        return std::abs(Dot(way, RightOf(room.ahead))) < room.size.x * 0.5f + distance &&
               std::abs(Dot(way, room.ahead)) < room.size.y * 0.5f + distance;
    });
}

// Compares the heights one way ahead and one way behind, so the run is twice its length. With a
// way of 1.5 m and 0.3 m of rise the slope is atan(0.3 / 3) = 5.7 degrees; it is positive where
// the ground climbs along the way.
float Furniture::SlopeAt(const Vector2& place, const Vector2& way) const
{
    return std::atan2(HeightAt(place + way) - HeightAt(place - way), way.Length() * 2.0f) * 180.0f /
           pi;
}

void Furniture::Put(Statement& statement)
{
    const float turn = statement.Number("turn", 0.0f);
    const float size = statement.Number("size", 1.0f);
    const bool isSloped = statement.Has("sloped");
    std::string paint = statement.Word("paint", "");
    const std::vector<std::string> names = statement.Names();
    std::size_t next = 0;
    for (const Point& point : statement.Points(1))
    {
        Vector3 angles{0.0f, turn, 0.0f};
        if (isSloped)
        {
            constexpr float reach = 1.5f; // m
            const Vector2 ahead = DirectionOf(turn) * reach;
            // A positive x angle turns the nose down, so rising ground needs a negative one; a
            // positive z angle lifts the right side and keeps its sign.
            angles.x = -SlopeAt(point.place, ahead);
            angles.z = SlopeAt(point.place, RightOf(ahead));
        }
        // Names are dealt out in turn and start over: two names on three points give the first,
        // the second and the first again.
        Add(names[next++ % names.size()], point, angles, size, paint);
    }
}

void Furniture::Row(Statement& statement, const StreetNetwork& network)
{
    // The lower limit keeps the division below from meeting zero or a negative distance.
    const float distance = std::max(statement.Number("every", 10.0f), 0.5f);
    const float turn = statement.Number("turn", 0.0f);
    const float size = statement.Number("size", 1.0f);
    const float beside = statement.Number("beside", 0.0f);
    const bool isSloped = statement.Has("sloped");
    const std::vector<std::string> names = statement.Names();
    std::vector<Vector3> points;
    for (const Point& point : statement.Points(2))
    {
        points.push_back({point.place.x, point.height.value_or(0.0f), point.place.y});
    }
    Line line = Line::Through(points);
    if (statement.Has("along"))
    {
        // With "along" the points only choose the stretch of street: the first and last mark its
        // ends, and those between them have no say.
        const std::optional<Line> street =
            network.Along(OnMap(points.front()), OnMap(points.back()));
        if (!street)
        {
            throw statement.Error("no street leads along there");
        }
        line = *street;
    }
    line = line.Beside(beside);
    // The small addition makes up for rounding: 30 m at every 10 may come out as 2.9999 and would
    // lose its last thing. The count is of gaps, so the loop places one more, four in this case.
    const int count = static_cast<int>(line.Length() / distance + 0.01f);
    for (int index = 0; index <= count; ++index)
    {
        const float way = static_cast<float>(index) * distance;
        const std::string& name = names[static_cast<std::size_t>(index) % names.size()];
        const Vector2 place = OnMap(line.At(way));
        // Adding 270 is a turn of 90 to the left, so a thing's right side points along the line;
        // fences and walls whose length lies in x join up that way.
        const float heading = std::fmod(Heading(line.DirectionAt(way)) + 270.0f + turn, 360.0f);
        if (!isSloped)
        {
            Add(name, {place, {}}, {0.0f, heading, 0.0f}, size);
            continue;
        }
        const Vector2 half = line.DirectionAt(way) * (distance * 0.5f);
        // A sloped piece takes the mean height of its two ends, so it bridges a dip or hump
        // between them and meets its neighbours.
        const float height = (HeightAt(place - half) + HeightAt(place + half)) * 0.5f;
        const float slope = SlopeAt(place, half);
        const float aside = turn * pi / 180.0f;
        // Splits the line's slope between the thing's axes. With no turn its right side lies along
        // the line and all of it is roll; with a turn of 90 it looks along the line and all of it
        // is pitch, negative to lift the nose.
        Add(name, {place, height}, {-slope * std::sin(aside), heading, slope * std::cos(aside)},
            size);
    }
}

void Furniture::Woods(Statement& statement)
{
    const int count = static_cast<int>(statement.Number("count", 20.0f));
    const float least = statement.Number("size", 0.9f);
    const float most = statement.Number("to", least * 1.4f);
    const float clearance = statement.Number("clear", 5.0f);
    const float height = statement.Number("height", 0.0f);
    const float spread = statement.Number("spread", 0.0f);
    const float shallow = statement.Number("shallow", 0.0f);
    const bool isAnywhere = statement.Has("anywhere");
    const std::vector<std::string> names = statement.Names();
    const Outline outline = OutlineOf(statement.Points(2));
    const auto [from, to] = ExtentOf(outline);

    // A place is free where the ground surface has no height, neither at the place itself nor at
    // four points the clearance away. "anywhere" skips this test, though not the later one for
    // rooms.
    const auto isFree = [&](const Vector2& place) {
        const Vector2 around[] = {
            {}, {clearance, 0}, {-clearance, 0}, {0, clearance}, {0, -clearance}};
        return isAnywhere ||
               std::none_of(std::begin(around), std::end(around), [&](const Vector2& offset) {
                   return ground.HeightAt(place + offset).has_value();
               });
    };
    constexpr int triesForEach = 20;
    int planted = 0;
    // The tries are limited, 400 for 20 trees, so an outline with no free place ends in the error
    // below and not in an endless loop.
    for (int tries = count * triesForEach; planted < count && tries > 0; --tries)
    {
        const Vector2 place{random.Float(from.x, to.x), random.Float(from.y, to.y)};
        if (IsWithin(place, outline) && isFree(place))
        {
            const bool flies = height > 0.0f;
            const float above = flies ? height + random.Float(0.0f, spread) : 0.0f;
            // The upper end is not drawn, so the number always fits as an index.
            const int kind = random.Int(0, static_cast<int>(names.size()));
            const float heading = std::floor(random.Float(0.0f, 359.0f));
            const float size = random.Float(least, most);
            const Floor floor = floorAt(place);
            // Counted before the checks for water and rooms, and after all the random draws. A
            // tree that is dropped there leaves the others where they were, but the wood then has
            // fewer trees than asked for, without an error.
            ++planted;
            if (!flies && (floor.depth > shallow || IsTaken(place)))
            {
                continue;
            }
            objects.AddChild(ObjectOf(names[static_cast<std::size_t>(kind)], place,
                                      flies ? above : floor.height - floor.depth,
                                      {0.0f, heading, 0.0f}, size));
            if (!flies)
            {
                // Trees keep apart from each other too: with size 1 the square reaches 0.5 m, and
                // IsTaken adds 1 m to that.
                rooms.push_back({place, Vector2{1.0f, 1.0f} * size, {0.0f, 1.0f}});
            }
        }
    }
    if (planted < count)
    {
        throw statement.Error("there is room for " + std::to_string(planted) + " only");
    }
}

void Furniture::Bays(Statement& statement, Surface& markings)
{
    const float heading = statement.Number("heading", 0.0f);
    const float width = statement.Number("width", 3.2f);
    const float length = statement.Number("length", 5.8f);
    const std::string cars = statement.Word("cars", "");
    const std::vector<Point> points = statement.Points(1);
    if (cars.empty())
    {
        throw statement.Error("\"bays\" needs its \"cars\", such as c-cv-");
    }
    const Colour paint = Palette::Read(ParseJson("\"paint\""));
    const Vector2 in = DirectionOf(heading);
    const Vector2 right = RightOf(in);
    constexpr float halfLine = 0.06f;
    const auto paintLine = [&](const Vector2& from, const Vector2& to) {
        // The height at the start serves both ends, so each line is painted level.
        const float height = HeightAt(from);
        Paving::Paint(markings, Line({{from.x, height, from.y}, {to.x, height, to.y}}), -halfLine,
                      halfLine, paint);
    };

    // The first point is the middle of the first bay, so half a width to the left is its edge;
    // further points are not used.
    const Vector2 first = points.front().place - right * (width * 0.5f);
    // One line more than there are bays: "c-cv-" has five bays and six lines. The last round only
    // paints, and the size is tested first so that no letter past the end is read.
    for (std::size_t index = 0; index <= cars.size(); ++index)
    {
        const Vector2 edge = first + right * (width * static_cast<float>(index));
        paintLine(edge - in * (length * 0.5f), edge + in * (length * 0.5f));
        if (index == cars.size() || cars[index] == '-')
        {
            continue;
        }
        if (cars[index] != 'c' && cars[index] != 'v')
        {
            throw statement.Error("in \"cars\" stand c, v and - only");
        }
        // People park a little askew, and some backwards.
        const Vector2 middle = edge + right * (width * 0.5f) + in * random.Float(-0.2f, 0.2f);
        constexpr const char* paints[] = {"Blue", "Cream", "Green", "Orange",
                                          "Red",  "Teal",  "White", "Yellow"};
        // One car in three stands backwards, as the draw gives 0, 1 or 2.
        Add(cars[index] == 'v' ? "ParkedVan" : "ParkedHatchback", {middle, {}},
            {0.0f, std::fmod(heading + (random.Int(0, 3) == 0 ? 180.0f : 0.0f), 360.0f), 0.0f},
            1.0f, paints[random.Int(0, static_cast<int>(std::size(paints)))]);
    }
    const Vector2 head = first + in * (length * 0.5f);
    // Half a line's width is added at both ends to close the corners, so five bays of 3.2 m get a
    // line of 16.12 m.
    paintLine(head - right * halfLine,
              head + right * (width * static_cast<float>(cars.size()) + halfLine));
}

void Furniture::AddLamps(const StreetNetwork& network, const std::vector<Entrance>& entrances)
{
    constexpr float fromKerb = 0.9f; // m
    for (const Section& section : network.Sections())
    {
        const StreetKind& kind = network.StreetOf(section).kind;
        // Streets without lamps or pavement get none, which also keeps the spacing from being a
        // zero divisor.
        if (kind.lamps <= 0.0f || kind.pavement <= 0.0f)
        {
            continue;
        }
        const float length = section.line.Length();
        // The wished spacing is rounded to fit the section, with one lamp at least. 70 m at 30
        // give two lamps, at 17.5 and 52.5 m, each in the middle of its share.
        const int count = std::max(1, static_cast<int>(std::lround(length / kind.lamps)));
        for (int index = 0; index < count; ++index)
        {
            const float way =
                length * (static_cast<float>(index) + 0.5f) / static_cast<float>(count);
            // Lamps change sides from one to the next, and sections with odd numbers begin on the
            // other side from even ones.
            const float side = (index + section.number) % 2 == 0 ? 1.0f : -1.0f;
            const Vector2 sideways = RightOf(section.line.DirectionAt(way)) * side;
            const Vector2 place =
                OnMap(section.line.At(way)) +
                sideways * (kind.width * 0.5f + std::min(fromKerb, kind.pavement));
            const bool isInTheWay =
                std::any_of(entrances.begin(), entrances.end(), [&place](const Entrance& entrance) {
                    // A lamp too near an entrance is left out, not moved: at one 4 m wide that
                    // means within 3.5 m of its middle.
                    return Distance(entrance.place, place) < entrance.width * 0.5f + 1.5f;
                });
            if (!isInTheWay)
            {
                // A lamp's arm reaches to its right.
                Add("StreetLamp", {place, {}},
                    {0.0f, std::fmod(Heading(-sideways) + 270.0f, 360.0f), 0.0f});
            }
        }
    }
}
