#pragma once

#include "engine/core/Bytes.h"
#include "engine/core/Colour.h"
#include "engine/files/Resources.h"
#include "engine/render/GpuCopy.h"

#include <array>
#include <memory>
#include <utility>

namespace engine
{

/// What lies beyond a texture's edge.
enum class TextureWrap
{
    Repeat,
    Clamp
};

/// A colour as textures and vertices hold it: red, green, blue and opacity, a byte each.
std::array<std::uint8_t, 4> ToBytes(const Colour& colour);

/// What a file holds of a picture, in the form that textures have.
struct PictureData
{
    int width = 0;
    int height = 0;
    Bytes pixels;
};

/// Reads the bytes of a PNG or JPEG picture, on any thread; throws what is wrong with them.
/// @param largestSide of a picture that is accepted, pixels
PictureData DecodePicture(ByteView bytes, int largestSide = 16384);

/// A picture whose pixels can be read and written. Pixels and rows count from the bottom left.
class Texture : public Asset
{
public:
    Texture(int newWidth, int newHeight, const Colour& fill = Colour::White());
    explicit Texture(PictureData picture);

    /// From the bytes of a PNG or JPEG picture; throws what is wrong with them.
    static std::unique_ptr<Texture> FromBytes(ByteView bytes);

    int Width() const { return width; }
    int Height() const { return height; }

    Colour Pixel(int x, int y) const;
    void SetPixel(int x, int y, const Colour& colour);

    /// All pixels, row after row: red, green, blue and opacity, a byte each.
    const Bytes& Pixels() const { return pixels; }

    /// Replaces the whole picture; the number of bytes must fit the size.
    void SetPixels(int newWidth, int newHeight, Bytes newPixels);

    /// Replaces a part of the picture, whose lowest corner is given.
    void SetPixels(int x, int y, int partWidth, int partHeight, ByteView newPixels);

    Bytes ToPng() const;

    /// @param quality 1 to 100
    Bytes ToJpeg(int quality = 75) const;

    TextureWrap Wrap() const { return wrap; }
    void SetWrap(TextureWrap newWrap);

    /// Whether far things use smaller versions of it. Those cost time whenever the picture is new.
    bool hasSmallerVersions = true;

    /// For the renderer.
    GpuSlot& Gpu() const { return gpu; }

    struct Rows
    {
        int first = 0;
        int end = 0; ///< behind the last one
    };

    /// For the renderer: which rows have changed since it last asked.
    Rows TakeChangedRows() const { return std::exchange(changedRows, {}); }

private:
    std::size_t Offset(int x, int y) const;
    void Touch(Rows rows);

    int width;
    int height;
    Bytes pixels;
    TextureWrap wrap = TextureWrap::Repeat;
    mutable GpuSlot gpu;
    mutable Rows changedRows;
};

/// A texture that cameras draw into.
class RenderTexture final : public Texture
{
public:
    RenderTexture(int newWidth, int newHeight);

    /// Takes what the cameras have drawn over into the pixels.
    void ReadBack();
};

} // namespace engine
