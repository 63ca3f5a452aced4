#include "game/hud/MessageStyle.h"

#include "engine/core/TypeBuilder.h"

namespace
{

constexpr engine::Colour yellow{1.0f, 235.0f / 255.0f, 4.0f / 255.0f, 1.0f};

} // namespace

constinit const MessageStyle MessageStyle::Warning{true, yellow, MessageIcon::Warning};
constinit const MessageStyle MessageStyle::Emergency{true, yellow, MessageIcon::None};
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
