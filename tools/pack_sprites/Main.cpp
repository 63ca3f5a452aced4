// Packs pictures into an atlas: one PNG, and a JSON file that says where each picture is on it.
//
//   pack_sprites ATLAS PNG_FOLDER SVG...
//
// writes ATLAS.png and ATLAS.atlas.json. Each SVG file gives a sprite of its name; its picture has
// been drawn to PNG_FOLDER/NAME.png. The SVG's attribute data-border tells how far its corners
// reach when it is stretched: "left top right bottom" in pixels, or one number for all.

#include <nlohmann/json.hpp>
#include <pugixml.hpp>
#include <stb/stb_image.h>
#include <stb/stb_image_write.h>

#include <filesystem>
#include <fstream>
#include <iostream>

namespace
{

/// Pixels around each picture that repeat its edge, so that smaller copies of the atlas stay clean.
constexpr int padding = 4;

constexpr int smallestWidth = 128;
constexpr int largestSide = 4096;

struct Picture
{
    std::string name;
    std::array<int, 4> border = {}; ///< left, top, right, bottom
    int width = 0;
    int height = 0;
    std::vector<unsigned char> pixels; ///< red, green, blue, opacity; from the top
    int x = 0;
    int y = 0;
};

std::array<int, 4> ReadBorder(const std::string& svg)
{
    pugi::xml_document document;
    if (const pugi::xml_parse_result result = document.load_file(svg.c_str()); !result)
    {
        throw std::runtime_error(svg + ": " + result.description());
    }
    std::istringstream text(document.document_element().attribute("data-border").as_string());
    std::vector<int> numbers(std::istream_iterator<int>(text), {});
    if (!text.eof() || (numbers.size() != 0 && numbers.size() != 1 && numbers.size() != 4))
    {
        throw std::runtime_error(svg + ": data-border needs one number, or four");
    }
    numbers.resize(4, numbers.empty() ? 0 : numbers[0]);
    return {numbers[0], numbers[1], numbers[2], numbers[3]};
}

/// Gives transparent pixels the colour of their neighbours: smoothing mixes it in at the edges.
void SpreadColours(Picture& picture)
{
    constexpr int reach = 8;
    const int width = picture.width;
    std::vector<char> isKnown(picture.pixels.size() / 4);
    for (std::size_t index = 0; index < isKnown.size(); ++index)
    {
        isKnown[index] = picture.pixels[index * 4 + 3] != 0;
    }
    for (int step = 0; step < reach; ++step)
    {
        const std::vector<char> wasKnown = isKnown;
        for (int index = 0; index < static_cast<int>(isKnown.size()); ++index)
        {
            if (wasKnown[index])
            {
                continue;
            }
            const int x = index % width;
            const int neighbours[] = {x > 0 ? index - 1 : -1, x + 1 < width ? index + 1 : -1,
                                      index - width, index + width};
            for (const int neighbour : neighbours)
            {
                if (neighbour >= 0 && neighbour < static_cast<int>(wasKnown.size()) &&
                    wasKnown[neighbour])
                {
                    std::copy_n(&picture.pixels[neighbour * 4], 3, &picture.pixels[index * 4]);
                    isKnown[index] = true;
                    break;
                }
            }
        }
    }
}

Picture ReadPicture(const std::string& svg, const std::string& pngFolder)
{
    Picture picture;
    picture.name = std::filesystem::path(svg).stem();
    picture.border = ReadBorder(svg);

    const std::string png = pngFolder + "/" + picture.name + ".png";
    int channels = 0;
    stbi_uc* data = stbi_load(png.c_str(), &picture.width, &picture.height, &channels, 4);
    if (data == nullptr)
    {
        throw std::runtime_error(png + ": " + stbi_failure_reason());
    }
    picture.pixels.assign(data, data + std::size_t(4) * picture.width * picture.height);
    stbi_image_free(data);
    SpreadColours(picture);
    return picture;
}

/// Places the pictures in rows, the tallest first, and gives the height that they take.
int Arrange(std::vector<Picture>& pictures, int width)
{
    int x = 0;
    int y = 0;
    int rowHeight = 0;
    for (Picture& picture : pictures)
    {
        const int needed = picture.width + 2 * padding;
        if (needed > width)
        {
            return largestSide + 1;
        }
        if (x + needed > width)
        {
            x = 0;
            y += rowHeight;
            rowHeight = 0;
        }
        picture.x = x + padding;
        picture.y = y + padding;
        x += needed;
        rowHeight = std::max(rowHeight, picture.height + 2 * padding);
    }
    return y + rowHeight;
}

void WriteAtlas(const std::string& atlas, std::vector<Picture> pictures)
{
    std::stable_sort(pictures.begin(), pictures.end(),
                     [](const Picture& a, const Picture& b) { return a.height > b.height; });
    int width = smallestWidth;
    int height = Arrange(pictures, width);
    while (height > width && width < largestSide)
    {
        width *= 2;
        height = Arrange(pictures, width);
    }
    if (height > largestSide)
    {
        throw std::runtime_error(atlas + ": the pictures do not fit into one atlas");
    }
    width = 0; // what is left free at the right would only be unpacked in vain
    for (const Picture& picture : pictures)
    {
        width = std::max(width, picture.x + picture.width + padding);
    }

    std::vector<unsigned char> pixels(std::size_t(4) * width * height);
    for (const Picture& picture : pictures)
    {
        for (int row = -padding; row < picture.height + padding; ++row)
        {
            for (int column = -padding; column < picture.width + padding; ++column)
            {
                const int fromX = std::clamp(column, 0, picture.width - 1);
                const int fromY = std::clamp(row, 0, picture.height - 1);
                std::copy_n(
                    &picture.pixels[std::size_t(4) * (fromY * picture.width + fromX)], 4,
                    &pixels[std::size_t(4) * ((picture.y + row) * width + picture.x + column)]);
            }
        }
    }
    if (stbi_write_png((atlas + ".png").c_str(), width, height, 4, pixels.data(), 4 * width) == 0)
    {
        throw std::runtime_error(atlas + ".png cannot be written");
    }

    std::sort(pictures.begin(), pictures.end(),
              [](const Picture& a, const Picture& b) { return a.name < b.name; });
    nlohmann::ordered_json frames = nlohmann::ordered_json::array();
    for (const Picture& picture : pictures)
    {
        frames.push_back({{"name", picture.name},
                          {"area", {picture.x, picture.y, picture.width, picture.height}},
                          {"border", picture.border}});
    }
    std::ofstream file(atlas + ".atlas.json");
    file << nlohmann::ordered_json{{"width", width}, {"height", height}, {"frames", frames}}.dump(1)
         << '\n';
    if (!file.flush())
    {
        throw std::runtime_error(atlas + ".atlas.json cannot be written");
    }
}

} // namespace

int main(int count, char** arguments)
{
    if (count < 4)
    {
        std::cerr << "usage: pack_sprites ATLAS PNG_FOLDER SVG...\n";
        return 2;
    }
    try
    {
        std::vector<Picture> pictures;
        for (int index = 3; index < count; ++index)
        {
            pictures.push_back(ReadPicture(arguments[index], arguments[2]));
        }
        WriteAtlas(arguments[1], std::move(pictures));
        return 0;
    }
    catch (const std::exception& error)
    {
        std::cerr << "pack_sprites: " << error.what() << '\n';
        return 1;
    }
}
