#pragma once

#include <string>

/// The way to the native web view.
class PMWKTagsBinding
{
public:
    using Text = const std::string&;

    static void LoadTag(Text url, Text type);
    static void ShowTag(Text type);
    static bool IsTagReady(Text /*placement*/) { return false; } ///< this system cannot tell

    /// Opens a page outside the game where the system is too old for a web view inside it.
    static void LoadWebView(Text url);
};
