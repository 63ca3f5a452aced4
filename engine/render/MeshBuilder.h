#pragma once

#include "engine/core/Colour.h"
#include "engine/core/Geometry.h"
#include "engine/render/Mesh.h"

#include <initializer_list>
#include <memory>
#include <span>
#include <vector>

namespace engine
{

/// Puts meshes together from a few solids. Each solid stands around the pose that holds when it is
/// added, in the colour that holds then. Faces are flat unless they are to be smooth.
class MeshBuilder
{
public:
    Matrix pose;
    engine::Colour colour;
    bool isSmooth = false;
    int part = 0;        ///< of the mesh, drawn with a material of its own
    float shade = 0.0f;  ///< how much darker the solid is at its foot, 0..1
    float rough = 0.0f;  ///< by how much its corners are moved about, m
    float mottle = 0.0f; ///< by how much its faces differ in brightness, 0..1

    /// Land with small random hills, sculpted by bumps and coloured by height.
    struct Ground
    {
        struct Bump
        {
            Vector2 centre;
            float radius = 1.0f;
            float height = 0.0f; ///< below 0 for hollows, m
        };

        struct Band
        {
            float top = 0.0f; ///< up to this height, m
            engine::Colour colour;
        };

        Vector2 size;
        int cellsAlongX = 8;
        int cellsAlongZ = 8;
        float hills = 0.0f; ///< height of the random ones, m; the edge stays without
        std::vector<Bump> bumps;
        std::vector<Band> bands; ///< from the lowest up; above the last one the colour of the solid
    };

    /// For the view from afar: with each step round solids get fewer sides, and small ones are left
    /// out.
    int simplicity = 0;
    float smallest = 0.0f; ///< the longest side of the smallest solid that stays, m

    /// Of a skinned mesh: where its bones are at rest, upright.
    std::vector<Vector3> bones;

    /// The bones that move the solid's foot and its top; it bends in between.
    int footBone = 0;
    int topBone = 0;

    /// How wide and how deep the solid is at its top, compared to its foot.
    Vector2 taper{1.0f, 1.0f};

    /// @param bevel width of the cut along the edges, m
    void AddBox(const Vector3& size, float bevel = 0.0f);

    /// A ball made of triangles that are all alike; the detail doubles with each step from 0.
    void AddBall(const Vector3& size, int detail = 1);

    /// Turns a line about the y axis. Its points are distances from the axis and heights, from the
    /// foot to the top.
    void AddLathe(const std::vector<Vector2>& line, int sides);

    /// Draws an outline in the xy plane out to both sides, along z.
    void AddExtrusion(const std::vector<Vector2>& outline, float length);

    /// A patch of land around the origin in the xz plane.
    void AddGround(const Ground& ground);

    /// A copy of another mesh, in its own colours times the present one.
    void AddMesh(const Mesh& mesh);

    std::unique_ptr<Mesh> Build() const;

private:
    struct Corner
    {
        Vector3 position;
        Vector3 normal;
        engine::Colour colour;
        BoneWeights weights;
    };

    /// A piece of the corners, which run clockwise, seen from outside.
    struct Face
    {
        std::size_t firstCorner = 0;
        std::size_t cornerCount = 0;
        int part = 0;
    };

    std::span<Corner> CornersOf(const Face& face)
    {
        return std::span(corners).subspan(face.firstCorner, face.cornerCount);
    }
    std::span<const Corner> CornersOf(const Face& face) const
    {
        return std::span(corners).subspan(face.firstCorner, face.cornerCount);
    }

    /// All corners of the faces since a solid began.
    std::span<Corner> CornersSince(std::size_t firstFace)
    {
        return firstFace < faces.size() ? std::span(corners).subspan(faces[firstFace].firstCorner)
                                        : std::span<Corner>();
    }

    /// Where the solid begins that is being added.
    std::size_t BeginSolid() const { return faces.size(); }

    void AddFace(std::span<const Vector3> places);
    void AddFace(std::initializer_list<Vector3> places)
    {
        AddFace(std::span(places.begin(), places.size()));
    }

    /// Shapes, colours and places the faces since the solid began.
    void EndSolid(std::size_t firstFace);
    void DropIfTooSmall(std::size_t firstFace);

    std::vector<Corner> corners;
    std::vector<Face> faces;
};

} // namespace engine
