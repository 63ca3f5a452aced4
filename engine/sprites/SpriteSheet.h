#pragma once

#include "engine/core/Bytes.h"
#include "engine/core/Geometry.h"
#include "engine/core/Ref.h"

namespace engine
{

class Material;
class Texture;

/// A part of a texture.
struct TextureArea
{
    Ref<Texture> texture;
    Rect area{0.0f, 0.0f, 1.0f, 1.0f}; ///< in texture coordinates, from the bottom left
};

/// Textures that atlases and letters share: with all of them on one texture a whole interface is
/// drawn at once.
class SpriteSheet
{
public:
    /// Copies a picture to a free place.
    /// @param pixels red, green, blue and opacity, from the bottom left
    static TextureArea Add(int width, int height, ByteView pixels);

    /// The material that draws sprites and letters of a texture.
    static Ref<Material> MaterialFor(const Ref<Texture>& texture);

    /// The part of a texture that is only white, for plain colours.
    static const TextureArea& White();
};

} // namespace engine
