/*
 * Builds flat pictures from four-cornered pieces, cuts them to a rectangle and hands them to a
 * mesh. Add appends one piece, and AddSliced calls it for up to nine parts of a frame. Clipped
 * makes a new shape and leaves its own pieces as they are, while MoveAndScale changes them in
 * place. CopyTo comes last and groups the pieces by texture. The order of a piece's corners,
 * clockwise from the bottom left, is shared by all these steps.
 */
#include "engine/sprites/SpriteShape.h"

#include "engine/render/Mesh.h"
#include "engine/render/Texture.h"
#include "engine/sprites/SpriteAtlas.h"

namespace engine
{

namespace
{

using Corner = SpriteShape::Corner;

// The ink is taken from the first corner and not blended, because Add gives all four corners of a
// piece the same ink.
Corner Between(const Corner& a, const Corner& b, float share)
{
    return {a.position + (b.position - a.position) * share,
            a.textureCoordinate + (b.textureCoordinate - a.textureCoordinate) * share,
            Lerp(a.colour, b.colour, share), a.ink};
}

/// A corner, and where it lies in the rectangle's space.
struct PlacedCorner
{
    Corner corner;
    Vector2 place;
};

/// Cuts off what of a polygon lies beyond a limit along one axis.
/// @param sign 1 keeps what is above the limit, -1 what is below
std::vector<PlacedCorner> CutOff(const std::vector<PlacedCorner>& polygon, float Vector2::*axis,
                                 float limit, float sign)
{
    std::vector<PlacedCorner> result;
    for (std::size_t index = 0; index < polygon.size(); ++index)
    {
        const PlacedCorner& from = polygon[index];
        const PlacedCorner& to = polygon[(index + 1) % polygon.size()];
        // Both distances are positive on the side that is kept, whatever the sign. A corner
        // exactly on the limit has 0 and counts as inside.
        const float fromInside = (from.place.*axis - limit) * sign;
        const float toInside = (to.place.*axis - limit) * sign;
        if (fromInside >= 0.0f)
        {
            result.push_back(from);
        }
        if ((fromInside >= 0.0f) != (toInside >= 0.0f))
        {
            // Just one end is inside here, so the divisor can't be 0. With a limit of 5 and sign
            // -1, an edge from 2 to 6 has the distances 3 and -1; the share is 0.75 and the new
            // corner lies at 5.
            const float share = fromInside / (fromInside - toInside);
            result.push_back({Between(from.corner, to.corner, share),
                              from.place + (to.place - from.place) * share});
        }
    }
    return result;
}

struct Stretch
{
    float start = 0.0f;
    float length = 0.0f;
};

/// A third of a sliced picture along one axis: where it is shown, and from where on the texture.
struct AxisSlice
{
    Stretch shown;
    Stretch texture;
};

// Divides one axis into low inset, middle and high inset. The insets are in pixels of the picture;
// shrink makes them smaller where they are shown, but on the texture they keep their full extent.
std::array<AxisSlice, 3> SliceAxis(const Stretch& box, const Stretch& area, float pixelCount,
                                   float lowInset, float highInset, float shrink)
{
    // The size of one picture pixel in texture coordinates, which turns the insets into places on
    // the texture.
    const float pixel = area.length / pixelCount;
    const float low = lowInset * shrink;
    const float high = highInset * shrink;
    const float middle = box.length - low - high;

    // The middle is only ever stretched, never squeezed: that would blur it into its neighbours.
    const float wholeMiddle = pixelCount - lowInset - highInset;
    // A middle that is shown smaller than it is on the picture uses only its central pixels. For
    // 30 pixels with insets of 10, a box of 26 leaves a middle of 6, which shows pixels 12 to 18;
    // a box of 100 leaves 80, over which all 10 middle pixels are stretched.
    const float usedMiddle = std::clamp(middle / shrink, 0.0f, wholeMiddle);
    const float middleStart = lowInset + (wholeMiddle - usedMiddle) * 0.5f;
    return {{{{box.start, low}, {area.start, lowInset * pixel}},
             {{box.start + low, middle}, {area.start + middleStart * pixel, usedMiddle * pixel}},
             {{box.start + box.length - high, high},
              {area.start + (pixelCount - highInset) * pixel, highInset * pixel}}}};
}

} // namespace

void SpriteShape::Add(const Rect& box, const TextureArea& picture, const Colour& bottom,
                      const Colour& top, const Vector2& ink)
{
    const Rect& area = picture.area;
    const float right = box.x + box.width;
    const float upper = box.y + box.height;
    const float textureRight = area.x + area.width;
    const float textureUpper = area.y + area.height;
    // CopyTo builds its triangles from this order of corners: bottom left, top left, top right,
    // bottom right. The two lower ones get the bottom colour and the upper ones the top colour,
    // which makes the gradient.
    pieces.push_back({{Corner{{box.x, box.y}, {area.x, area.y}, bottom, ink},
                       Corner{{box.x, upper}, {area.x, textureUpper}, top, ink},
                       Corner{{right, upper}, {textureRight, textureUpper}, top, ink},
                       Corner{{right, box.y}, {textureRight, area.y}, bottom, ink}},
                      picture.texture});
}

void SpriteShape::AddSliced(const Rect& box, const SpriteFrame& frame, const Colour& colour)
{
    const SpriteInsets& insets = frame.insets;
    // Without insets there is nothing to keep unstretched, and one piece does instead of nine.
    if (insets.left + insets.top + insets.right + insets.bottom == 0.0f)
    {
        Add(box, frame.Picture(), colour);
        return;
    }
    // One factor serves both axes, so that the corners keep their proportions. With left and right
    // insets of 10 each and a box 10 wide it is at most 0.5. The lower bound of 1 for the sums
    // avoids a division by zero where an axis has no insets.
    const float shrink = std::min({1.0f, box.width / std::max(insets.left + insets.right, 1.0f),
                                   box.height / std::max(insets.top + insets.bottom, 1.0f)});
    const TextureArea picture = frame.Picture();
    const Rect& area = picture.area;
    const auto columns = SliceAxis({box.x, box.width}, {area.x, area.width}, frame.size.x,
                                   insets.left, insets.right, shrink);
    // Rows run upwards like y, so the bottom inset is the low one.
    const auto rows = SliceAxis({box.y, box.height}, {area.y, area.height}, frame.size.y,
                                insets.bottom, insets.top, shrink);
    for (const AxisSlice& row : rows)
    {
        for (const AxisSlice& column : columns)
        {
            // An inset of 0, or a box with no room for a middle, leaves slices without extent,
            // which would only add empty pieces.
            if (row.shown.length > 0.0f && column.shown.length > 0.0f)
            {
                Add({column.shown.start, row.shown.start, column.shown.length, row.shown.length},
                    {picture.texture,
                     {column.texture.start, row.texture.start, column.texture.length,
                      row.texture.length}},
                    colour);
            }
        }
    }
}

void SpriteShape::MoveAndScale(const Vector2& way, const Vector2& factor)
{
    for (Piece& piece : pieces)
    {
        for (Corner& corner : piece.corners)
        {
            corner.position = {(corner.position.x + way.x) * factor.x,
                               (corner.position.y + way.y) * factor.y};
        }
    }
}

// Each corner travels with its place in the rectangle's space. The cuts are decided by the place,
// but the corner is interpolated by the same share, so the result stays in the shape's own space
// and can be drawn with the same pose as before.
SpriteShape SpriteShape::Clipped(const Rect& rectangle, const Matrix& pose) const
{
    SpriteShape result;
    for (const Piece& piece : pieces)
    {
        std::vector<PlacedCorner> polygon;
        for (const Corner& corner : piece.corners)
        {
            const Vector3 place = pose.Point({corner.position.x, corner.position.y, 0.0f});
            polygon.push_back({corner, {place.x, place.y}});
        }
        // Each cut works on what the last one left. A convex piece gains at most one corner with
        // each, so four can become eight; a piece that lies wholly outside becomes empty and adds
        // nothing below.
        polygon = CutOff(polygon, &Vector2::x, rectangle.x, 1.0f);
        polygon = CutOff(polygon, &Vector2::x, rectangle.x + rectangle.width, -1.0f);
        polygon = CutOff(polygon, &Vector2::y, rectangle.y, 1.0f);
        polygon = CutOff(polygon, &Vector2::y, rectangle.y + rectangle.height, -1.0f);

        // A fan of pieces around the first corner; the last one may be a triangle.
        for (std::size_t index = 1; index + 1 < polygon.size(); index += 2)
        {
            // Five corners give the pieces 0, 1, 2, 3 and 0, 3, 4, 4. The repeated corner makes
            // the second triangle of that piece empty. Fewer than three corners never enter the
            // loop.
            const std::size_t last = std::min(index + 2, polygon.size() - 1);
            result.pieces.push_back({{polygon[0].corner, polygon[index].corner,
                                      polygon[index + 1].corner, polygon[last].corner},
                                     piece.texture});
        }
    }
    return result;
}

std::vector<Ref<Texture>> SpriteShape::CopyTo(Mesh& mesh) const
{
    std::vector<Vector3> vertices;
    std::vector<Vector2> textureCoordinates;
    std::vector<Vector2> inks;
    std::vector<Colour> colours;
    const std::size_t cornerCount = pieces.size() * 4;
    vertices.reserve(cornerCount);
    textureCoordinates.reserve(cornerCount);
    inks.reserve(cornerCount);
    colours.reserve(cornerCount);

    std::vector<Ref<Texture>> textures;
    std::vector<std::vector<int>> parts;
    for (const Piece& piece : pieces)
    {
        const int first = static_cast<int>(vertices.size());
        for (const Corner& corner : piece.corners)
        {
            vertices.push_back({corner.position.x, corner.position.y, 0.0f});
            textureCoordinates.push_back(corner.textureCoordinate);
            inks.push_back(corner.ink);
            colours.push_back(corner.colour);
        }
        // A texture's index in the list is also the index of its part. Both lists must therefore
        // grow together, in the order in which the textures first appear.
        const auto known = std::find(textures.begin(), textures.end(), piece.texture);
        const std::size_t part = static_cast<std::size_t>(known - textures.begin());
        if (known == textures.end())
        {
            textures.push_back(piece.texture);
            parts.emplace_back();
        }
        // Two triangles that share the diagonal from the bottom left to the top right corner.
        parts[part].insert(parts[part].end(),
                           {first, first + 1, first + 2, first, first + 2, first + 3});
    }

    mesh.Clear();
    mesh.SetVertices(std::move(vertices));
    mesh.SetTextureCoordinates(std::move(textureCoordinates));
    // The inks travel as second texture coordinates, one for each vertex like the other lists.
    mesh.SetSecondTextureCoordinates(std::move(inks));
    mesh.SetColours(std::move(colours));
    mesh.SetPartCount(static_cast<int>(parts.size()));
    for (std::size_t part = 0; part < parts.size(); ++part)
    {
        mesh.SetTriangles(std::move(parts[part]), static_cast<int>(part));
    }
    // The texture at an index belongs to the mesh part of the same number, so a caller must keep
    // this order.
    return textures;
}

} // namespace engine
