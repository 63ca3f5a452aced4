#include "framework/assets/AssetBundle.h"

#include <cstdint>
#include <optional>

/// A bundle file is a mark, its name, the number of files, and then name and content of each. Texts
/// and contents follow their length; numbers have four bytes, the lowest first.
namespace Stavix::Assets
{
namespace
{

constexpr std::string_view fileMark = "BUNDLE1\n";

std::map<std::string, std::weak_ptr<AssetBundle>, std::less<>> loadedBundles;

void AppendNumber(engine::Bytes& bytes, std::size_t number)
{
    for (int shift = 0; shift < 32; shift += 8)
    {
        bytes.push_back(static_cast<engine::Bytes::value_type>(number >> shift));
    }
}

void AppendBlock(engine::Bytes& bytes, engine::ByteView block)
{
    AppendNumber(bytes, block.size());
    bytes.insert(bytes.end(), block.begin(), block.end());
}

/// Takes pieces off the front of a bundle file. Where too few bytes are left there is none.
class Reader
{
public:
    explicit Reader(engine::ByteView newRest) : rest(newRest) {}

    std::optional<engine::ByteView> Take(std::size_t size)
    {
        if (size > rest.size())
        {
            return std::nullopt;
        }
        const engine::ByteView taken = rest.first(size);
        rest = rest.subspan(size);
        return taken;
    }

    std::optional<std::uint32_t> TakeNumber()
    {
        const std::optional<engine::ByteView> bytes = Take(4);
        if (!bytes)
        {
            return std::nullopt;
        }
        std::uint32_t number = 0;
        for (std::size_t index = 0; index < 4; ++index)
        {
            number |= static_cast<std::uint32_t>((*bytes)[index]) << (8 * index);
        }
        return number;
    }

    std::optional<engine::ByteView> TakeBlock()
    {
        const std::optional<std::uint32_t> size = TakeNumber();
        return size ? Take(*size) : std::nullopt;
    }

private:
    engine::ByteView rest;
};

} // namespace

AssetBundle::AssetBundle(std::string newName, Files newFiles)
    : name(std::move(newName)),
      files(std::move(newFiles))
{
}

engine::Bytes AssetBundle::Pack(std::string_view name, const Files& files)
{
    const engine::ByteView mark = engine::AsBytes(fileMark);
    engine::Bytes bytes(mark.begin(), mark.end());
    AppendBlock(bytes, engine::AsBytes(name));
    AppendNumber(bytes, files.size());
    for (const auto& [fileName, content] : files)
    {
        AppendBlock(bytes, engine::AsBytes(fileName));
        AppendBlock(bytes, content);
    }
    return bytes;
}

std::shared_ptr<AssetBundle> AssetBundle::Load(engine::ByteView bytes)
{
    Reader reader(bytes);
    const auto mark = reader.Take(fileMark.size());
    const auto name = mark && engine::AsText(*mark) == fileMark ? reader.TakeBlock() : std::nullopt;
    const auto count = name ? reader.TakeNumber() : std::nullopt;
    if (!count || FindLoaded(engine::AsText(*name)) != nullptr)
    {
        return nullptr;
    }
    Files files;
    for (std::uint32_t index = 0; index < *count; ++index)
    {
        const auto fileName = reader.TakeBlock();
        const auto content = reader.TakeBlock();
        if (!fileName || !content)
        {
            return nullptr;
        }
        files.emplace(engine::AsText(*fileName), engine::Bytes(content->begin(), content->end()));
    }
    const std::shared_ptr<AssetBundle> bundle(
        new AssetBundle(std::string(engine::AsText(*name)), std::move(files)));
    loadedBundles[bundle->name] = bundle;
    return bundle;
}

std::shared_ptr<AssetBundle> AssetBundle::FindLoaded(std::string_view name)
{
    const auto found = loadedBundles.find(name);
    return found != loadedBundles.end() ? found->second.lock() : nullptr;
}

const engine::Bytes* AssetBundle::File(std::string_view fileName) const
{
    const auto found = files.find(fileName);
    return found != files.end() ? &found->second : nullptr;
}

} // namespace Stavix::Assets
