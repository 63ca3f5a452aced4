/*
 * Defines the ready-made message styles and describes MessageStyle and MessageIcon to the type
 * system by the names of their fields and values.
 */
#include "game/hud/MessageStyle.h"

#include "engine/core/TypeBuilder.h"

// constinit has the styles ready before any dynamic initialisation, so static objects elsewhere
// can use them in any order.
constinit const MessageStyle MessageStyle::Warning{true, engine::Colour::Yellow(),
                                                   MessageIcon::Warning};
constinit const MessageStyle MessageStyle::Emergency{true, engine::Colour::Yellow(),
                                                     MessageIcon::None};
constinit const MessageStyle MessageStyle::Default{};

void Describe(engine::TypeBuilder<MessageIcon>& type)
{
    type.Value("None", MessageIcon::None)
        .Value("Warning", MessageIcon::Warning)
        .Value("Star", MessageIcon::Star);
}

void MessageStyle::Describe(engine::TypeBuilder<MessageStyle>& type)
{
    type.Field("outline", &MessageStyle::outline)
        .Field("color", &MessageStyle::color)
        .Field("icon", &MessageStyle::icon);
}
