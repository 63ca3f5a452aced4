#include "tools/build_places/Place.h"

#include "engine/core/Maths.h"
#include "engine/files/Palette.h"
#include "engine/render/Triangulation.h"
#include "tools/build_places/Furniture.h"

#include <algorithm>
#include <limits>

using namespace engine;

namespace
{

StreetKind ReadKind(Statement& statement, const StreetKind& usual)
{
    StreetKind kind = usual;
    kind.width = statement.Number("width", usual.width);
    kind.pavement = statement.Number("pavement", usual.pavement);
    kind.corners = statement.Number("corners", usual.corners);
    kind.speed = statement.Number("speed", usual.speed);
    kind.lamps = statement.Number("lamps", usual.lamps);
    kind.lines = statement.Number("lines", usual.lines);
    if (const std::string surface = statement.Word("of", ""); !surface.empty())
    {
        kind.surface = statement.ToColour(surface);
    }
    if (const std::string verge = statement.Word("edge", ""); !verge.empty())
    {
        kind.verge = statement.ToColour(verge);
    }
    if (kind.width < 2.0f || kind.pavement < 0.0f || kind.corners < 0.0f)
    {
        throw statement.Error("such a street can't be built");
    }
    return kind;
}

/// Cuts an outline's corners.
Outline Rounded(const Outline& outline, float radius)
{
    Outline rounded;
    const std::size_t count = outline.size();
    for (std::size_t index = 0; index < count && radius > 0.0f; ++index)
    {
        const Vector2& corner = outline[index];
        const Vector2 before = outline[(index + count - 1) % count] - corner;
        const Vector2 after = outline[(index + 1) % count] - corner;
        const float reach = std::min({radius, before.Length() * 0.5f, after.Length() * 0.5f});
        const Vector2 from = corner + before.Normalised() * reach;
        const Vector2 to = corner + after.Normalised() * reach;
        rounded.push_back(from);
        if (radius > 1.5f)
        {
            rounded.push_back(from * 0.25f + corner * 0.5f + to * 0.25f);
        }
        rounded.push_back(to);
    }
    return radius > 0.0f ? rounded : outline;
}

/// Where streets and other things on the map do not hide each other, m.
constexpr float belowStreetsOnMap = -0.5f;

} // namespace

Place::Place(const std::string& page)
{
    kind.surface = Palette::Read(ParseJson("\"asphalt\""));
    kind.verge = Palette::Read(ParseJson("\"grass\""));
    std::vector<Statement> statements = ReadPage(page);

    // Streams dig their beds into the land, and streets follow it.
    const auto isOneOf = [](std::initializer_list<std::string_view> keywords) {
        return [keywords](const Statement& statement) {
            return std::find(keywords.begin(), keywords.end(), statement.Keyword()) !=
                   keywords.end();
        };
    };
    const auto rest =
        std::stable_partition(statements.begin(), statements.end(), isOneOf({"land", "hill"}));
    std::stable_partition(rest, statements.end(), isOneOf({"stream"}));
    for (Statement& statement : statements)
    {
        Read(std::move(statement));
    }

    network = std::make_unique<StreetNetwork>(std::move(streets));
    for (Statement& statement : lights)
    {
        for (const Point& point : statement.Points(1))
        {
            Junction* junction = network->FindJunction(point.place);
            if (junction == nullptr || !junction->IsCrossing())
            {
                throw statement.Error("no streets cross where these lights stand");
            }
            junction->hasLights = true;
        }
        statement.Finish();
    }

    const auto natural = [this](const Vector2& place) { return land.HeightAt(place); };
    Paving paving(*network, entrances, natural);
    ground = paving.ground;
    onLand = paving.ground;
    markings = std::move(paving.markings);
    doubleLines = std::move(paving.doubleLines);
    for (Patch& patch : patches)
    {
        AddPatch(patch);
        patch.statement.Finish();
    }
    for (const auto& [line, width] : streetsOnMap) // over water and quays
    {
        Paving::Paint(map, line, -width / 2, width / 2, Palette::Read(ParseJson("\"paint\"")));
    }
    lanes = std::make_unique<Lanes>(*network);
    country = land.Build(*network, onLand, ground);
    ground.Add(paving.verges);
    FindHoles();
    Furnish();
}

void Place::Read(Statement statement)
{
    const std::string keyword = statement.Keyword();
    if (keyword == "streets")
    {
        kind = ReadKind(statement, kind);
    }
    else if (keyword == "street")
    {
        ReadStreet(statement);
    }
    else if (keyword == "entrance")
    {
        const float width = statement.Number("width", 6.0f);
        for (const Point& point : statement.Points(1))
        {
            entrances.push_back({point.place, width});
        }
    }
    else if (keyword == "hill")
    {
        ReadHill(statement);
    }
    else if (keyword == "land")
    {
        ReadLand(statement);
    }
    else if (keyword == "water")
    {
        AddWater(statement);
    }
    else if (keyword == "stream")
    {
        AddStream(statement);
    }
    else if (keyword == "border")
    {
        borders.push_back({OutlineOf(statement.Points(2)), statement});
    }
    else if (keyword == "lights")
    {
        lights.push_back(std::move(statement));
        return;
    }
    else if (keyword == "ground" || keyword == "island")
    {
        patches.push_back({std::move(statement), keyword == "island"});
        return;
    }
    else if (keyword == "put" || keyword == "row" || keyword == "woods" || keyword == "bays")
    {
        furniture.push_back(std::move(statement));
        return;
    }
    else
    {
        throw statement.Error("a page has no \"" + keyword + "\"");
    }
    statement.Finish();
}

void Place::ReadHill(Statement& statement)
{
    std::vector<Vector3> ridge;
    for (const Point& point : statement.Points(1))
    {
        ridge.push_back({point.place.x, 0.0f, point.place.y});
    }
    if (ridge.size() == 1)
    {
        ridge.push_back(ridge.front());
    }
    land.Add(Land::Hill{Line(ridge), std::max(statement.Number("radius", 50.0f), 1.0f),
                        statement.Number("height", 10.0f),
                        std::clamp(statement.Number("steep", 0.0f), 0.0f, 0.95f),
                        statement.Number("rugged", 0.0f)});
}

void Place::ReadLand(Statement& statement)
{
    const auto [from, to] = ExtentOf(OutlineOf(statement.Points(2)));
    Land::Field field;
    field.from = from;
    field.to = to;
    field.cell = std::max(statement.Number("cells", 12.0f), 1.0f);
    field.height = statement.Number("height", 0.0f);
    field.colours = statement.Bands("colours", "grass");
    field.cliffs = statement.Bands("cliffs", "");
    field.isSolid = statement.Has("solid");
    isLandSolid = field.isSolid || isLandSolid;
    land.Add(std::move(field));
}

void Place::ReadStreet(Statement& statement)
{
    const StreetKind streetKind = ReadKind(statement, kind);
    const bool isQuiet = statement.Has("quiet");
    const bool hasStops = statement.Has("stops");
    const bool isBridge = statement.Has("bridge");
    const std::string name = statement.Name();
    const std::vector<Point> points = statement.Points(2);

    // Without heights of its own a street follows the land.
    const bool isLevelled = std::any_of(
        points.begin(), points.end(), [](const Point& point) { return point.height.has_value(); });
    std::vector<Vector3> corners;
    for (const Point& point : points)
    {
        corners.push_back(
            {point.place.x, point.height.value_or(land.HeightAt(point.place)), point.place.y});
    }
    Line line = Line::Through(corners);
    if (!isLevelled)
    {
        for (Vector3& corner : line.Points())
        {
            corner.y = land.HeightAt(OnMap(corner));
        }
    }
    Line flat = line;
    for (Vector3& corner : flat.Points())
    {
        corner.y = 0.0f;
    }
    streetsOnMap.push_back({flat, streetKind.width});
    streets.push_back(
        {name, streetKind, isQuiet, hasStops, isBridge, line.Simplified(), statement});
}

void Place::AddPatch(Patch& patch)
{
    Statement& statement = patch.statement;
    const Colour colour = statement.Colour("of", "grass");
    const Colour rimColour = statement.Colour("edge", "kerb");
    const float height =
        statement.Number("height", patch.isIsland ? kerbHeight : kerbHeight - 0.005f);
    const float rim = statement.Number("rim", patch.isIsland ? 0.5f : 0.0f);
    const float depth = statement.Number("deep", 0.6f);
    const float radius = statement.Number("round", patch.isIsland ? 0.8f : 0.0f);
    const std::optional<float> level = statement.Number("level"); // whatever the land does below
    const Outline outline = Rounded(OutlineOf(statement.Points(2)), radius);

    std::vector<Vector3> edge;
    for (const Vector2& corner : outline)
    {
        edge.push_back({corner.x, height, corner.y});
    }
    edge.push_back(edge.front());
    Surface flat;
    Line inner(edge);
    if (rim > 0.0f)
    {
        // The outline closes: its last corner takes part in the bend at the first one.
        std::vector<Vector3> closed = {edge[edge.size() - 2]};
        closed.insert(closed.end(), edge.begin(), edge.end());
        closed.push_back(edge[1]);
        inner = Line(closed).Beside(rim);
        inner.Points() = {inner.Points().begin() + 1, inner.Points().end() - 1};
    }
    for (std::size_t index = 1; index < edge.size(); ++index)
    {
        const Vector3& from = edge[index - 1];
        const Vector3& to = edge[index];
        const Vector3 down{0.0f, -depth, 0.0f};
        const Vector3 outward = Level(RightOf(OnMap(to - from))) * -1.0f;
        flat.Add({from, to, to + down, from + down}, outward, rimColour);
        if (rim > 0.0f)
        {
            flat.Add({from, to, inner.Points()[index], inner.Points()[index - 1]}, Vector3::Up(),
                     rimColour);
        }
    }
    std::vector<Vector3> middle = inner.Points();
    middle.pop_back();
    flat.AddOutline(middle, colour);
    Surface top;
    top.Lay(flat,
            [&](const Vector2& place) { return level ? *level : land.HeightAt(place, *network); });
    ground.Add(top);
    if (!level)
    {
        onLand.Add(top);
    }
    if (depth > 1.0f) // a quay, which may reach over the water
    {
        PaintOnMap(middle, Palette::Read(ParseJson("\"moss\""))); // the maps' background
    }
}

void Place::PaintOnMap(std::vector<Vector3> outline, const Colour& colour)
{
    for (Vector3& corner : outline)
    {
        corner.y = belowStreetsOnMap;
    }
    map.AddOutline(outline, colour);
}

void Place::PaintWaterOnMap(const std::vector<Vector3>& cell)
{
    // Along each side of the cell the coast is where the depth is 0.
    std::vector<Vector3> wet = PartAbove(cell, [this](const Vector3& corner) {
        constexpr float openSea = 5.0f;
        const Vector2 place = OnMap(corner);
        return land.Covers(place) ? corner.y - land.HeightAt(place) : openSea;
    });
    if (wet.size() > 2)
    {
        PaintOnMap(std::move(wet), Palette::Read(ParseJson("\"water\"")));
    }
}

void Place::AddWater(Statement& statement)
{
    const Extent extent = ExtentOf(OutlineOf(statement.Points(2)));
    const float height = statement.Number("height", -1.5f);
    const float cells = std::max(statement.Number("cells", 10.0f), 1.0f);
    const Colour colour = statement.Colour("of", "water");
    const Vector2 from = extent.from;
    const Vector2 size = extent.to - from;
    waters.push_back({{from.x + size.x * 0.5f, height, from.y + size.y * 0.5f}, size});
    if (const float depth = statement.Number("deep", 0.0f); depth > 0.0f)
    {
        pools.push_back({{from.x + size.x * 0.5f, height - depth * 0.5f, from.y + size.y * 0.5f},
                         {size.x, depth, size.y}});
    }
    const int columns = std::max(1, static_cast<int>(std::lround(size.x / cells)));
    const int rows = std::max(1, static_cast<int>(std::lround(size.y / cells)));
    const auto at = [&](int column, int row) {
        return Vector3{from.x + size.x * static_cast<float>(column) / static_cast<float>(columns),
                       height,
                       from.y + size.y * static_cast<float>(row) / static_cast<float>(rows)};
    };
    for (int row = 0; row < rows; ++row)
    {
        for (int column = 0; column < columns; ++column)
        {
            const std::vector<Vector3> cell{at(column, row), at(column, row + 1),
                                            at(column + 1, row + 1), at(column + 1, row)};
            water.Add(cell, Vector3::Up(), colour);
            PaintWaterOnMap(cell);
        }
    }
}

void Place::AddStream(Statement& statement)
{
    const float width = std::max(statement.Number("width", 6.0f), 1.0f);
    const float depth = statement.Number("deep", 1.5f);
    const Colour colour = statement.Colour("of", "water");
    std::vector<Vector3> points;
    for (const Point& point : statement.Points(2))
    {
        points.push_back(Level(point.place));
    }
    const Line middle = Line::Through(points);

    // It reaches under its banks, and never runs uphill.
    std::vector<Vector3> left;
    std::vector<Vector3> right;
    const std::vector<Vector3> sideways = middle.Sideways();
    float height = std::numeric_limits<float>::max();
    for (std::size_t index = 0; index < sideways.size(); ++index)
    {
        const Vector3& place = middle.Points()[index];
        left.push_back(place - sideways[index] * (width * 0.6f));
        right.push_back(place + sideways[index] * (width * 0.6f));
        for (const Vector3& point : {left.back(), place, right.back()})
        {
            height = std::min(height, land.HeightAt(OnMap(point)) - depth * 0.35f);
        }
        left.back().y = right.back().y = height;
        if (index > 0)
        {
            const std::vector<Vector3> reach{left[index - 1], left[index], right[index],
                                             right[index - 1]};
            water.Add(reach, Vector3::Up(), colour);
            PaintOnMap(reach, Palette::Read(ParseJson("\"water\"")));
        }
    }
    land.Add(Land::Hill{middle, width * 0.75f, -depth, 0.3f, 0.0f});
}

void Place::Furnish()
{
    const auto floorAt = [this](const Vector2& place) {
        const std::optional<float> dry = std::max(ground.HeightAt(place), country.HeightAt(place));
        const std::optional<float> wet = water.HeightAt(place);
        if (wet <= dry) // none is lowest
        {
            return Furniture::Floor{dry.value_or(0.0f), 0.0f};
        }
        constexpr float openSea = 10.0f; // m
        return Furniture::Floor{*wet, dry ? *wet - *dry : openSea};
    };
    Furniture things(ground, floorAt);
    things.AddLamps(*network, entrances);

    // What has a place of its own comes first: woods leave room for it.
    const auto hasOwnPlace = [](const Statement& statement) {
        return statement.Keyword() == "put" || statement.Keyword() == "row";
    };
    std::ranges::stable_partition(furniture, hasOwnPlace);
    for (Statement& statement : furniture)
    {
        const std::string& keyword = statement.Keyword();
        if (keyword == "put")
        {
            things.Put(statement);
        }
        else if (keyword == "row")
        {
            things.Row(statement, *network);
        }
        else if (keyword == "woods")
        {
            things.Woods(statement);
        }
        else
        {
            things.Bays(statement, markings);
        }
        statement.Finish();
    }
    objects = std::make_unique<SceneText>(things.Objects());
}

void Place::FindHoles() const
{
    constexpr float step = 0.25f; // m
    for (const Border& border : borders)
    {
        const auto [from, to] = ExtentOf(border.outline);
        for (Vector2 place = from; place.x < to.x; place.x += step)
        {
            for (place.y = from.y; place.y < to.y; place.y += step)
            {
                if (IsWithin(place, border.outline) && !CarriesAt(place))
                {
                    throw border.statement.Error("there is a hole in the ground at " +
                                                 PlaceText(place));
                }
            }
        }
    }
}

bool Place::CarriesAt(const Vector2& place) const
{
    return ground.HeightAt(place) || (isLandSolid && country.HeightAt(place)) ||
           std::ranges::any_of(pools, [&](const Pool& pool) { return pool.Covers(place); });
}

SceneText Place::BorderObject() const
{
    constexpr float height = 200.0f; ///< above and below the sea, more than any mountain, m
    SceneText object("Border");
    for (const Border& border : borders)
    {
        const Outline& outline = border.outline;
        for (std::size_t index = 0; index < outline.size(); ++index)
        {
            const Vector2& from = outline[index];
            const Vector2& to = outline[(index + 1) % outline.size()];
            const Vector2 middle = (from + to) * 0.5f;
            JsonObject box;
            box.Set("size", Vector3{1.0f, 2 * height, Distance(from, to)});
            box.Set("material", "Materials/Border"); // one slides along it, and off again
            object.AddChild(
                SceneText("Wall")
                    .OnLayer("IgnoreVehicleCollisions") // no crash, and no wall to a camera
                    .At({middle.x, 0.0f, middle.y}, Heading(to - from))
                    .AddComponent("BoxCollider", box)
                    .AddComponent("BorderWall", JsonObject()));
            AddSeaBorder(object, from, to);
        }
    }
    return object;
}

/// Out at sea buoys show where a place ends, and a current keeps boats from the wall behind them.
void Place::AddSeaBorder(SceneText& object, const Vector2& from, const Vector2& to) const
{
    constexpr float step = 5.0f;             // m
    constexpr float beyond = 10.0f;          // of the wall, m
    constexpr float shortest = 15.0f;        // m
    constexpr float betweenBuoys = 30.0f;    // m
    constexpr float buoysBeforeWall = 12.0f; // m
    constexpr float reach = 30.0f;           // of the current, m
    const Vector2 along = (to - from).Normalised();
    const Vector2 inwards{along.y, -along.x};
    const float length = Distance(from, to);
    float start = 0.0f;
    for (float way = 0.0f; way <= length; way += step)
    {
        const Vector2 place = from + along * way;
        const bool isOpenSea =
            SeaLevelAt(place + inwards * step) && SeaLevelAt(place - inwards * beyond);
        if (isOpenSea && way + step <= length)
        {
            continue;
        }
        const float run = way - start;
        const Vector2 middle = from + along * (start + run * 0.5f) + inwards * (reach * 0.5f);
        if (run >= shortest)
        {
            const float level =
                SeaLevelAt(from + along * (start + run * 0.5f) + inwards * step).value_or(0.0f);
            object.AddChild(
                SceneText("Current")
                    .At({middle.x, level, middle.y}, Heading(inwards))
                    .AddComponent(
                        "BoxCollider",
                        JsonObject().Set("size", Vector3{run, 6.0f, reach}).Set("isTrigger", true))
                    .AddComponent("HomeCurrent", JsonObject().Set("reach", reach)));
            for (float mark = start + betweenBuoys * 0.5f; mark < start + run; mark += betweenBuoys)
            {
                const Vector2 buoy = from + along * mark + inwards * buoysBeforeWall;
                object.AddChild(
                    SceneText("Buoy", "Props/BorderBuoy").At({buoy.x, level, buoy.y}, 0.0f));
            }
        }
        start = way + step;
    }
}

bool Place::Pool::Covers(const Vector2& place) const
{
    return std::abs(place.x - middle.x) <= size.x * 0.5f &&
           std::abs(place.y - middle.z) <= size.z * 0.5f;
}

std::optional<float> Place::SeaLevelAt(const Vector2& place) const
{
    constexpr float navigable = 1.0f; // m deep
    if (ground.HeightAt(place))
    {
        return {};
    }
    for (const Pool& pool : pools)
    {
        const float level = pool.middle.y + pool.size.y * 0.5f;
        if (pool.Covers(place) && (!land.Covers(place) || land.HeightAt(place) < level - navigable))
        {
            return level;
        }
    }
    return {};
}

std::vector<Place::Part> Place::Parts() const
{
    std::vector<Part> parts;
    const auto add = [&parts](const std::string& name, const Surface& surface) {
        if (!surface.IsEmpty())
        {
            parts.push_back({name, surface.Build()});
        }
    };
    const auto addGround = [&](const std::string& name, const Surface& surface) {
        for (std::size_t kind = 0; kind < GroundKinds().size(); ++kind)
        {
            add(name + GroundKinds()[kind].name, surface.Only(kind));
        }
    };
    addGround("Ground", ground);
    add("Markings", markings);
    add("DoubleLines", doubleLines);
    isLandSolid ? addGround("Land", country) : add("Land", country);
    add("Water", water);
    add("Map", map);
    return parts;
}

std::string Place::Template(const std::string& name) const
{
    SceneText root(name);
    const auto add = [&](const std::string& part, const Surface& surface, bool isSolid,
                         const JsonObject& look) {
        if (surface.IsEmpty())
        {
            return;
        }
        JsonObject mesh;
        mesh.Set("mesh", "Places/" + name + "/" + part);
        SceneText object(part);
        object.AddComponent("MeshFilter", mesh).AddComponent("MeshRenderer", look);
        if (isSolid)
        {
            object.OnLayer("Road").AddComponent("MeshCollider", mesh);
        }
        root.AddChild(object);
    };
    const JsonObject noShadow = JsonObject().Set("castsShadow", false);

    // Wheels tell by the material what they roll on.
    const auto addGround = [&](const std::string& part, const Surface& surface) {
        for (std::size_t kind = 0; kind < GroundKinds().size(); ++kind)
        {
            const std::string& kindName = GroundKinds()[kind].name;
            const std::vector<std::string> material{"Materials/Ground/" + kindName};
            add(part + kindName, surface.Only(kind), true,
                JsonObject(noShadow).Set("materials", material));
        }
    };
    addGround("Ground", ground);
    add("Markings", markings, false, noShadow);
    if (!doubleLines.IsEmpty())
    {
        root.AddChild(
            SceneText("DoubleLines")
                .OnLayer("LinesPassingNotAllowed")
                .AddComponent("MeshCollider",
                              JsonObject().Set("mesh", "Places/" + name + "/DoubleLines")));
    }
    isLandSolid ? addGround("Land", country) : add("Land", country, false, noShadow);
    add("Water", water, false,
        JsonObject(noShadow).Set("materials", std::vector<std::string>{"Materials/Water"}));
    for (const Pool& pool : pools)
    {
        root.AddChild(SceneText("Pool")
                          .At(pool.middle, 0.0f)
                          .OnLayer("WaterSurface")
                          .AddComponent("BoxCollider",
                                        JsonObject().Set("size", pool.size).Set("isTrigger", true))
                          .AddComponent("WaterSurface", {}));
    }
    for (const auto& [middle, size] : waters)
    {
        SceneText deepWater("DeepWater", "Places/DeepWater");
        for (const char* part : {"Warning", "End"})
        {
            constexpr float thickness = 20.0f; // m
            deepWater.AddChild(SceneText(part).AddComponent(
                "BoxCollider", JsonObject().Set("size", Vector3{size.x, thickness, size.y})));
        }
        root.AddChild(deepWater.At(middle));
    }
    if (!map.IsEmpty())
    {
        constexpr float mapHeight = 10000.0f; // where only the maps' cameras look, m
        root.AddChild(
            SceneText("Map")
                .At({0.0f, mapHeight, 0.0f})
                .AddComponent("MeshFilter", JsonObject().Set("mesh", "Places/" + name + "/Map"))
                .AddComponent("MeshRenderer",
                              JsonObject(noShadow).Set("materials",
                                                       std::vector<std::string>{"Materials/Map"})));
    }
    root.AddChild(*objects);
    if (!borders.empty())
    {
        root.AddChild(BorderObject());
    }
    root.AddChild(lanes->Objects(name));
    return root.ToText() + "\n";
}
