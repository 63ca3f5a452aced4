#pragma once

#include "engine/core/Ref.h"

#include <string>

namespace engine
{
class Texture;
}

/// Hands texts, pictures and pages over to other applications of the phone. What becomes of them
/// nobody hears. Throws a device::JavaError where the phone's Java side lacks something.
class PellorAndroidNative
{
public:
    using Text = const std::string&;
    using Picture = const engine::Texture&;

    /// Opens a page over the game.
    static void LoadURL(Text url);

    /// Lets the player choose an application for a text, or for one with a picture.
    static void OpenSharePanel(Text message, Text subject, Text panelTitle);
    static void OpenSharePanel(Text message, Text subject, Picture picture, Text panelTitle);

    static void ShareWithWhatsApp(Text message);
    static void ShareWithSMS(Text message);

    /// Opens a composer for short messages with this text and picture.
    static void ShareByFacebook(Text message, Picture picture);

    static void CopyToClippboard(Text text);
};
