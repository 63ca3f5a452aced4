#pragma once

#include "engine/scene/Find.h"
#include "engine/sprites/SpriteFont.h"
#include "game/hud/MessageLabel.h"

#include <string>

/// Objects of a scene that shows messages.
inline const std::string messageDisplay =
    R"({"name": "Label", "components": [{"type": "SpriteFont"}, {"type": "Label"}, {"type": "MessageLabel"}]},
       {"name": "Messages", "components": [{"type": "MessageDisplayManager", "label": "/Label"}]})";

/// What stands on the screen, each text with a line after it.
inline std::string ShownMessages()
{
    std::string texts;
    for (const engine::Ref<MessageLabel>& label :
         engine::FindObject("Messages")->GetComponentsInChildren<MessageLabel>())
    {
        const engine::Ref<engine::SpriteFont> font = label->GetComponent<engine::SpriteFont>();
        texts += font->Enabled() ? font->Text() + "|" : "";
    }
    return texts;
}
