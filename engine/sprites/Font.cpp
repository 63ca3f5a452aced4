/*
 * Reads a font file with stb_truetype and draws its letters as distance pictures into the shared
 * sprite sheet. The constructor checks the file and takes its measures; Draw fills a cache by
 * glyph, starting with the common letters at the first call. A font without a file has no info,
 * and each method that needs it then falls back to fixed values or glyph 0.
 */
#include "engine/sprites/Font.h"

#include "engine/core/Log.h"

#include <stb/stb_truetype.h>

#include <stdexcept>

namespace engine
{

namespace
{

/// The size in which letters are drawn, pixels.
constexpr float drawnSize = 56.0f;

/// How many pixels around a letter know their distance from it.
constexpr int drawnReach = 8;

// The byte on the outline itself. It changes by 128 / 8 = 16 for each pixel, so it reaches 0 just
// 8 pixels outside.
constexpr unsigned char outlineByte = 128;

constexpr std::string_view defaultFont = "Fonts/Quicksand-Bold";

// Font files store the highest byte first: the bytes 1 and 2 give 258. The caller makes sure that
// the place lies within the file.
std::size_t NumberAt(const Bytes& file, std::size_t place, int length)
{
    std::size_t number = 0;
    for (int index = 0; index < length; ++index, ++place)
    {
        number = number << 8 | file[place];
    }
    return number;
}

/// The sum of a table's numbers of 4 bytes, which its record holds as well. That of the whole file
/// stands in the table "head", which counts without it.
std::uint32_t SumOf(const Bytes& file, std::size_t table, std::size_t length, bool isHead)
{
    std::uint32_t sum = 0;
    for (std::size_t index = 0; index < length; ++index)
    {
        const bool isSumOfFile = isHead && index / 4 == 2;
        // The shifts are 24, 16, 8 and 0 within each group of four; a last group that is too short
        // counts as if filled up with zeros. The sum wraps at 32 bits, as the format wants.
        sum += isSumOfFile ? 0u : std::uint32_t{file[table + index]} << (24 - index % 4 * 8);
    }
    return sum;
}

/// Where the first font of a file begins; -1 when it is damaged. The libraries that draw letters
/// trust all that stands in its tables.
int FindWholeFont(const Bytes& file)
{
    constexpr std::size_t smallestFont = 256;
    const int start =
        file.size() >= smallestFont ? stbtt_GetFontOffsetForIndex(file.data(), 0) : -1;
    constexpr std::size_t recordSize = 16;
    const std::size_t records = static_cast<std::size_t>(start) + 12; // behind the header
    // A negative start must be ruled out first, since the sum above has wrapped for it.
    if (start < 0 || records > file.size())
    {
        return -1;
    }
    // The header holds the number of tables 4 bytes after the start: with 10 tables from byte 0
    // the records end at 12 + 10 * 16 = 172.
    const std::size_t end = records + NumberAt(file, records - 8, 2) * recordSize;
    if (end > file.size())
    {
        return -1;
    }
    for (std::size_t record = records; record < end; record += recordSize)
    {
        const std::size_t table = NumberAt(file, record + 8, 4);
        const std::size_t length = NumberAt(file, record + 12, 4);
        const bool isHead = NumberAt(file, record, 4) == 0x68656164; // "head"
        // The range is tested before the sum, because SumOf reads without looking at the file's
        // end.
        if (length == 0 || table + length > file.size() ||
            SumOf(file, table, length, isHead) != NumberAt(file, record + 4, 4))
        {
            return -1;
        }
    }
    return start;
}

} // namespace

// About 0.502 / 8 * 56 = 3.51 per letter size.
const float Font::opacitySlope =
    static_cast<float>(outlineByte) / 255.0f / static_cast<float>(drawnReach) * drawnSize;
const float Font::reach = static_cast<float>(drawnReach) / drawnSize;

Font::Font() = default;
// Defined here because the header only declares stbtt_fontinfo, and unique_ptr needs the whole
// type to delete it.
Font::~Font() = default;

Font::Font(Bytes newFile) : file(std::move(newFile)), info(std::make_unique<stbtt_fontinfo>())
{
    const int start = FindWholeFont(file);
    // The info keeps a pointer into the file's bytes, so these must stay unchanged as long as the
    // font lives.
    if (start < 0 || stbtt_InitFont(info.get(), file.data(), start) == 0)
    {
        throw std::runtime_error("this is no whole TrueType or OpenType font");
    }
    // Makes one em 1 letter size: with 1000 units to the em, a width of 600 becomes 0.6.
    unit = stbtt_ScaleForMappingEmToPixels(info.get(), 1.0f);
    int up = 0;
    int down = 0;
    int between = 0;
    stbtt_GetFontVMetrics(info.get(), &up, &down, &between);
    ascent = static_cast<float>(up) * unit;
    // The library counts downwards as negative, hence the sign here and the subtraction below.
    descent = static_cast<float>(-down) * unit;
    lineHeight = static_cast<float>(up - down + between) * unit;
}

Font& Font::Default()
{
    static Font* font = [] {
        const Ref<Font> loaded = Resources::Load<Font>(defaultFont);
        if (loaded == nullptr)
        {
            LogError("the font " + std::string(defaultFont) + " is missing");
        }
        return loaded != nullptr ? loaded.Get() : new Font;
    }();
    return *font;
}

int Font::GlyphOf(char32_t character) const
{
    // The library gives 0 for a character that the font lacks; HasCharacter relies on that.
    return info != nullptr ? stbtt_FindGlyphIndex(info.get(), static_cast<int>(character)) : 0;
}

bool Font::HasCharacter(char32_t character) const
{
    return GlyphOf(character) != 0;
}

float Font::Advance(char32_t character, char32_t next) const
{
    if (info == nullptr)
    {
        return 0.6f;
    }
    const int glyph = GlyphOf(character);
    int advance = 0;
    stbtt_GetGlyphHMetrics(info.get(), glyph, &advance, nullptr);
    const int closer = next != 0 ? stbtt_GetGlyphKernAdvance(info.get(), glyph, GlyphOf(next)) : 0;
    return static_cast<float>(advance + closer) * unit;
}

void Font::DrawCommonLetters()
{
    for (char32_t character = U' '; character <= U'~'; ++character)
    {
        const int glyph = GlyphOf(character);
        letters.emplace(glyph, MakeLetter(glyph));
    }
}

const Letter& Font::Draw(char32_t character)
{
    // All at once: every change of the sheet sends it to the graphics device again.
    if (letters.empty())
    {
        DrawCommonLetters();
    }
    const int glyph = GlyphOf(character);
    const auto known = letters.find(glyph);
    // References into an unordered_map survive later insertions, so letters handed out earlier
    // stay valid.
    return known != letters.end() ? known->second
                                  : letters.emplace(glyph, MakeLetter(glyph)).first->second;
}

Letter Font::MakeLetter(int glyph) const
{
    if (info == nullptr)
    {
        return {SpriteSheet::White(), {0.05f, 0.0f, 0.5f, 0.7f}};
    }
    int width = 0;
    int height = 0;
    int left = 0;
    int top = 0;
    const std::unique_ptr<unsigned char, void (*)(unsigned char*)> distances(
        stbtt_GetGlyphSDF(info.get(), unit * drawnSize, glyph, drawnReach, outlineByte,
                          static_cast<float>(outlineByte) / drawnReach, &width, &height, &left,
                          &top),
        [](unsigned char* memory) { stbtt_FreeSDF(memory, nullptr); });
    // Glyphs without ink, such as the space, have no distances; their empty letter is cached like
    // the others.
    if (distances == nullptr)
    {
        return {};
    }

    // White, with the distance as opacity; textures begin at the bottom.
    Bytes pixels(std::size_t(4) * width * height, 255);
    for (int y = 0; y < height; ++y)
    {
        for (int x = 0; x < width; ++x)
        {
            // The library's rows run from the top: with a height of 3, row 0 goes to row 2.
            pixels[std::size_t(4) * ((height - 1 - y) * width + x) + 3] =
                distances.get()[y * width + x];
        }
    }
    const auto size = [](int pixelCount) { return static_cast<float>(pixelCount) / drawnSize; };
    return {SpriteSheet::Add(width, height, pixels),
            {size(left), size(-top - height), size(width), size(height)}};
}

} // namespace engine
