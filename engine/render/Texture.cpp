/*
 * Keeps pictures as rows of four-byte pixels from the bottom up and converts them from and to PNG
 * and JPEG. Decoding checks the code tables of a JPEG, then the size in the header, and only then
 * unpacks and flips the rows; encoding flips them back. Every change to a finished texture ends in
 * Touch, which widens the range of changed rows and marks the GPU's copy as outdated. The renderer
 * takes that range and thereby empties it.
 */
#include "engine/render/Texture.h"

#include "engine/render/GraphicsDevice.h"
#include "engine/render/RenderSystem.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#define STB_IMAGE_IMPLEMENTATION
#define STB_IMAGE_STATIC
#define STBI_ONLY_PNG
#define STBI_ONLY_JPEG
#define STB_IMAGE_WRITE_IMPLEMENTATION
#define STB_IMAGE_WRITE_STATIC
#pragma GCC diagnostic push
#pragma GCC diagnostic ignored "-Wunused-function"
#pragma GCC diagnostic ignored "-Wmissing-field-initializers"
#pragma GCC diagnostic ignored "-Wsign-compare"
#include <stb/stb_image.h>
#include <stb/stb_image_write.h>
#pragma GCC diagnostic pop

namespace engine
{

namespace
{

constexpr int channels = 4;
// At this limit a picture takes 16384 * 16384 * 4 bytes, which is 1 GiB.
constexpr int largestTexture = 16384; // pixels on a side

/// Pictures in files begin at the top, textures at the bottom.
Bytes Flipped(const std::uint8_t* rows, int width, int height)
{
    const std::size_t rowSize = static_cast<std::size_t>(width) * channels;
    Bytes result(rowSize * static_cast<std::size_t>(height));
    for (int row = 0; row < height; ++row)
    {
        // In a picture three rows high, row 0 goes to row 2 and row 1 stays.
        std::copy_n(rows + rowSize * static_cast<std::size_t>(row), rowSize,
                    result.data() + rowSize * static_cast<std::size_t>(height - 1 - row));
    }
    return result;
}

void CheckSize(int width, int height, int largest = largestTexture)
{
    if (width < 1 || height < 1 || width > largest || height > largest)
    {
        throw std::invalid_argument("a texture cannot be " + std::to_string(width) + " by " +
                                    std::to_string(height) + " pixels large");
    }
}

/// The library's JPEG decoder has room for 256 codes in a table and believes the file. So this goes
/// through the segments as the decoder does, and refuses a file that brings more.
void CheckCodeTables(ByteView file)
{
    constexpr int mostCodes = 256;
    constexpr std::uint8_t markerStart = 0xFF;
    constexpr std::uint8_t codeTables = 0xC4;
    constexpr std::uint8_t firstRestart = 0xD0; // from here to the end mark nothing has a length
    constexpr std::uint8_t end = 0xD9;
    // Beyond the end of the file this gives 0, so a file that is cut short is not read past its
    // last byte.
    const auto byteAt = [file](std::size_t place) {
        return place < file.size() ? file[place] : std::uint8_t{0};
    };

    std::size_t place = 0;
    while (place + 1 < file.size())
    {
        const std::uint8_t marker = file[place + 1];
        // Goes on by one byte only, also when one 0xFF follows another: such filling may precede a
        // marker, and the last 0xFF must be paired with the byte behind it.
        if (file[place] != markerStart || marker == markerStart)
        {
            ++place;
            continue;
        }
        place += 2;
        if (marker == end)
        {
            return;
        }
        // A 0 behind 0xFF means a plain data byte in the compressed part, not a marker. The others
        // here stand alone, so the two bytes behind them must not be taken for a length.
        if (marker == 0 || (marker >= firstRestart && marker < end))
        {
            continue;
        }
        // The length has its high byte first and counts its own two bytes. A segment of 418 bytes
        // thus leaves 416 for tables, for example four with 12, 12, 162 and 162 codes: 29 + 29 +
        // 179 + 179.
        const int length = byteAt(place) << 8 | byteAt(place + 1);
        std::size_t table = place + 2;
        for (int left = length - 2; marker == codeTables && left > 0;)
        {
            int codes = 0;
            for (std::size_t bits = 1; bits <= 16; ++bits)
            {
                // The byte at the table's start names the table; the 16 behind it tell how many
                // codes there are of each length from 1 to 16 bits.
                codes += byteAt(table + bits);
            }
            if (codes > mostCodes)
            {
                throw std::runtime_error("this JPEG picture has too many codes in a table");
            }
            // One byte for the name, 16 for the counts and one for each code. Several tables may
            // share a segment.
            table += 17 + static_cast<std::size_t>(codes);
            left -= 17 + codes;
        }
        // The place already lies behind the marker, so the search moves on even when the length is
        // 0.
        place += static_cast<std::size_t>(length);
    }
}

// The picture writer calls this with each piece of the file as it is finished, so the pieces are
// appended and do not replace each other.
void AppendBytes(void* bytes, void* data, int size)
{
    const auto* first = static_cast<const std::uint8_t*>(data);
    static_cast<Bytes*>(bytes)->insert(static_cast<Bytes*>(bytes)->end(), first, first + size);
}

} // namespace

std::array<std::uint8_t, 4> ToBytes(const Colour& colour)
{
    const auto part = [](float value) {
        // Rounds to the nearest step: 0.5 becomes 127.5 and then 128. Values outside 0 to 1 are
        // clamped first, as they would not fit into a byte. A byte read by Pixel and written back
        // keeps its value.
        return static_cast<std::uint8_t>(std::lround(Clamp01(value) * 255.0f));
    };
    return {part(colour.r), part(colour.g), part(colour.b), part(colour.a)};
}

Texture::Texture(int newWidth, int newHeight, const Colour& fill)
    : width(newWidth),
      height(newHeight)
{
    CheckSize(width, height);
    const auto pixel = ToBytes(fill);
    pixels.resize(static_cast<std::size_t>(width) * static_cast<std::size_t>(height) * channels);
    for (std::size_t index = 0; index < pixels.size(); ++index)
    {
        pixels[index] = pixel[index % channels];
    }
}

Texture::Texture(PictureData picture) : Texture(1, 1)
{
    // Starts as a single pixel so that the size and the number of bytes are checked in one place,
    // SetPixels.
    SetPixels(picture.width, picture.height, std::move(picture.pixels));
}

PictureData DecodePicture(ByteView bytes, int largestSide)
{
    constexpr std::uint8_t startOfJpeg = 0xFF;
    if (!bytes.empty() && bytes[0] == startOfJpeg)
    {
        CheckCodeTables(bytes);
    }
    PictureData picture;
    // Reads only the header. If that fails, nothing is thrown yet, because the decoding below
    // fails as well and gives the reason.
    if (stbi_info_from_memory(bytes.data(), static_cast<int>(bytes.size()), &picture.width,
                              &picture.height, nullptr) != 0)
    {
        CheckSize(picture.width, picture.height, largestSide); // before it takes its memory
    }
    // Asks for four channels whatever the file has, so that the row size in Flipped holds. The
    // pointer frees the library's memory even if the flipping throws.
    const std::unique_ptr<stbi_uc, decltype(&stbi_image_free)> rows(
        stbi_load_from_memory(bytes.data(), static_cast<int>(bytes.size()), &picture.width,
                              &picture.height, nullptr, channels),
        &stbi_image_free);
    if (rows == nullptr)
    {
        throw std::runtime_error(std::string("this is no PNG or JPEG picture: ") +
                                 stbi_failure_reason());
    }
    picture.pixels = Flipped(rows.get(), picture.width, picture.height);
    return picture;
}

std::unique_ptr<Texture> Texture::FromBytes(ByteView bytes)
{
    return std::make_unique<Texture>(DecodePicture(bytes));
}

std::size_t Texture::Offset(int x, int y) const
{
    if (x < 0 || y < 0 || x >= width || y >= height)
    {
        throw std::out_of_range("a pixel outside of the texture");
    }
    // For a width of 10, the pixel at 3, 2 begins at byte (2 * 10 + 3) * 4 = 92.
    return (static_cast<std::size_t>(y) * static_cast<std::size_t>(width) +
            static_cast<std::size_t>(x)) *
           channels;
}

Colour Texture::Pixel(int x, int y) const
{
    const std::uint8_t* pixel = &pixels[Offset(x, y)];
    const auto part = [pixel](int index) { return static_cast<float>(pixel[index]) / 255.0f; };
    return {part(0), part(1), part(2), part(3)};
}

void Texture::SetPixel(int x, int y, const Colour& colour)
{
    std::copy_n(ToBytes(colour).data(), channels, &pixels[Offset(x, y)]);
    Touch({y, y + 1});
}

void Texture::SetPixels(int newWidth, int newHeight, Bytes newPixels)
{
    // Both checks come before the first assignment, so a refused picture leaves the old one whole.
    CheckSize(newWidth, newHeight);
    if (newPixels.size() !=
        static_cast<std::size_t>(newWidth) * static_cast<std::size_t>(newHeight) * channels)
    {
        throw std::invalid_argument("the pixels do not fit the texture's size");
    }
    width = newWidth;
    height = newHeight;
    pixels = std::move(newPixels);
    Touch({0, height});
}

void Texture::SetPixels(int x, int y, int partWidth, int partHeight, ByteView newPixels)
{
    const std::size_t rowSize = static_cast<std::size_t>(partWidth) * channels;
    if (partWidth < 1 || partHeight < 1 ||
        newPixels.size() != rowSize * static_cast<std::size_t>(partHeight))
    {
        throw std::invalid_argument("the pixels do not fit the part's size");
    }
    // This checks the far corner; the near one is checked by Offset in the first round of the
    // loop, before anything is copied. A refused part therefore changes no pixel.
    Offset(x + partWidth - 1, y + partHeight - 1); // throws when the part is not inside
    for (int row = 0; row < partHeight; ++row)
    {
        std::copy_n(newPixels.data() + rowSize * static_cast<std::size_t>(row), rowSize,
                    pixels.data() + Offset(x, y + row));
    }
    Touch({y, y + partHeight});
}

void Texture::Touch(Rows rows)
{
    // An empty range means that nothing has changed, and its 0 must not pull the start down.
    // Otherwise the ranges are joined with the gap between them: rows 2 to 3 and 10 to 11 become 2
    // to 11.
    const bool isFirst = changedRows.first == changedRows.end;
    changedRows = isFirst ? rows
                          : Rows{std::min(changedRows.first, rows.first),
                                 std::max(changedRows.end, rows.end)};
    gpu.isOutdated = true;
}

Bytes Texture::ToPng() const
{
    Bytes file;
    const Bytes rows = Flipped(pixels.data(), width, height);
    stbi_write_png_to_func(&AppendBytes, &file, width, height, channels, rows.data(),
                           width * channels);
    return file;
}

Bytes Texture::ToJpeg(int quality) const
{
    Bytes file;
    const Bytes rows = Flipped(pixels.data(), width, height);
    // JPEG has no opacity, so the fourth channel is lost here.
    stbi_write_jpg_to_func(&AppendBytes, &file, width, height, channels, rows.data(),
                           std::clamp(quality, 1, 100));
    return file;
}

void Texture::SetWrap(TextureWrap newWrap)
{
    wrap = newWrap;
    // The pixels are the same, but the GPU's copy has to be renewed for the new wrapping, so all
    // rows count as changed.
    Touch({0, height});
}

RenderTexture::RenderTexture(int newWidth, int newHeight)
    : Texture(newWidth, newHeight, Colour::Black())
{
    SetWrap(TextureWrap::Clamp);
}

void RenderTexture::ReadBack()
{
    // Without a device the pixels stay as they were.
    if (GraphicsDevice* device = RenderSystem::CurrentDevice())
    {
        device->ReadBack(*this);
    }
}

} // namespace engine
