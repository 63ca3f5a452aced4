#pragma once

#include "engine/core/Colour.h"
#include "engine/core/Geometry.h"
#include "engine/core/Ref.h"

#include <array>
#include <vector>

namespace engine
{

class Mesh;
class Texture;
struct SpriteFrame;
struct TextureArea;

/// The triangles of a flat picture: four-cornered pieces of textures.
class SpriteShape
{
public:
    struct Corner
    {
        Vector2 position;
        Vector2 textureCoordinate;
        Colour colour;

        /// For letters, the opacity in the texture at which their ink begins, and how far it fades
        /// on both sides of it; 0 and 0 for pictures.
        Vector2 ink;
    };

    struct Piece
    {
        std::array<Corner, 4> corners; ///< clockwise from the bottom left
        Ref<Texture> texture;
    };

    /// Adds a rectangle with a picture on it.
    void Add(const Rect& box, const TextureArea& picture, const Colour& bottom, const Colour& top,
             const Vector2& ink = {});
    void Add(const Rect& box, const TextureArea& picture, const Colour& colour)
    {
        Add(box, picture, colour, colour);
    }

    /// Adds a rectangle with a picture on it whose corners keep their size, unless the rectangle is
    /// too small for them.
    void AddSliced(const Rect& box, const SpriteFrame& frame, const Colour& colour);

    /// Moves every corner, then stretches its distance from the origin.
    void MoveAndScale(const Vector2& way, const Vector2& factor);

    /// What of the shape lies inside a rectangle of another space.
    /// @param pose from the shape's space to the rectangle's
    SpriteShape Clipped(const Rect& rectangle, const Matrix& pose) const;

    /// Fills a mesh, with a part for each texture, and returns these.
    std::vector<Ref<Texture>> CopyTo(Mesh& mesh) const;

    const std::vector<Piece>& Pieces() const { return pieces; }

private:
    std::vector<Piece> pieces;
};

} // namespace engine
