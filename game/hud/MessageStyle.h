#pragma once

#include "engine/core/Colour.h"

#include <cstdint>

namespace engine
{
template <class T>
class TypeBuilder;
}

/// The picture to the left of a message; the number counts the label's icons.
enum class MessageIcon : std::int32_t
{
    None = -1,
    Warning = 0,
    Star = 1
};
void Describe(engine::TypeBuilder<MessageIcon>& type);

/// How a message over the driving view looks.
struct MessageStyle
{
    bool outline = true;
    engine::Colour color; ///< of the letters
    MessageIcon icon = MessageIcon::None;

    static const MessageStyle Warning;   ///< yellow, with an icon
    static const MessageStyle Emergency; ///< yellow
    static const MessageStyle Default;   ///< white

    static void Describe(engine::TypeBuilder<MessageStyle>& type);
};
