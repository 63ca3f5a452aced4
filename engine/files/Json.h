#pragma once

#include <cstdint>
#include <stdexcept>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

/// JSON with comments, the form of all that people write by hand: scenes, templates, levels and
/// settings. Every value knows its file and line, so that a mistake can be shown where it stands.
namespace engine
{

/// A mistake in a JSON text or in what it says; the message begins with "file:line:column: ".
struct JsonError : std::runtime_error
{
    using std::runtime_error::runtime_error;
};

struct JsonPlace
{
    const std::string* file = nullptr; ///< lives as long as the program
    int line = 0;                      ///< from 1; 0 for a value that was made, not read
    int column = 0;                    ///< from 1, in bytes
};

struct JsonMember;

class JsonValue
{
public:
    enum class Kind
    {
        Null,
        Flag,
        Integer,
        Fraction, ///< a number written with a point or an exponent
        Text,
        Array,
        Object,
    };
    using Items = std::vector<JsonValue>;
    using Members = std::vector<JsonMember>;

    JsonValue() = default;
    JsonValue(bool flag);
    JsonValue(int number);
    JsonValue(std::int64_t number);
    JsonValue(float number); ///< as the shortest text of the float says it: 0.1, not 0.1000000015
    JsonValue(double number);
    JsonValue(const char* text);
    JsonValue(std::string text);
    JsonValue(Items items);
    JsonValue(Members members);

    Kind GetKind() const;
    bool IsNull() const;
    bool IsNumber() const;
    bool IsText() const;
    bool IsArray() const;
    bool IsObject() const;

    /// What the value holds; they throw a JsonError when it is of another kind.
    bool Flag() const;
    int Int() const;
    std::int64_t Integer() const;
    double Number() const; ///< of either kind of number
    const std::string& Text() const;
    const Items& Array() const&;
    Items& Array() &;
    const Members& Object() const&; ///< in the order in which they were written
    Members& Object() &;

    /// The member of this name, or null when an object has none.
    const JsonValue* Find(std::string_view name) const&;
    JsonValue* Find(std::string_view name) &;

    /// The member of this name; throws a JsonError when there is none.
    const JsonValue& At(std::string_view name) const&;

    /// A value that nobody keeps is gone before its parts can be used.
    void Array() const&& = delete;
    void Object() const&& = delete;
    void Find(std::string_view name) const&& = delete;
    void At(std::string_view name) const&& = delete;

    /// Replaces the member of this name, or adds it at the end.
    void Set(std::string_view name, JsonValue value);

    JsonPlace Place() const;
    void SetPlace(JsonPlace place);

    /// An error to throw that tells what is wrong with this value, and where it stands.
    JsonError Error(std::string_view reason) const;

private:
    template <class Type>
    const Type& Get(std::string_view wanted) const;

    JsonPlace place;
    std::variant<std::monostate, bool, std::int64_t, double, std::string, Items, Members> content;
};

struct JsonMember
{
    std::string name;
    JsonValue value;
};

/// Reads one value; comments and a comma after the last item are fine. `file` is the name to show
/// in errors.
JsonValue ParseJson(std::string_view text, std::string_view file = "text");
JsonValue ReadJsonFile(const std::string& path);

enum class JsonLayout
{
    Compact,  ///< without any white space
    Indented, ///< for people: short arrays and objects on one line
};

std::string WriteJson(const JsonValue& value, JsonLayout layout = JsonLayout::Compact);

} // namespace engine
