#pragma once

#include "tools/build_places/Line.h"
#include "tools/build_places/Page.h"
#include "tools/build_places/Streets.h"
#include "tools/build_places/Surface.h"

#include <vector>

/// The open country: hills and valleys, into which streets cut their way.
class Land
{
public:
    /// Hills along a line, or around one point; below 0 they are valleys.
    struct Hill
    {
        Line ridge;
        float radius = 1.0f;
        float height = 0.0f;
        float steep = 0.0f;  ///< share of the radius that is flat on top, 0..1
        float rugged = 0.0f; ///< share of the height by which ridges and gullies differ
    };

    /// A rectangle of land with a face in every so many metres.
    struct Field
    {
        engine::Vector2 from;
        engine::Vector2 to;
        float cell = 10.0f;
        float height = 0.0f;
        bool isSolid = false; ///< driven on
        std::vector<Statement::Band> colours;
        std::vector<Statement::Band> cliffs; ///< the same where it is steep; may be empty
    };

    void Add(Hill hill) { hills.push_back(std::move(hill)); }
    void Add(Field field) { fields.push_back(std::move(field)); }

    /// The height as nature made it.
    float HeightAt(const engine::Vector2& place) const;

    /// The same with the cuttings and dams of streets.
    float HeightAt(const engine::Vector2& place, const StreetNetwork& network) const;

    /// Whether there is land at a place, above water or below.
    bool Covers(const engine::Vector2& place) const { return FieldAt(place) != nullptr; }

    /// The land with its cuttings and dams, and without what lies below the built ground.
    /// @param onLand streets and whatever else it must not show through
    /// @param built all that one can drive on
    Surface Build(const StreetNetwork& network, const Surface& onLand, const Surface& built) const;

private:
    struct Corner
    {
        engine::Vector3 place;
        bool isCovered = false;
    };

    /// Three of the land's corners, which other faces have, too.
    struct Face
    {
        Corner& a;
        Corner& b;
        Corner& c;
        float light; ///< -1..1
    };

    /// Presses the corners of a face down until nothing of what lies on the land is under it.
    static void KeepBelow(const Surface& onLand, const Face& face);

    /// @param reach how far beside a street the land is as high as the street, m
    /// @param below how far it stays below the street there, m
    float HeightAt(const engine::Vector2& place, const StreetNetwork& network, float reach,
                   float below) const;

    const Field* FieldAt(const engine::Vector2& place) const;
    Corner CornerAt(const Field& field, const engine::Vector2& place, const StreetNetwork& network,
                    const Surface& built) const;

    std::vector<Hill> hills;
    std::vector<Field> fields;
};
