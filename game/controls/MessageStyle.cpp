/*
 * Defines the shared message styles; constinit has them ready before any dynamic initialisation
 * could read them.
 */
#include "game/controls/MessageStyle.h"

namespace
{

constexpr engine::Colour yellow{1.0f, 235.0f / 255.0f, 4.0f / 255.0f, 1.0f};

} // namespace

constinit const MessageStyle MessageStyle::Warning{true, yellow, MessageIcon::Warning};
constinit const MessageStyle MessageStyle::Emergency{true, yellow, MessageIcon::None};
constinit const MessageStyle MessageStyle::Default{};
