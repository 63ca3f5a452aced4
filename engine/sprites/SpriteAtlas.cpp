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

constexpr std::string_view defaultPath = "Sprites/Interface";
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

SpriteFrame ReadFrame(const JsonValue& json, const TextureArea& atlas, int atlasWidth,
                      int atlasHeight)
{
    const auto [x, y, width, height] = FourNumbers(json.At("area"));
    if (width == 0 || height == 0 || width > atlasWidth || height > atlasHeight ||
        x > atlasWidth - width || y > atlasHeight - height)
    {
        throw json.Error("the area lies outside of the atlas");
    }
    const auto [left, top, right, bottom] = FourNumbers(json.At("border"));

    SpriteFrame frame;
    frame.name = json.At("name").Text();
    frame.size = {static_cast<float>(width), static_cast<float>(height)};
    frame.insets = {static_cast<float>(left), static_cast<float>(top), static_cast<float>(right),
                    static_cast<float>(bottom)};

    // The file counts from the top, textures count from the bottom.
    const float pixelWidth = atlas.area.width / static_cast<float>(atlasWidth);
    const float pixelHeight = atlas.area.height / static_cast<float>(atlasHeight);
    frame.picture.texture = atlas.texture;
    frame.picture.area = {atlas.area.x + static_cast<float>(x) * pixelWidth,
                          atlas.area.y + static_cast<float>(atlasHeight - y - height) * pixelHeight,
                          frame.size.x * pixelWidth, frame.size.y * pixelHeight};
    return frame;
}

const SpriteFrame& StandIn()
{
    static const SpriteFrame* frame = [] {
        constexpr int size = 64;
        constexpr int square = 16;
        Texture picture(size, size);
        for (int y = 0; y < size; ++y)
        {
            for (int x = 0; x < size; ++x)
            {
                const bool isPink = (x / square + y / square) % 2 == 0;
                picture.SetPixel(x, y, isPink ? Colour{1.0f, 0.0f, 1.0f, 1.0f} : Colour::Black());
            }
        }
        return new SpriteFrame{
            "missing", SpriteSheet::Add(size, size, picture.Pixels()), {size, size}, {}};
    }();
    return *frame;
}

/// Logs each missing frame once.
const SpriteFrame& ReportMissing(const Ref<SpriteAtlas>& atlas, const std::string& frame)
{
    static auto* reported = new std::set<std::string>;
    const std::string text = atlas != nullptr
                                 ? "the atlas " + atlas->Name() + " has no frame " + frame
                                 : "the atlas " + std::string(defaultPath) + " is missing";
    if (reported->insert(text).second)
    {
        LogError(text);
    }
    return StandIn();
}

} // namespace

Ref<SpriteAtlas> SpriteAtlas::Default()
{
    return Resources::Load<SpriteAtlas>(defaultPath);
}

std::unique_ptr<SpriteAtlas> SpriteAtlas::Read(const std::string& file)
{
    const JsonValue json = ReadJsonFile(file);
    const std::string picture = file.substr(0, file.size() - extension.size()) + ".png";
    const std::unique_ptr<Texture> texture = Texture::FromBytes(ReadFile(picture));
    const TextureArea place =
        SpriteSheet::Add(texture->Width(), texture->Height(), texture->Pixels());

    std::vector<SpriteFrame> frames;
    for (const JsonValue& frame : json.At("frames").Array())
    {
        frames.push_back(ReadFrame(frame, place, texture->Width(), texture->Height()));
    }
    return std::make_unique<SpriteAtlas>(std::move(frames));
}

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
