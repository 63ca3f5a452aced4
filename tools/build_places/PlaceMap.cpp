#include "engine/files/Palette.h"
#include "tools/build_places/Place.h"

using namespace engine;

void Place::PaintOnMap(std::vector<Vector3> outline, const Colour& colour)
{
    constexpr float belowStreets = -0.5f; // so that they do not hide each other, m
    for (Vector3& corner : outline)
    {
        corner.y = belowStreets;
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

void Place::PaintStreetsOnMap()
{
    for (const auto& [line, width] : streetsOnMap)
    {
        Paving::Paint(map, line, -width / 2, width / 2, Palette::Read(ParseJson("\"paint\"")));
    }
}
