#include "engine/sprites/SpriteAtlas.h"

#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "engine/files/Json.h"
#include "engine/render/Texture.h"

#include <algorithm>
#include <set>

namespace engine
{

namespace
{

constexpr std::string_view interfaceAtlas = "Sprites/Interface";
constexpr std::string_view extension = ".atlas.json";

/// The four numbers of a member, which must be whole and not negative.
std::array<int, 4> FourNumbers(const JsonValue& json)
{
    const JsonValue::Items& items = json.Array();
    std::array<int, 4> numbers = {};
    if (items.size() != numbers.size())
    {
        throw json.Error("four numbers are needed");
    }
    for (std::size_t index = 0; index < numbers.size(); ++index)
    {
        numbers[index] = items[index].Int();
        if (numbers[index] < 0)
        {
            throw items[index].Error("a negative number");
        }
    }
    return numbers;
}

// Throws when a member is wrong. The corner is turned over in height: a frame 20 high that lies 10
// below the top of an atlas 256 high gets corner.y = 256 - 10 - 20 = 226.
SpriteFrame ReadFrame(const JsonValue& json, const std::shared_ptr<AtlasPicture>& atlas)
{
    const auto [x, y, width, height] = FourNumbers(json.At("area"));
    // The size is tested before the position, so the subtractions cannot go below 0. Comparing x
    // with the room that is left, instead of x + width with the atlas, keeps large numbers from
    // overflowing.
    if (width == 0 || height == 0 || width > atlas->width || height > atlas->height ||
        x > atlas->width - width || y > atlas->height - height)
    {
        throw json.Error("the area lies outside of the atlas");
    }
    const auto [left, top, right, bottom] = FourNumbers(json.At("border"));

    SpriteFrame frame;
    frame.name = json.At("name").Text();
    frame.size = {static_cast<float>(width), static_cast<float>(height)};
    frame.insets = {static_cast<float>(left), static_cast<float>(top), static_cast<float>(right),
                    static_cast<float>(bottom)};
    frame.atlas = atlas;
    // The file counts from the top, textures count from the bottom.
    frame.corner = {static_cast<float>(x), static_cast<float>(atlas->height - y - height)};
    return frame;
}

/// What stands in for a missing picture.
Texture MakeChessboard(int width, int height)
{
    constexpr int square = 16;
    Texture picture(width, height);
    for (int y = 0; y < height; ++y)
    {
        for (int x = 0; x < width; ++x)
        {
            // Whole division numbers the squares: pixel (20, 5) lies in square (1, 0), whose sum
            // is odd, so it is black.
            const bool isPink = (x / square + y / square) % 2 == 0;
            picture.SetPixel(x, y, isPink ? Colour{1.0f, 0.0f, 1.0f, 1.0f} : Colour::Black());
        }
    }
    return picture;
}

/// The frame that stands in for a missing one. Its atlas has no file.
const SpriteFrame& StandIn()
{
    constexpr int size = 64;
    // Made at the first call and never deleted, so that references to it hold until the program
    // ends.
    static const auto* frame = new SpriteFrame{
        "missing", {size, size}, {}, std::make_shared<AtlasPicture>("", size, size), {}};
    return *frame;
}

/// Logs each missing frame once.
const SpriteFrame& ReportMissing(const Ref<SpriteAtlas>& atlas, const std::string& frame)
{
    static auto* reported = new std::set<std::string>;
    // The text is also the key that keeps an error from being logged twice. Without an atlas it
    // leaves out the frame, so a missing atlas gives one error however many frames are asked for.
    const std::string text = atlas != nullptr
                                 ? "the atlas " + atlas->Name() + " has no frame " + frame
                                 : "the atlas " + std::string(interfaceAtlas) + " is missing";
    if (reported->insert(text).second)
    {
        LogError(text);
    }
    return StandIn();
}

} // namespace

Ref<SpriteAtlas> SpriteAtlas::Default()
{
    return Resources::Load<SpriteAtlas>(interfaceAtlas);
}

AtlasPicture::AtlasPicture(std::string newFile, int newWidth, int newHeight)
    : width(newWidth),
      height(newHeight),
      file(std::move(newFile))
{
}

const TextureArea& AtlasPicture::Place()
{
    // After a failed load the chessboard has its place here as well, so the file is not tried
    // again.
    if (place.texture != nullptr)
    {
        return place;
    }
    std::unique_ptr<Texture> picture;
    if (!file.empty())
    {
        try
        {
            picture = Texture::FromBytes(ReadFile(file));
        }
        catch (const std::exception& error)
        {
            LogError("cannot load " + file + ": " + error.what());
        }
    }
    // The frames were checked and measured by the size in the description; in a picture of another
    // size their areas would not fit.
    if (picture == nullptr || picture->Width() != width || picture->Height() != height)
    {
        picture = std::make_unique<Texture>(MakeChessboard(width, height));
    }
    place = SpriteSheet::Add(width, height, picture->Pixels());
    return place;
}

// Converts pixels of the atlas to the units of its area on the texture. If 256 pixels take a width
// of 0.25 from x 0.5 on, one pixel is 1/1024, and a corner.x of 64 comes to 0.5 + 0.0625 = 0.5625.
TextureArea SpriteFrame::Picture() const
{
    const TextureArea& whole = atlas->Place();
    const float pixelWidth = whole.area.width / static_cast<float>(atlas->width);
    const float pixelHeight = whole.area.height / static_cast<float>(atlas->height);
    return {whole.texture,
            {whole.area.x + corner.x * pixelWidth, whole.area.y + corner.y * pixelHeight,
             size.x * pixelWidth, size.y * pixelHeight}};
}

std::unique_ptr<SpriteAtlas> SpriteAtlas::Read(const std::string& file)
{
    const JsonValue json = ReadJsonFile(file);
    const JsonValue& width = json.At("width");
    const JsonValue& height = json.At("height");
    constexpr int largestSide = 8192;
    if (width.Int() < 1 || height.Int() < 1 || width.Int() > largestSide ||
        height.Int() > largestSide)
    {
        throw width.Error("no atlas has this size");
    }
    // The file name must end in the extension, which is cut off by its length alone:
    // "Menu.atlas.json" becomes "Menu.png".
    const std::string picture = file.substr(0, file.size() - extension.size()) + ".png";
    const auto atlas = std::make_shared<AtlasPicture>(picture, width.Int(), height.Int());

    std::vector<SpriteFrame> frames;
    // A single bad frame throws out of this loop, and no atlas is made at all.
    for (const JsonValue& frame : json.At("frames").Array())
    {
        frames.push_back(ReadFrame(frame, atlas));
    }
    return std::make_unique<SpriteAtlas>(std::move(frames));
}

// Searches in list order, so the first of several equal names is found. The pointer leads into
// this atlas and must not outlive it.
const SpriteFrame* SpriteAtlas::Find(std::string_view frameName) const
{
    const auto found = std::find_if(frames.begin(), frames.end(), [&](const SpriteFrame& frame) {
        return frame.name == frameName;
    });
    return found != frames.end() ? &*found : nullptr;
}

const SpriteFrame& SpriteAtlas::FrameOf(const Ref<SpriteAtlas>& atlas, std::string_view frameName)
{
    const Ref<SpriteAtlas> chosen = atlas != nullptr ? atlas : Default();
    const SpriteFrame* frame = chosen != nullptr ? chosen->Find(frameName) : nullptr;
    // The quotes set a name apart from a number in the log, so that a frame named 3 and the frame
    // number 3 are separate errors.
    return frame != nullptr ? *frame : ReportMissing(chosen, "\"" + std::string(frameName) + "\"");
}

const SpriteFrame& SpriteAtlas::FrameOf(const Ref<SpriteAtlas>& atlas, int index)
{
    const Ref<SpriteAtlas> chosen = atlas != nullptr ? atlas : Default();
    const std::size_t place = static_cast<std::size_t>(index);
    return chosen != nullptr && place < chosen->frames.size()
               ? chosen->frames[place]
               : ReportMissing(chosen, std::to_string(index));
}

} // namespace engine
