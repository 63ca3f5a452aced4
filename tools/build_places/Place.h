#pragma once

#include "tools/build_places/Land.h"
#include "tools/build_places/Lanes.h"
#include "tools/build_places/Outline.h"
#include "tools/build_places/Page.h"
#include "tools/build_places/Paving.h"
#include "tools/build_places/SceneText.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

/// A place as its page describes it: see docs/places.md for what may stand there.
class Place
{
public:
    /// Reads the page and builds everything; throws what is wrong, and where.
    explicit Place(const std::string& page);

    struct Part
    {
        std::string name;
        std::unique_ptr<engine::Mesh> mesh;
    };

    /// The meshes that the place's template names.
    std::vector<Part> Parts() const;

    /// The place as a template.
    /// @param name also the folder of its meshes, below "Places/"
    std::string Template(const std::string& name) const;

private:
    struct Patch
    {
        Statement statement;
        bool isIsland = false;
    };

    void Read(Statement statement);
    void ReadHill(Statement& statement);
    void ReadLand(Statement& statement);
    void ReadStreet(Statement& statement);
    void AddPatch(Patch& patch);
    void AddWater(Statement& statement);
    void PaintOnMap(std::vector<engine::Vector3> outline, const engine::Colour& colour);
    void PaintWaterOnMap(const std::vector<engine::Vector3>& cell);
    void PaintStreetsOnMap();
    void AddStream(Statement& statement);

    /// Throws where somebody who keeps within the borders would fall out of the world.
    void FindHoles() const;

    /// Whether there is something to drive on or to float on.
    bool CarriesAt(const engine::Vector2& place) const;
    void Furnish();
    SceneText BorderObject() const;
    void AddSeaBorder(SceneText& object, const engine::Vector2& from,
                      const engine::Vector2& to) const;

    /// Where a boat may sail.
    std::optional<float> SeaLevelAt(const engine::Vector2& place) const;

    /// A rectangle of water.
    struct Water
    {
        engine::Vector3 middle; ///< of its surface
        engine::Vector2 size;
    };

    /// Water that things float on.
    struct Pool
    {
        engine::Vector3 middle;
        engine::Vector3 size;

        bool Covers(const engine::Vector2& place) const;
    };

    /// Nobody drives or sails across it.
    struct Border
    {
        Outline outline;
        Statement statement; ///< for messages
    };

    StreetKind kind;
    Land land;
    std::vector<Street> streets;
    std::vector<Statement> lights;
    std::vector<Entrance> entrances;
    std::vector<Patch> patches;
    std::vector<Statement> furniture;
    std::vector<Border> borders;
    std::vector<Water> waters;
    std::vector<Pool> pools;
    bool isLandSolid = false;

    std::unique_ptr<StreetNetwork> network;
    Surface ground;
    Surface onLand; ///< of the ground, all that rises and falls with the land
    Surface markings;
    Surface doubleLines; ///< unseen
    Surface country;
    Surface water;
    Surface map;                                      ///< water, quays and streets, flat
    std::vector<std::pair<Line, float>> streetsOnMap; ///< with their widths
    std::unique_ptr<Lanes> lanes;
    std::unique_ptr<SceneText> objects;
};
