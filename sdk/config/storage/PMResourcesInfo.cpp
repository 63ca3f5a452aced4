/*
 * Writes the catalogue as plain lines and reads them back in the same order: the flag, the
 * version, the count, then four lines for a resource. Serialize and Deserialize must therefore
 * change together, along with the version text. A file with another version gives an empty
 * catalogue that keeps its flag.
 */
#include "sdk/config/storage/PMResourcesInfo.h"

#include "engine/core/Text.h"
#include "engine/files/Files.h"

using namespace engine;

namespace
{

constexpr const char* formatVersion = "version 2";

/// Hands out the lines of a file one by one.
class Lines
{
public:
    explicit Lines(const std::string& text) : lines(Split(text, "\n")) {}

    std::string Next()
    {
        if (next >= lines.size())
        {
            throw std::runtime_error("the catalogue ends too early");
        }
        return Trim(lines[next++], "\r");
    }

    int NextNumber()
    {
        const std::string line = Next();
        if (const std::optional<int> number = ParseInt(line))
        {
            return *number;
        }
        throw std::runtime_error("the catalogue has \"" + line + "\" in place of a number");
    }

private:
    std::vector<std::string> lines;
    std::size_t next = 0;
};

} // namespace

void PMResourcesInfo::Serialize(const std::string& path) const
{
    // With the flag set and no resources, the three lines are "1", "version 2" and "0".
    std::string text =
        Format("{0}\n{1}\n{2}\n", cacheOnlyOnDemand ? 1 : 0, formatVersion, resources.Size());
    for (const auto& [tag, resource] : resources)
    {
        // Type and place are stored as the numbers of their enums, so renumbering those would
        // change what existing files mean.
        text += Format("{0}\n{1}\n{2}\n{3}\n", tag, static_cast<int>(resource.type),
                       static_cast<int>(resource.place), resource.path);
    }
    WriteFile(path, text);
}

PMResourcesInfo PMResourcesInfo::Deserialize(const std::string& path)
{
    Lines lines(ReadTextFile(path));
    PMResourcesInfo info;
    // The flag is read before the version is compared, which is why it survives a change of
    // format.
    info.cacheOnlyOnDemand = lines.Next().starts_with('1');
    if (lines.Next() != formatVersion)
    {
        return info;
    }
    const int count = lines.NextNumber();
    for (int index = 0; index < count; ++index)
    {
        const std::string tag = lines.Next();
        const auto type = static_cast<PMNResourceType>(lines.NextNumber());
        const auto place = static_cast<PMNResourcePlace>(lines.NextNumber());
        if (!info.resources.Add(tag, {type, place, lines.Next()}))
        {
            throw std::runtime_error("the catalogue names \"" + tag + "\" twice");
        }
    }
    return info;
}
