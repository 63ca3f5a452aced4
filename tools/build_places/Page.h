#pragma once

#include "engine/core/Colour.h"
#include "engine/core/Vector.h"

#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

/// What is wrong with a page, and where: "file:line:1: ...".
struct PageError : std::runtime_error
{
    using std::runtime_error::runtime_error;
};

/// A place on the map, "east,north" or "east,north,height" in metres.
struct Point
{
    engine::Vector2 place;
    std::optional<float> height; ///< none: on the ground, whatever that is there
};

/// A place as pages write it, to the metre.
std::string PlaceText(const engine::Vector2& place);

/// One statement of a page: a keyword, names with a capital letter, points, and options, which are
/// small words followed by what belongs to them:
///
///     street Harbour Road  -125,-100 40,-100  width 9 quiet
///
/// Lines that begin with a blank go on with the statement above.
class Statement
{
public:
    /// @param newPlace the file and line, for messages
    Statement(std::string newPlace, std::vector<std::string> newWords);

    const std::string& Keyword() const { return words.front(); }

    /// All capitalised words, and the same as one name.
    std::vector<std::string> Names();
    std::string Name();

    /// @param least an error when there are fewer
    std::vector<Point> Points(std::size_t least);

    /// Whether a small word stands there by itself.
    bool Has(std::string_view option);
    std::optional<float> Number(std::string_view option);
    float Number(std::string_view option, float otherwise);
    std::string Word(std::string_view option, std::string_view otherwise);
    engine::Colour Colour(std::string_view option, std::string_view otherwise);

    /// A colour of the palette.
    engine::Colour ToColour(const std::string& name) const;

    /// Heights and colours, from the lowest up: "colours grass 5 leaf 20 moss".
    struct Band
    {
        float top = 0.0f;
        engine::Colour colour;
    };
    std::vector<Band> Bands(std::string_view option, std::string_view otherwise);

    /// Throws when a word is left that nobody asked for.
    void Finish() const;

    PageError Error(const std::string& message) const;

private:
    /// Where the word after an option stands; 0 when the option is absent.
    std::size_t Find(std::string_view option);
    std::optional<std::string> ValueOf(std::string_view option);

    std::string place;
    std::vector<std::string> words;
    std::vector<bool> isUsed;
};

/// Reads a page; "#" begins a remark.
std::vector<Statement> ReadPage(const std::string& file);
