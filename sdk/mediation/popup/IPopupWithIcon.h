#pragma once

#include "engine/core/Event.h"

#include <string>
#include <vector>

namespace engine
{
class Transform;
}

/// Popups that show the icon of the application that they speak of.
class IPopupWithIcon
{
public:
    using Text = const std::string&;
    using Texts = const std::vector<std::string>&;

    virtual ~IPopupWithIcon() = default;

    virtual bool IsAppInstalled(Text appId) = 0;

    /// @param apps ids of the applications that popups will speak of
    virtual void Initialize(engine::Transform& parent, Texts apps) = 0;
    virtual void ShowPopup(Text appId, Text title, Text message, Texts buttons) = 0;

    engine::Event<Text /*label*/> ClickButtonEvent;
};
