#pragma once

#include <cstddef>
#include <string>
#include <string_view>

namespace Stavix
{

enum class TextCaseFormat
{
    Raw, ///< as it is
    UpperCase,
    LowerCase,
    SentenceCase,
    TitleCase
};

/// Letter case, and the direction that a text runs in.
class TextUtility
{
public:
    static std::string ToCase(std::string_view item, TextCaseFormat format);

    /// The same for texts of either direction: what shows a text lays it out itself.
    static std::string GetNonWrappedVisualStringFromBdiString(std::string_view text,
                                                              bool /*rightToLeft*/,
                                                              TextCaseFormat caseFormat)
    {
        return ToCase(text, caseFormat);
    }

    /// A capital at the start of each sentence, small letters after it. Blanks at both ends and
    /// sentences without letters vanish.
    static std::string ToSentenceCase(std::string_view item, char delimiter = '.');

    /// A capital at the start of each word, also behind a quote or bracket; small letters after it.
    static std::string ToTitleCase(std::string_view item);

    /// Whether a text has any letter of a script that runs from right to left.
    static bool IsAnyCharacterRightToLeft(std::string_view text);

    /// Whether one of its characters is such a letter; false behind the end.
    static bool IsCharacterRAndAlCat(std::string_view text, std::size_t positionInText);
};

} // namespace Stavix
