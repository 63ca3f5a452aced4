/*
 * Changes the letter case of UTF-8 texts and detects characters that run from right to left.
 * ToCase hands sentence and title case to their own methods, which cut the text into pieces, pass
 * each to Capitalised and put the pieces together again with their separators. The direction
 * queries decode the text to UTF-32 and look characters up in a sorted table of ranges.
 */
#include "framework/utility/TextUtility.h"

#include "engine/core/Encoding.h"
#include "engine/core/Text.h"

#include <algorithm>
#include <iterator>
#include <stdexcept>

namespace Stavix
{
namespace
{

constexpr std::string_view blanks = " \t\n\v\f\r";

/// The characters that run from right to left, first and last of each range, in order.
constexpr struct
{
    char32_t first;
    char32_t last;
} rightToLeftRanges[] = {
    {0x05BE, 0x05BE},   {0x05C0, 0x05C0},   {0x05C3, 0x05C3},   {0x05C6, 0x05C6},
    {0x05D0, 0x05EA},   {0x05F0, 0x05F4},   {0x0608, 0x0608},   {0x060B, 0x060B},
    {0x060D, 0x060D},   {0x061B, 0x061B},   {0x061E, 0x064A},   {0x066D, 0x066F},
    {0x0671, 0x06D5},   {0x06E5, 0x06E6},   {0x06EE, 0x06EF},   {0x06FA, 0x070D},
    {0x0710, 0x0710},   {0x0712, 0x072F},   {0x074D, 0x07A5},   {0x07B1, 0x07B1},
    {0x07C0, 0x07EA},   {0x07F4, 0x07F5},   {0x07FA, 0x07FA},   {0x0800, 0x0815},
    {0x081A, 0x081A},   {0x0824, 0x0824},   {0x0828, 0x0828},   {0x0830, 0x083E},
    {0x0840, 0x0858},   {0x085E, 0x085E},   {0x200F, 0x200F},   {0xFB1D, 0xFB1D},
    {0xFB1F, 0xFB28},   {0xFB2A, 0xFB36},   {0xFB38, 0xFB3C},   {0xFB3E, 0xFB3E},
    {0xFB40, 0xFB41},   {0xFB43, 0xFB44},   {0xFB46, 0xFBC1},   {0xFBD3, 0xFD3D},
    {0xFD50, 0xFD8F},   {0xFD92, 0xFDC7},   {0xFDF0, 0xFDFC},   {0xFE70, 0xFE74},
    {0xFE76, 0xFEFC},   {0x10800, 0x10805}, {0x10808, 0x10808}, {0x1080A, 0x10835},
    {0x10837, 0x10838}, {0x1083C, 0x1083C}, {0x1083F, 0x10855}, {0x10857, 0x1085F},
    {0x10900, 0x1091B}, {0x10920, 0x10939}, {0x1093F, 0x1093F}, {0x10A00, 0x10A00},
    {0x10A10, 0x10A13}, {0x10A15, 0x10A17}, {0x10A19, 0x10A33}, {0x10A40, 0x10A47},
    {0x10A50, 0x10A58}, {0x10A60, 0x10A7F}, {0x10B00, 0x10B35}, {0x10B40, 0x10B55},
    {0x10B58, 0x10B72}, {0x10B78, 0x10B7F},
};

bool IsRightToLeft(char32_t character)
{
    // Finds the first range that does not end before the character; what remains is whether it has
    // begun. For 0x05D5 that is 0x05D0 to 0x05EA, a hit. For 0x05BF it is 0x05C0, which starts
    // later, so the answer is false.
    const auto range = std::lower_bound(
        std::begin(rightToLeftRanges), std::end(rightToLeftRanges), character,
        [](const auto& candidate, char32_t wanted) { return candidate.last < wanted; });
    return range != std::end(rightToLeftRanges) && character >= range->first;
}

/// Whether a word ends before this character: at blanks, quotes, brackets and the like.
bool EndsWord(char32_t character)
{
    const bool isLetterOrDigit = (character >= U'0' && character <= U'9') ||
                                 (character >= U'A' && character <= U'Z') ||
                                 (character >= U'a' && character <= U'z');
    const bool isForeignQuote =
        character == 0x00AB || character == 0x00BB || character == 0x2039 || character == 0x203A;
    const bool isForeignMark = (character >= 0x2010 && character <= 0x2027) ||
                               (character >= 0x3000 && character <= 0x301F) ||
                               character == 0x00A0 || character == 0x00A1 || character == 0x00BF;
    // Below 0x80 everything but letters and digits ends a word, so "well-known" becomes
    // "Well-Known". Characters from 0x80 on belong to the word unless listed above, which keeps
    // accented letters inside it.
    return (character < 0x80 && !isLetterOrDigit) || isForeignQuote || isForeignMark;
}

/// The text with its first letter as a capital and small letters after it.
std::string Capitalised(std::string_view text)
{
    // Cutting in UTF-32 keeps a first letter of several bytes whole.
    const std::u32string letters = engine::ToUtf32(text);
    const std::u32string_view all = letters;
    // The min matters for an empty text: substr(1) on it would throw std::out_of_range.
    return engine::ToUpper(engine::ToUtf8(all.substr(0, 1))) +
           engine::ToLower(engine::ToUtf8(all.substr(std::min<std::size_t>(1, all.size()))));
}

} // namespace

std::string TextUtility::ToCase(std::string_view item, TextCaseFormat format)
{
    switch (format)
    {
    case TextCaseFormat::Raw:
        return std::string(item);
    case TextCaseFormat::UpperCase:
        return engine::ToUpper(item);
    case TextCaseFormat::LowerCase:
        return engine::ToLower(item);
    case TextCaseFormat::SentenceCase:
        return ToSentenceCase(item);
    case TextCaseFormat::TitleCase:
        return ToTitleCase(item);
    }
    // Reached by a value that is none of the enumerators, for example one cast from a number.
    throw std::out_of_range("Unsupported TextCaseFormat");
}

// Traced with " hello. WORLD. ": trimmed to "hello. WORLD.", split into "hello", " WORLD" and an
// empty rest, which is dropped. The others become "Hello" and " World", and joining them and
// adding the last delimiter gives "Hello. World."
std::string TextUtility::ToSentenceCase(std::string_view item, char delimiter)
{
    const std::string end(1, delimiter);
    const std::string trimmed = engine::Trim(item);
    const bool endsWithDelimiter = trimmed.ends_with(delimiter);

    std::vector<std::string> sentences = engine::Split(trimmed, end);
    if (endsWithDelimiter)
    {
        sentences.pop_back(); // the nothing after the last one
    }
    for (std::string& sentence : sentences)
    {
        const std::size_t start = sentence.find_first_not_of(blanks);
        // The blanks before a sentence are kept, so the spacing after a delimiter survives. A
        // sentence of blanks alone becomes empty, but its delimiter stays: "a. .b" turns into
        // "A..B".
        sentence = start == sentence.npos
                       ? std::string()
                       : sentence.substr(0, start) + Capitalised(sentence.substr(start));
    }
    return engine::Join(sentences, end) + (endsWithDelimiter ? end : "");
}

std::string TextUtility::ToTitleCase(std::string_view item)
{
    constexpr std::u32string_view apostrophes = U"'\u2019";
    std::string title;
    std::u32string word;
    // Does no harm on an empty word, as happens between two separators in a row: it then adds
    // nothing.
    const auto endWord = [&] {
        title += Capitalised(engine::ToUtf8(word));
        word.clear();
    };
    for (const char32_t character : engine::ToUtf32(item))
    {
        // An apostrophe belongs to the word only once the word has begun: "don't" stays one word
        // and gives "Don't", while in "'tis" the leading mark is copied as a separator and "Tis"
        // follows.
        const bool isApostrophe = !word.empty() && apostrophes.find(character) != apostrophes.npos;
        if (EndsWord(character) && !isApostrophe)
        {
            endWord();
            title += engine::ToUtf8(std::u32string(1, character));
        }
        else
        {
            word += character;
        }
    }
    // The last word has no separator behind it to end it.
    endWord();
    return title;
}

bool TextUtility::IsAnyCharacterRightToLeft(std::string_view text)
{
    const std::u32string characters = engine::ToUtf32(text);
    return std::any_of(characters.begin(), characters.end(), &IsRightToLeft);
}

// The position counts characters, not bytes. The whole text is decoded on each call, so asking for
// one position after another in a long text is costly.
bool TextUtility::IsCharacterRAndAlCat(std::string_view text, std::size_t positionInText)
{
    const std::u32string characters = engine::ToUtf32(text);
    return positionInText < characters.size() && IsRightToLeft(characters[positionInText]);
}

} // namespace Stavix
