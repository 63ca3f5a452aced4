/*
 * Turns a message with simple HTML into plain paragraphs in one pass over its letters. Letters go
 * to a Reader, which gathers one paragraph at a time, and marks between '<' and '>' tell it when
 * to close that paragraph. Entities are replaced only after the split, so an escaped '<' can't
 * start a mark.
 */
#include "game/ui/dialogs/DialogText.h"

#include "engine/core/Text.h"

#include <algorithm>
#include <array>

namespace
{

/// Collects text until a mark ends its paragraph.
class Reader
{
public:
    void Take(char letter)
    {
        // As in a browser, any white space counts as one blank.
        const bool isBlank = std::string_view(" \t\r\n").find(letter) != std::string_view::npos;
        if (!isBlank)
        {
            current.text += letter;
        }
        else if (!current.text.empty() && current.text.back() != ' ')
        {
            current.text += ' ';
        }
    }

    void TakeMark(std::string_view mark)
    {
        constexpr std::array blocks{"body", "p", "br", "ul", "ol", "li", "div", "h1", "h2", "h3"};
        const bool isEnd = mark.starts_with('/');
        const std::string_view inside = mark.substr(isEnd ? 1 : 0);
        // Cuts "br/" down to "br" and "p class=x" down to "p".
        const std::string name = engine::ToLower(inside.substr(0, inside.find_first_of(" \t\n/")));
        if (std::ranges::find(blocks, name) == blocks.end())
        {
            return;
        }
        EndParagraph();
        if (!isEnd)
        {
            current.isHeading = name.starts_with('h');
            // The bullet ends in a blank, so Take drops white space that follows it.
            current.text = name == "li" ? "• " : "";
        }
    }

    void EndParagraph()
    {
        current.text = engine::Trim(current.text);
        if (!current.text.empty())
        {
            paragraphs.push_back(current);
        }
        current = {};
    }

    std::vector<DialogParagraph> paragraphs;

private:
    DialogParagraph current;
};

std::string Unescape(std::string text)
{
    // "&amp;" comes last: "&amp;lt;" has to end as "&lt;" and not as "<".
    constexpr std::pair<std::string_view, std::string_view> names[] = {
        {"&lt;", "<"}, {"&gt;", ">"}, {"&quot;", "\""}, {"&nbsp;", " "}, {"&amp;", "&"}};
    for (const auto& [name, letter] : names)
    {
        text = engine::Replace(text, name, letter);
    }
    return text;
}

} // namespace

std::vector<DialogParagraph> ReadDialogText(std::string_view message)
{
    Reader reader;
    for (std::size_t i = 0; i < message.size(); ++i)
    {
        // A '<' with no '>' after it is kept as a letter.
        const std::size_t end = message[i] == '<' ? message.find('>', i) : message.npos;
        if (end != message.npos)
        {
            reader.TakeMark(message.substr(i + 1, end - i - 1));
            i = end;
        }
        else
        {
            reader.Take(message[i]);
        }
    }
    // Text after the last mark has nothing else to close it.
    reader.EndParagraph();
    for (DialogParagraph& paragraph : reader.paragraphs)
    {
        paragraph.text = Unescape(std::move(paragraph.text));
    }
    return std::move(reader.paragraphs);
}
