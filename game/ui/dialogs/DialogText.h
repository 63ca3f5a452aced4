#pragma once

#include <string>
#include <string_view>
#include <vector>

/// A piece of a dialog's message that stands on lines of its own.
struct DialogParagraph
{
    std::string text;
    bool isHeading = false;

    bool operator==(const DialogParagraph&) const = default;
};

/// Takes a message apart that may hold simple HTML: headings, paragraphs, lists and line breaks.
/// Other marks are left out.
std::vector<DialogParagraph> ReadDialogText(std::string_view message);
