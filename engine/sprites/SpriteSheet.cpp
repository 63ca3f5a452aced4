/*
 * Packs small pictures into large shared textures and keeps one material for each texture. Add
 * asks the sheets in turn for a free spot, makes a new sheet when none has one, copies the pixels
 * and returns the spot in texture coordinates. A spot is never given back, so sheets only fill up.
 * The lists of sheets and materials are made on first use and kept until the program ends.
 */
#include "engine/sprites/SpriteSheet.h"

#include "engine/render/Material.h"
#include "engine/render/Texture.h"

#include <map>

namespace engine
{

namespace
{

constexpr int sheetSize = 2048;
constexpr int channels = 4;

/// Free pixels between two pictures.
constexpr int gap = 1;

struct Spot
{
    int x = 0;
    int y = 0;
    bool isFree = false;
};

/// A texture that is filled in rows.
class Sheet
{
public:
    explicit Sheet(int size) : texture(size, size, Colour::Clear())
    {
        texture.SetName("Sprites");
        texture.SetWrap(TextureWrap::Clamp);
    }

    /// Takes a place of this size, where there is one.
    Spot Take(int width, int height)
    {
        Row* best = nullptr;
        for (Row& row : rows)
        {
            // The gap isn't counted here, so a picture may end exactly at the sheet's edge.
            const bool fits = height <= row.height && row.used + width <= texture.Width();
            if (fits && (best == nullptr || row.height < best->height))
            {
                best = &row;
            }
        }
        // A low picture in a high row wastes room: better begin a new row while there is space.
        const bool isWasteful = best != nullptr && best->height > height + height / 2;
        // For a height of 20, a row of 32 is wasteful, as it exceeds 30, while a row of 30 is not.
        // Without space for a new row, the wasteful one is used after all.
        if ((best == nullptr || isWasteful) && top + height <= texture.Height() &&
            width <= texture.Width())
        {
            best = &rows.emplace_back(Row{top, height, 0});
            top += height + gap;
        }
        if (best == nullptr)
        {
            return {};
        }
        const int x = best->used;
        best->used += width + gap;
        return {x, best->bottom, true};
    }

    Texture texture;

private:
    struct Row
    {
        int bottom;
        int height;
        int used;
    };

    std::vector<Row> rows;
    int top = 0;
};

// Sheets are held by pointer because the returned areas refer to the texture inside them: it must
// not move when the list grows.
std::vector<std::unique_ptr<Sheet>>& Sheets()
{
    static auto* sheets = new std::vector<std::unique_ptr<Sheet>>;
    return *sheets;
}

} // namespace

TextureArea SpriteSheet::Add(int width, int height, ByteView pixels)
{
    Sheet* sheet = nullptr;
    Spot spot;
    for (const std::unique_ptr<Sheet>& candidate : Sheets())
    {
        spot = candidate->Take(width, height);
        if (spot.isFree)
        {
            sheet = candidate.get();
            break;
        }
    }
    if (sheet == nullptr)
    {
        // A picture larger than the usual size gets a sheet as large as its longer side, so that
        // the Take below finds room.
        const int size = std::max({sheetSize, width, height});
        sheet = Sheets().emplace_back(std::make_unique<Sheet>(size)).get();
        spot = sheet->Take(width, height);
    }

    sheet->texture.SetPixels(spot.x, spot.y, width, height, pixels);
    // Sheets are square, so the width serves for both axes: 64 pixels of 2048 become 0.03125.
    const float size = static_cast<float>(sheet->texture.Width());
    return {&sheet->texture,
            {static_cast<float>(spot.x) / size, static_cast<float>(spot.y) / size,
             static_cast<float>(width) / size, static_cast<float>(height) / size}};
}

Ref<Material> SpriteSheet::MaterialFor(const Ref<Texture>& texture)
{
    static auto* materials = new std::map<const Texture*, std::unique_ptr<Material>>;
    std::unique_ptr<Material>& material = (*materials)[texture.Get()];
    // The key is a bare address, so a material found under it is used only if it still shows this
    // very texture.
    if (material == nullptr || material->MainTexture() != texture)
    {
        material = std::make_unique<Material>("Sprite");
        material->SetName("Sprite");
        material->SetMainTexture(texture);
    }
    return material.get();
}

const TextureArea& SpriteSheet::White()
{
    // Made once, at the first call. The area has no extent, so every corner of a box reads the
    // same white point.
    static const TextureArea* white = [] {
        constexpr int size = 8;
        const Bytes pixels(std::size_t(size) * size * channels, 255);
        auto* area = new TextureArea(Add(size, size, pixels));
        // Its middle alone, so that no smoothing reaches its neighbours.
        area->area = {area->area.x + area->area.width * 0.5f,
                      area->area.y + area->area.height * 0.5f, 0.0f, 0.0f};
        return area;
    }();
    return *white;
}

} // namespace engine
