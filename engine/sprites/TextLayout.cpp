/*
 * Breaks a text into lines and gives each letter its place. LayOutText first measures the letters,
 * then has BreakEvenly choose the lines, and at last sets pen positions from the alignment. The
 * steps share one list of letters, and lines are only ranges of indices in it, so no letter is
 * added or dropped on the way. Blanks at a line's end stay in its range but don't count in its
 * width.
 */
#include "engine/sprites/TextLayout.h"

#include "engine/core/Encoding.h"
#include "engine/core/TypeBuilder.h"
#include "engine/sprites/Font.h"

#include <algorithm>

namespace engine
{

namespace
{

bool IsBlank(char32_t character)
{
    return character == U' ' || character == U'\t';
}

/// The letters of a text with their widths, not placed yet.
std::vector<TextLayout::Place> MeasureLetters(std::string_view text, const Font& font,
                                              const TextStyle& style)
{
    const std::u32string characters = ToUtf32(text);
    std::vector<TextLayout::Place> letters;
    letters.reserve(characters.size());
    std::size_t position = 0;
    for (std::size_t index = 0; index < characters.size(); ++index)
    {
        TextLayout::Place letter;
        letter.character = characters[index];
        letter.position = position;
        if (letter.character == U'\n' && !style.isMultiLine)
        {
            // Only the stored character changes; the position still points to the line break's
            // byte in the text.
            letter.character = U' ';
        }
        // A line break keeps the width 0, so it takes no room on its line.
        if (letter.character != U'\n')
        {
            const char32_t next = index + 1 < characters.size() ? characters[index + 1] : 0;
            letter.width = font.Advance(letter.character, next) * style.size + style.letterSpacing;
        }
        letters.push_back(letter);

        // In UTF-8 the bytes after the first of a character have the form 10xxxxxx. The loop below
        // steps over one byte at least and then over these: in "aéb" the letters have the
        // positions 0, 1 and 3.
        const auto continues = [&] {
            return position < text.size() &&
                   (static_cast<unsigned char>(text[position]) & 0xC0) == 0x80;
        };
        do
        {
            ++position;
        } while (continues());
    }
    return letters;
}

/// Where the line that begins here ends: behind its last letter. A line is broken behind a blank,
/// or inside a word that is wider than a whole line.
std::size_t FindLineEnd(const std::vector<TextLayout::Place>& letters, std::size_t begin,
                        float maxWidth)
{
    float width = 0.0f;
    std::size_t lastBreak = begin;
    for (std::size_t index = begin; index < letters.size(); ++index)
    {
        const TextLayout::Place& letter = letters[index];
        if (letter.character == U'\n')
        {
            return index + 1;
        }
        width += letter.width;
        if (IsBlank(letter.character))
        {
            lastBreak = index + 1; // a blank may hang over the edge
        }
        else if (maxWidth > 0.0f && width > maxWidth && index > begin)
        {
            // With letters 1 wide and a limit of 4, "ab cd" is too wide at d and breaks behind the
            // blank, at index 3. Without a blank the line ends before the letter that is too wide.
            // The first letter is always accepted, so each line moves on even if the limit is
            // narrower than a letter.
            return lastBreak > begin ? lastBreak : index;
        }
    }
    return letters.size();
}

/// The width of a line without the blanks at its end.
float VisibleWidth(const std::vector<TextLayout::Place>& letters, std::size_t begin,
                   std::size_t end)
{
    while (end > begin &&
           (IsBlank(letters[end - 1].character) || letters[end - 1].character == U'\n'))
    {
        --end;
    }
    float width = 0.0f;
    for (std::size_t index = begin; index < end; ++index)
    {
        width += letters[index].width;
    }
    return width;
}

// The letters from begin up to, but not including, end. The next line begins at this end.
struct Line
{
    std::size_t begin;
    std::size_t end;
    float width;
};

std::vector<Line> BreakLines(const std::vector<TextLayout::Place>& letters, float maxWidth)
{
    std::vector<Line> lines;
    std::size_t begin = 0;
    // The body runs once even for an empty text, so there is always at least one line, on which
    // LayOutText relies when it subtracts 1 from their number.
    do
    {
        const std::size_t end = FindLineEnd(letters, begin, maxWidth);
        lines.push_back({begin, end, VisibleWidth(letters, begin, end)});
        begin = end;
    } while (begin < letters.size());
    return lines;
}

// No narrower limit can keep all words whole, which makes this the lower bound of the search in
// BreakEvenly.
float WidthOfLongestWord(const std::vector<TextLayout::Place>& letters)
{
    float longest = 0.0f;
    float width = 0.0f;
    for (const TextLayout::Place& letter : letters)
    {
        const bool isBetweenWords = IsBlank(letter.character) || letter.character == U'\n';
        width = isBetweenWords ? 0.0f : width + letter.width;
        longest = std::max(longest, width);
    }
    return longest;
}

bool BeginsSentence(const std::vector<TextLayout::Place>& letters, std::size_t index)
{
    constexpr std::u32string_view ends = U".!?";
    // Two letters before the index are looked at, hence the first condition. In "Hi! Go" the G at
    // index 4 follows a blank and an exclamation mark.
    return index > 1 && letters[index - 1].character == U' ' &&
           ends.find(letters[index - 2].character) != ends.npos;
}

/// Two lines with whole sentences; none where these are too long for that.
std::vector<Line> BreakBetweenSentences(const std::vector<TextLayout::Place>& letters,
                                        float maxWidth)
{
    for (std::size_t begin = 0; begin < letters.size(); ++begin)
    {
        if (BeginsSentence(letters, begin))
        {
            const Line first{0, begin, VisibleWidth(letters, 0, begin)};
            const Line second{begin, letters.size(), VisibleWidth(letters, begin, letters.size())};
            // The first split at which both halves fit wins, not the most even one.
            if (first.width <= maxWidth && second.width <= maxWidth)
            {
                return {first, second};
            }
        }
    }
    return {};
}

/// A line for each of two sentences, or else lines that are about equally long, so that no last
/// word stands alone: as few as fit, and as narrow as that number allows.
std::vector<Line> BreakEvenly(const std::vector<TextLayout::Place>& letters, float maxWidth)
{
    std::vector<Line> lines = BreakLines(letters, maxWidth);
    float tooNarrow = WidthOfLongestWord(letters);
    // There is nothing to even out without a limit or with a single line, and no room to search
    // when the longest word already fills the limit.
    if (maxWidth <= 0.0f || lines.size() < 2 || tooNarrow >= maxWidth)
    {
        return lines;
    }
    // A text with line breaks of its own is not split by sentences, as the two lines made there
    // would ignore these breaks.
    const bool hasOwnLines = std::ranges::count(letters, U'\n', &TextLayout::Place::character) > 0;
    if (lines.size() == 2 && !hasOwnLines)
    {
        if (std::vector<Line> sentences = BreakBetweenSentences(letters, maxWidth);
            !sentences.empty())
        {
            return sentences;
        }
    }
    constexpr int attempts = 8; // each halves what is left to try
    for (int attempt = 0; attempt < attempts; ++attempt)
    {
        // A search by halves: maxWidth is a width that needs no more lines than at first,
        // tooNarrow the lower bound. Between 40 and 200 it tries 120, then 80 if that was enough
        // or 160 if not. After eight attempts the two are 0.625 apart.
        const float width = (tooNarrow + maxWidth) / 2.0f;
        std::vector<Line> narrower = BreakLines(letters, width);
        if (narrower.size() > lines.size())
        {
            tooNarrow = width;
            continue;
        }
        maxWidth = width;
        lines = std::move(narrower);
    }
    return lines;
}

} // namespace

void Describe(TypeBuilder<TextAlign>& type)
{
    type.Value("Left", TextAlign::Left)
        .Value("Centre", TextAlign::Centre)
        .Value("Right", TextAlign::Right);
}

TextLayout LayOutText(std::string_view text, const Font& font, const TextStyle& style)
{
    TextLayout layout;
    layout.letters = MeasureLetters(text, font, style);
    layout.lineHeight = font.LineHeight() * style.size;

    std::vector<Line> lines = BreakEvenly(layout.letters, style.maxWidth);
    for (const Line& line : lines)
    {
        layout.width = std::max(layout.width, line.width);
    }
    // FindLineEnd counts a line break to the line it ends, so a text that ends with one still
    // needs the empty line behind it. Its width is 0 and can't change the layout's.
    if (!layout.letters.empty() && layout.letters.back().character == U'\n')
    {
        lines.push_back({layout.letters.size(), layout.letters.size(), 0.0f});
    }

    // The part of the free room that goes to the left of a line: one of 60 in a block of 100
    // begins at 20 when centred.
    const float share = style.align == TextAlign::Left     ? 0.0f
                        : style.align == TextAlign::Centre ? 0.5f
                                                           : 1.0f;
    // Since y points up and the top is 0, the first line of writing lies below it by the ascent.
    float y = -font.Ascent() * style.size;
    for (std::size_t number = 0; number < lines.size(); ++number)
    {
        float x = (layout.width - lines[number].width) * share;
        for (std::size_t index = lines[number].begin; index < lines[number].end; ++index)
        {
            TextLayout::Place& letter = layout.letters[index];
            letter.line = static_cast<int>(number);
            letter.x = x;
            letter.y = y;
            x += letter.width;
        }
        y -= layout.lineHeight + style.lineSpacing;
    }
    layout.lineCount = static_cast<int>(lines.size());
    // Spacing counts only between lines: three of height 10 with a spacing of 2 are 34 high.
    layout.height = layout.lineHeight * static_cast<float>(lines.size()) +
                    style.lineSpacing * static_cast<float>(lines.size() - 1);
    return layout;
}

} // namespace engine
