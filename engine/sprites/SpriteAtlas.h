#pragma once

#include "engine/files/Resources.h"
#include "engine/sprites/SpriteSheet.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{

/// How far the corners of a stretched picture reach in from its edges, pixels.
struct SpriteInsets
{
    float left = 0.0f;
    float top = 0.0f;
    float right = 0.0f;
    float bottom = 0.0f;
};

/// The picture file of an atlas. It is read when something of it is first drawn.
class AtlasPicture
{
public:
    AtlasPicture(std::string newFile, int newWidth, int newHeight);

    /// Where it lies on its texture. A missing or damaged one gives one logged error and a pink and
    /// black picture.
    const TextureArea& Place();

    const int width; ///< pixels
    const int height;

private:
    std::string file;
    TextureArea place;
};

/// One picture that sprites can show.
struct SpriteFrame
{
    std::string name;
    Vector2 size; ///< pixels
    SpriteInsets insets;

    std::shared_ptr<AtlasPicture> atlas;
    Vector2 corner; ///< the lower left one, pixels in the atlas

    TextureArea Picture() const;
};

/// Pictures that are packed together: an ordered list of frames. The folder
/// content/Sprites/Interface of SVG files is the atlas "Sprites/Interface"; its frames stand in the
/// order of their names.
class SpriteAtlas final : public Asset
{
public:
    explicit SpriteAtlas(std::vector<SpriteFrame> newFrames) : frames(std::move(newFrames)) {}

    /// The atlas of the interface, which sprites use that name none.
    static Ref<SpriteAtlas> Default();

    /// Reads the description beside which the picture stands; throws what is wrong with it.
    static std::unique_ptr<SpriteAtlas> Read(const std::string& file);

    const std::vector<SpriteFrame>& Frames() const { return frames; }

    /// Null when there is no frame of that name.
    const SpriteFrame* Find(std::string_view frameName) const;

    /// A frame by name or number, for whoever must show something: where the atlas or the frame is
    /// missing, one error is logged and a pink and black picture stands in.
    /// @param atlas null for the atlas of the interface
    static const SpriteFrame& FrameOf(const Ref<SpriteAtlas>& atlas, std::string_view frameName);
    static const SpriteFrame& FrameOf(const Ref<SpriteAtlas>& atlas, int index);

private:
    std::vector<SpriteFrame> frames;
};

} // namespace engine
