/*
 * Splits the text of a page into statements and lets callers draw typed values out of their words.
 * A statement remembers in a row of flags which words have been asked for: names, points and
 * options mark theirs as they are read, and the final check throws for a word that is still
 * unmarked. So a caller reads everything it understands first and finishes last. Errors carry the
 * file and line on which the statement began.
 */
#include "tools/build_places/Page.h"

#include "engine/core/Text.h"
#include "engine/files/Files.h"
#include "engine/files/Palette.h"

#include <cctype>

using namespace engine;

namespace
{

bool IsName(const std::string& word)
{
    // The word must not be empty. The cast matters because isupper is undefined for negative
    // characters, which bytes beyond ASCII can be.
    return std::isupper(static_cast<unsigned char>(word.front())) != 0;
}

bool IsPoint(const std::string& word)
{
    return word.find(',') != std::string::npos;
}

std::optional<float> ToNumber(const std::string& word)
{
    return ParseFloat(word);
}

} // namespace

std::string PlaceText(const Vector2& place)
{
    // Rounds to whole metres: 12.6 and -3.2 give "13,-3".
    return std::to_string(std::lround(place.x)) + "," + std::to_string(std::lround(place.y));
}

// Needs at least the keyword, which counts as used from the start. The flags are sized from the
// member, not from the parameter, which has been moved from by then; this works because words is
// declared before isUsed.
Statement::Statement(std::string newPlace, std::vector<std::string> newWords)
    : place(std::move(newPlace)),
      words(std::move(newWords)),
      isUsed(words.size())
{
    isUsed.front() = true;
}

// Takes the capitalised words that are still unused, wherever they stand. An option whose value
// may begin with a capital has to be read earlier, or its value ends up in the name.
std::vector<std::string> Statement::Names()
{
    std::vector<std::string> names;
    for (std::size_t index = 1; index < words.size(); ++index)
    {
        if (!isUsed[index] && IsName(words[index]))
        {
            isUsed[index] = true;
            names.push_back(words[index]);
        }
    }
    if (names.empty())
    {
        throw Error("\"" + Keyword() + "\" needs a name, which begins with a capital letter");
    }
    return names;
}

std::string Statement::Name()
{
    return Join(Names(), " ");
}

// A word with a comma counts as a point wherever it stands, even between options. Nothing checks
// whether it was used before, so a second call gives the same points again.
std::vector<Point> Statement::Points(std::size_t least)
{
    std::vector<Point> points;
    for (std::size_t index = 1; index < words.size(); ++index)
    {
        if (!IsPoint(words[index]))
        {
            continue;
        }
        isUsed[index] = true;
        std::vector<float> numbers;
        for (const std::string& part : Split(words[index], ","))
        {
            const std::optional<float> number = ToNumber(part);
            if (!number)
            {
                throw Error("\"" + words[index] + "\" is no point; one is \"east,north\"");
            }
            numbers.push_back(*number);
        }
        if (numbers.size() > 3)
        {
            throw Error("\"" + words[index] + "\" has more than three numbers");
        }
        Point& point = points.emplace_back();
        point.place = {numbers[0], numbers[1]};
        if (numbers.size() == 3)
        {
            point.height = numbers[2];
        }
    }
    if (points.size() < least)
    {
        throw Error("\"" + Keyword() + "\" needs " + std::to_string(least) + " points or more");
    }
    return points;
}

// Marks the option as used and returns the index after it, which may lie past the end. In "street
// Harbour Road width 9" the option "width" is word 3 and the result is 4. Since the search starts
// at 1, a hit gives 2 or more and 0 is free to mean absent. An option written twice is found once
// per call, so the second stays unused and Finish complains.
std::size_t Statement::Find(std::string_view option)
{
    for (std::size_t index = 1; index < words.size(); ++index)
    {
        if (words[index] == option && !isUsed[index])
        {
            isUsed[index] = true;
            return index + 1;
        }
    }
    return 0;
}

std::optional<std::string> Statement::ValueOf(std::string_view option)
{
    if (const std::size_t index = Find(option))
    {
        if (index >= words.size())
        {
            throw Error("after \"" + std::string(option) + "\" something is missing");
        }
        isUsed[index] = true;
        return words[index];
    }
    return std::nullopt;
}

bool Statement::Has(std::string_view option)
{
    return Find(option) != 0;
}

std::optional<float> Statement::Number(std::string_view option)
{
    const std::optional<std::string> value = ValueOf(option);
    const std::optional<float> number = value ? ToNumber(*value) : std::nullopt;
    if (value && !number)
    {
        throw Error("after \"" + std::string(option) + "\" stands a number, not \"" + *value +
                    "\"");
    }
    return number;
}

float Statement::Number(std::string_view option, float otherwise)
{
    return Number(option).value_or(otherwise);
}

std::string Statement::Word(std::string_view option, std::string_view otherwise)
{
    return ValueOf(option).value_or(std::string(otherwise));
}

engine::Colour Statement::ToColour(const std::string& name) const
{
    try
    {
        return Palette::Read(ParseJson("\"" + name + "\""));
    }
    catch (const JsonError&)
    {
        throw Error("there is no colour \"" + name + "\" in the palette");
    }
}

engine::Colour Statement::Colour(std::string_view option, std::string_view otherwise)
{
    return ToColour(Word(option, otherwise));
}

// Reads colour and height in turns until a colour has no number after it. "colours grass 5 leaf 20
// moss" gives grass up to 5, leaf up to 20, and moss, whose top stays 0 and means nothing. Without
// the option there is one band of the other colour, or none if that is empty.
std::vector<Statement::Band> Statement::Bands(std::string_view option, std::string_view otherwise)
{
    std::vector<Band> bands;
    std::size_t index = Find(option);
    if (index == 0)
    {
        return otherwise.empty() ? bands
                                 : std::vector<Band>{{0.0f, ToColour(std::string(otherwise))}};
    }
    while (index < words.size() && !isUsed[index])
    {
        Band& band = bands.emplace_back();
        band.colour = ToColour(words[index]);
        isUsed[index++] = true;
        const std::optional<float> top =
            index < words.size() ? ToNumber(words[index]) : std::nullopt;
        if (!top)
        {
            return bands; // the last colour has no end
        }
        band.top = *top;
        isUsed[index++] = true;
    }
    // Reached when the words run out after a height, as in "colours grass 5", or when no colour
    // follows the option.
    throw Error("the last of the \"" + std::string(option) + "\" stands without a height");
}

void Statement::Finish() const
{
    for (std::size_t index = 1; index < words.size(); ++index)
    {
        if (!isUsed[index])
        {
            throw Error("\"" + Keyword() + "\" doesn't know \"" + words[index] + "\"");
        }
    }
}

PageError Statement::Error(const std::string& message) const
{
    return PageError(place + ":1: " + message);
}

std::vector<Statement> ReadPage(const std::string& file)
{
    struct Entry
    {
        std::string place;
        std::vector<std::string> words;
    };
    std::vector<Entry> entries;
    int number = 0;
    for (const std::string& line : Split(ReadTextFile(file), "\n"))
    {
        // Counted before blank lines and remarks are skipped, so that messages name the true line.
        ++number;
        const std::string text = Replace(line.substr(0, line.find('#')), "\t", " ");
        const std::vector<std::string> words = Split(text, " ", EmptyPieces::Drop);
        if (words.empty())
        {
            continue;
        }
        const std::string place = file + ":" + std::to_string(number);
        if (text.front() != ' ')
        {
            entries.push_back({place, words});
        }
        else if (entries.empty())
        {
            throw PageError(place + ":1: the first line begins with a blank");
        }
        else
        {
            std::vector<std::string>& above = entries.back().words;
            // These words take on the place of the statement's first line, so an error in them is
            // reported there.
            above.insert(above.end(), words.begin(), words.end());
        }
    }
    std::vector<Statement> statements;
    for (Entry& entry : entries)
    {
        statements.emplace_back(std::move(entry.place), std::move(entry.words));
    }
    return statements;
}
