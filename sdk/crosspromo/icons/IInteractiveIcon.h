#pragma once

#include "engine/core/Event.h"
#include "engine/core/Vector.h"

#include <string>

/// A place for the icon of another application. The manager says what to show there; the icon tells
/// what became of it, by its own number.
class IInteractiveIcon
{
public:
    virtual ~IInteractiveIcon() = default;

    engine::Event<int> ShowIconFailEvent; ///< it has no picture
    engine::Event<int> IconClikedEvent;
    engine::Event<int> IconHideEvent; ///< it has gone
    engine::Event<int> IconShowEvent;

    virtual bool IsSceneIcon() const = 0;
    virtual const std::string& Appid() const = 0; ///< shown now, or last
    virtual int X() const = 0;                    ///< pixels
    virtual int Y() const = 0;
    virtual int Id() const = 0;

    /// False when the place itself is missing. Otherwise exactly one event follows, maybe at once.
    virtual bool Show(const std::string& appId) = 0;

    /// `IconHideEvent` follows, at once when there is no time.
    virtual void Hide(float timeToHide) = 0;

    /// Moves with a screen that has got another size, pixels.
    virtual void RepositionIcon(const engine::Vector2& oldScreenResolution) = 0;
    virtual bool IconObjectExists() const = 0;

    /// The number of the picture that is shown, from "1".
    virtual std::string GetCreative() const = 0;
};
