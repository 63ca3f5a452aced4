/*
 * Reads version numbers from text and writes them back; parts that the text leaves out stay
 * `missing` both ways, so 1.2 does not turn into 1.2.0.
 */
#include "engine/core/Version.h"

#include "engine/core/Text.h"

namespace engine
{

std::optional<Version> Version::Parse(std::string_view text)
{
    const std::vector<std::string> pieces = Split(text, ".");
    Version version;
    if (pieces.size() < 2 || pieces.size() > version.parts.size())
    {
        return std::nullopt;
    }
    for (size_t i = 0; i < pieces.size(); ++i)
    {
        const std::optional<int> part = ParseInt(pieces[i]);
        // Refusing negative numbers also keeps -1 free as the mark of a missing part.
        if (!part || *part < 0)
        {
            return std::nullopt;
        }
        version.parts[i] = *part;
    }
    return version;
}

std::string ToText(const Version& version)
{
    std::string text;
    for (const int part : version.parts)
    {
        if (part != Version::missing)
        {
            text += (text.empty() ? "" : ".") + std::to_string(part);
        }
    }
    return text;
}

} // namespace engine
