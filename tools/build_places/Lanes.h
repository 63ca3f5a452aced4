#pragma once

#include "tools/build_places/SceneText.h"
#include "tools/build_places/Streets.h"

#include <array>
#include <optional>
#include <string>
#include <vector>

/// The ways that traffic, guidance and pedestrians take, and the crossings that they share. Their
/// names last: levels name lanes by them.
class Lanes
{
public:
    /// Throws when a lane leads nowhere, or a crossing can't be crossed.
    explicit Lanes(const StreetNetwork& newNetwork);

    /// All of them, below a place of this name.
    SceneText Objects(const std::string& place) const;

private:
    enum class Kind
    {
        Traffic,
        Guidance,
        Pavement,
        Connector ///< over a street, and the place at the kerb where people wait for it
    };

    /// Sides of a crossing, in the order of the game.
    enum Side
    {
        Bottom,
        Right,
        Top,
        Left
    };

    struct Way
    {
        int lane = 0;
        std::string turn; ///< "Left", "Right" or "Straight"
        std::optional<engine::Vector3>
            bend; ///< control point of the curve; none for a straight way
        float length = 0.0f;
    };

    struct Lane
    {
        Kind kind = Kind::Traffic;
        std::string parent; ///< the object that holds it
        std::string name;   ///< below the parent
        const Street* street = nullptr;
        Line line;
        bool isBack = false; ///< against the direction of its street
        int from = 0;        ///< the junctions that it joins
        int to = 0;
        int fromSide = Top;
        int toSide = Bottom;
        bool hasCrossing = false; ///< at its end, or around it
        std::vector<Way> ways;
    };

    /// The place on the pavement between an arm's right side and the next arm's left one.
    struct Corner
    {
        std::vector<int> arriving;
        std::vector<int> leaving;
    };

    static std::string SideName(int side);
    const Street& StreetOf(const Arm& arm) const;
    bool HasTraffic(const Junction& junction) const;
    void FindSides();
    int SideOf(int junction, int section, bool isEnd) const;

    /// Its pieces, with places to turn back between them, which are numbered after the junctions.
    std::vector<Section> BetweenTurns(const Section& section) const;
    void AddStreetLanes(Kind kind);

    /// Where people walk between an arm's right side and the next arm's left one, from the latter;
    /// empty when the pavement ends there.
    Line PavementAround(int junction, std::size_t corner) const;
    void AddPavements();
    void AddZebras(int junction);
    void JoinStreets(Kind kind);
    void JoinPavements();
    void Connect(int from, int to);
    void CheckThatAllGoOn() const;
    void CheckThatTrafficGetsEverywhere() const;
    void CheckThatLightsServePeople() const;
    bool HasSpeedSign(const Lane& lane) const;
    bool HasStopSign(const Lane& lane) const;
    std::string PathOf(const std::string& place, const Lane& lane) const;
    SceneText SignBeside(const Lane& lane, const std::string& name, float way,
                         float fromEdge) const;
    SceneText LaneObject(const std::string& place, const Lane& lane) const;
    SceneText CrossingObject(const std::string& place, int junction) const;

    const StreetNetwork& network;
    std::vector<std::vector<int>> sides; ///< of each junction, for each of its arms
    std::vector<float> headings;         ///< of each junction's top side, degrees
    std::vector<Lane> lanes;
    std::vector<std::vector<Corner>> corners;
};
