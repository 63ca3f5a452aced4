/*
 * Builds a whole place from its page, in the constructor. Statements are sorted so that the land
 * is known before anything asks for its height, and are then read one by one. Some take effect at
 * once; others wait in lists until the streets they depend on exist. After that come the network,
 * its lights, the paving, the patches, the lanes, the land around them and finally the furniture.
 * The steps share members such as ground, onLand and land, so their order matters.
 */
#include "tools/build_places/Place.h"

#include "engine/files/Palette.h"

#include <algorithm>

using namespace engine;

namespace
{

// What the statement leaves out comes from the usual kind. A "streets" statement stores its result
// as the new usual one, so several of them add up, and they count only for streets further down
// the page.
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
    // Stable, because the order on the page has meaning within a group. Street, hill, stream, land
    // becomes hill, land, stream, street.
    const auto rest =
        std::stable_partition(statements.begin(), statements.end(), isOneOf({"land", "hill"}));
    std::stable_partition(rest, statements.end(), isOneOf({"stream"}));
    for (Statement& statement : statements)
    {
        Read(std::move(statement));
    }

    network = std::make_unique<StreetNetwork>(std::move(streets));
    // Needs the finished network to find junctions, and has to come before Paving, which paints
    // stop lines only where lights are already set.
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
    // Copied rather than moved, since the same surface is needed again for onLand.
    ground = paving.ground;
    onLand = paving.ground;
    markings = std::move(paving.markings);
    doubleLines = std::move(paving.doubleLines);
    for (Patch& patch : patches)
    {
        AddPatch(patch);
        patch.statement.Finish();
    }
    PaintStreetsOnMap(); // over water and quays
    lanes = std::make_unique<Lanes>(*network);
    country = land.Build(*network, onLand, ground);
    // Added only after the land was built, so that the land isn't shaped around the verges.
    ground.Add(paving.verges);
    FindHoles();
    Furnish();
}

// Statements that wait are moved into a list and return early; they are finished later, when their
// words have been read. The others must be read completely here, or Finish throws.
void Place::Read(Statement statement)
{
    // A copy, not a reference: the island test below still needs the keyword after the statement
    // has been moved away.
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
    // A single point is doubled, so that a round hill is a ridge without length.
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
    // Only the rectangle around the points counts, also when there are more than two.
    const auto [from, to] = ExtentOf(OutlineOf(statement.Points(2)));
    Land::Field field;
    field.from = from;
    field.to = to;
    field.cell = std::max(statement.Number("cells", 12.0f), 1.0f);
    field.height = statement.Number("height", 0.0f);
    field.colours = statement.Bands("colours", "grass");
    field.cliffs = statement.Bands("cliffs", "");
    field.isSolid = statement.Has("solid");
    // One solid field is enough; later ones can't take it back.
    isLandSolid = field.isSolid || isLandSolid;
    land.Add(std::move(field));
}

void Place::ReadStreet(Statement& statement)
{
    const StreetKind streetKind = ReadKind(statement, kind);
    const bool isQuiet = statement.Has("quiet");
    const bool hasStops = statement.Has("stops");
    const bool isBridge = statement.Has("bridge");
    // Read after the options, so that a capitalised value, such as that of "of", has been claimed
    // and doesn't slip into the name.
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
    // One height on the page is enough to make the street keep its own line; points without one
    // then take the land's height just there. Otherwise the fine points of the smooth line are
    // laid on the land, not only the corners from the page.
    if (!isLevelled)
    {
        for (Vector3& corner : line.Points())
        {
            corner.y = land.HeightAt(OnMap(corner));
        }
    }
    // A flat copy with the full number of points, for the map. The street itself is simplified
    // only now, after its heights are set; done earlier, points that follow the land's rises would
    // be lost.
    Line flat = line;
    for (Vector3& corner : flat.Points())
    {
        corner.y = 0.0f;
    }
    streetsOnMap.push_back({flat, streetKind.width});
    streets.push_back(
        {name, streetKind, isQuiet, hasStops, isBridge, line.Simplified(), statement});
}
