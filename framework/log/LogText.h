#pragma once

#include "engine/core/Text.h"

#include <concepts>
#include <cstddef>
#include <source_location>
#include <string>
#include <string_view>
#include <type_traits>

namespace Stavix::FilteredLogger
{

/// What a log call says: a text, or a function that makes one when an output wants it. Knows the
/// function that wrote the call. Lives as long as the call.
class LogText
{
public:
    template <class T>
        requires std::convertible_to<const T&, std::string_view>
    LogText(const T& newText, std::source_location newPlace = std::source_location::current())
        : text(newText),
          place(newPlace)
    {
    }

    template <class Builder>
        requires std::is_invocable_r_v<std::string, const Builder&>
    LogText(const Builder& newBuilder,
            std::source_location newPlace = std::source_location::current())
        : builder(&newBuilder),
          build([](const void* made) -> std::string {
              return (*static_cast<const Builder*>(made))();
          }),
          place(newPlace)
    {
    }

    /// Hands the text to a function, made first where it has to be.
    template <class Receiver>
    void Give(Receiver receiver) const
    {
        if (build != nullptr)
        {
            receiver(std::string_view(build(builder)));
        }
        else
        {
            receiver(text);
        }
    }

    /// The function that the call stands in, as the compiler writes it.
    const char* Caller() const { return place.function_name(); }

private:
    std::string_view text;
    const void* builder = nullptr;
    std::string (*build)(const void* builder) = nullptr;
    std::source_location place;
};

/// A text with the placeholders "{0}", "{1}" and so on; while compiling it is checked that there is
/// an argument for each.
template <class... Arguments>
class LogFormat
{
public:
    consteval LogFormat(const char* newText,
                        std::source_location newPlace = std::source_location::current())
        : text(newText),
          place(newPlace)
    {
        for (std::size_t i = 0; i < text.size(); ++i)
        {
            const bool isDoubled = i + 1 < text.size() && text[i + 1] == text[i];
            if ((text[i] == '{' || text[i] == '}') && isDoubled)
            {
                ++i;
            }
            else if (text[i] == '{')
            {
                std::size_t index = 0;
                const std::size_t start = ++i;
                for (; i < text.size() && text[i] >= '0' && text[i] <= '9'; ++i)
                {
                    index = index * 10 + static_cast<std::size_t>(text[i] - '0');
                }
                if (i == start || i == text.size() || text[i] != '}' ||
                    index >= sizeof...(Arguments))
                {
                    throw "a placeholder has no argument";
                }
            }
        }
    }

    std::string_view text;
    std::source_location place;
};

} // namespace Stavix::FilteredLogger
