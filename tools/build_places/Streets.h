#pragma once

#include "tools/build_places/Line.h"
#include "tools/build_places/Page.h"

#include <array>
#include <optional>
#include <string>
#include <vector>

/// What streets have in common; "streets" on a page sets it for those below.
struct StreetKind
{
    float width = 9.0f;    ///< from kerb to kerb, m
    float pavement = 2.6f; ///< width on either side, m; 0 for country roads
    float corners = 4.0f;  ///< radius where streets meet, m
    float speed = 50.0f;   ///< limit, km/h
    float lamps = 26.0f;   ///< from one lamp to the next, m; 0 for none
    float lines = 1.0f;    ///< painted: 0 none, 1 dashes in the middle, 2 a double line
    engine::Colour surface;
    engine::Colour verge; ///< beside a country road
};

struct Street
{
    std::string name;
    StreetKind kind;
    bool isQuiet = false;  ///< no traffic: a lane, a dead end
    bool hasStops = false; ///< everybody stops where it meets another street without lights
    bool isBridge = false; ///< has walls, and the ground below stays as it is
    Line line;
    Statement statement; ///< for messages
};

/// The piece of a street between two junctions.
struct Section
{
    int street = 0;
    int number = 0; ///< along the street, from 1
    Line line;      ///< without the junctions' own ground
    std::array<int, 2> junctions = {};
};

/// The end of a section at a junction, seen from there.
struct Arm
{
    int section = 0;
    bool isEnd = false; ///< the section ends here; otherwise it begins here
    engine::Vector2 direction;
    float trim = 0.0f; ///< how far the junction's own ground reaches, m
};

/// Where streets meet, bend or end.
struct Junction
{
    engine::Vector3 place;
    std::vector<Arm> arms; ///< clockwise, seen from above
    bool hasLights = false;

    bool IsCrossing() const { return arms.size() > 2; }
};

/// The edge of a street, walked with the street on the left.
struct Kerb
{
    struct Corner
    {
        engine::Vector3 place;
        engine::Vector3 outward; ///< away from the street; as long as an edge around a bend needs
        float pavement = 0.0f;   ///< its width here, m
    };

    std::vector<Corner> corners;
    bool isBridge = false;
    engine::Colour verge;
};

/// All streets of a place, and where they meet.
class StreetNetwork
{
public:
    /// Finds the junctions. Throws what can't be built.
    explicit StreetNetwork(std::vector<Street> newStreets);

    const std::vector<Section>& Sections() const { return sections; }
    const std::vector<Junction>& Junctions() const { return junctions; }
    const Street& StreetOf(const Section& section) const
    {
        return streets[static_cast<std::size_t>(section.street)];
    }
    const Section& SectionOf(const Arm& arm) const
    {
        return sections[static_cast<std::size_t>(arm.section)];
    }

    /// The junction at a place; null when there is none within a few metres.
    Junction* FindJunction(const engine::Vector2& place);

    /// The right edge of a section, walked along it or back.
    Kerb SideOf(const Section& section, bool isBack) const;

    /// The edge between an arm's right side and the next arm's left one, from the latter.
    Kerb CornerAfter(const Junction& junction, std::size_t arm) const;

    /// The piece of one street that leads from a place on it to another; none when there is no
    /// such street.
    std::optional<Line> Along(const engine::Vector2& from, const engine::Vector2& to) const;

    /// A section's line as it leads away from the arm's junction.
    Line LineFrom(const Arm& arm) const;

private:
    struct Cut
    {
        float way = 0.0f;
        int junction = 0;
    };

    int JunctionAt(const engine::Vector3& place);
    void FindCuts(std::vector<std::vector<Cut>>& cuts);
    void CutStreet(int street, std::vector<Cut> cuts);
    void ShapeJunctions();
    void Trim();

    std::vector<Street> streets;
    std::vector<Section> sections;
    std::vector<Junction> junctions;
};
