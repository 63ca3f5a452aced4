#pragma once

#include "engine/core/Colour.h"
#include "engine/core/Vector.h"
#include "engine/render/Mesh.h"

#include <array>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

/// A kind of ground that wheels tell apart.
struct GroundKind
{
    /// As in VehicleParticleChanger::GroundType, and as its material in content/Materials/Ground.
    std::string name;

    /// Ground of these colours of the palette is of this kind.
    std::vector<std::string> colours;
};

/// All of them; the first one is whatever has no kind of its own.
const std::vector<GroundKind>& GroundKinds();

/// Places all over a triangle, each as the shares that its corners have in it.
/// @param steps along each side
std::vector<engine::Vector3> SpreadOverTriangle(int steps);

/// What remains of a face where a value is above 0 that changes evenly along its edges.
std::vector<engine::Vector3> PartAbove(const std::vector<engine::Vector3>& face,
                                       const std::function<float(const engine::Vector3&)>& valueAt);

/// Flat coloured faces that become one mesh, and that one can stand on.
class Surface
{
public:
    /// A flat face with three corners or more, in order. It is seen from the side that it looks to.
    /// @param light a factor for the colour
    void Add(const std::vector<engine::Vector3>& corners, const engine::Vector3& facing,
             const engine::Colour& colour, float light = 1.0f);

    /// All faces of another surface.
    void Add(const Surface& other);

    /// The same, laid over uneven ground: faces bend with it.
    void Lay(const Surface& other, const std::function<float(const engine::Vector2&)>& heightAt);

    /// A face of any outline that looks up.
    void AddOutline(const std::vector<engine::Vector3>& outline, const engine::Colour& colour);

    /// The height of the highest face above or below a place; none where there is no face.
    std::optional<float> HeightAt(const engine::Vector2& place) const;

    bool IsEmpty() const { return triangles.empty(); }
    std::unique_ptr<engine::Mesh> Build() const;

    /// The faces of one kind of ground, by its number.
    Surface Only(std::size_t kind) const;

private:
    /// One of its triangles, from where its corners begin.
    std::array<engine::Vector3, 3> Triangle(std::size_t first) const;

    std::vector<engine::Vector3> vertices;
    std::vector<engine::Vector3> normals;
    std::vector<engine::Colour> colours;
    std::vector<std::size_t> kinds; ///< of the ground, for each corner
    std::vector<int> triangles;

    /// A square of the map, by its number to the east and to the north.
    using Square = std::pair<int, int>;
    static Square SquareAt(const engine::Vector2& place);

    /// Where the triangles of each square begin, to find the height fast.
    std::map<Square, std::vector<std::size_t>> squares;
};
