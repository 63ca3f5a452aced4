#pragma once

#include "device/AdvertNetwork.h"
#include "device/Replaceable.h"
#include "engine/core/Dictionary.h"
#include "engine/files/Json.h"

#include <functional>
#include <optional>
#include <string>

namespace device
{

/// A network that sells the game's adverts to many others, and tells what each has brought. This
/// one is not available.
class AdvertMediator : public AdvertNetwork, public Replaceable<AdvertMediator>
{
public:
    /// An advert that was seen.
    struct Impression
    {
        std::optional<double> revenue; ///< US dollars
        std::optional<std::string> network;
        std::optional<std::string> adUnit;
        std::optional<std::string> instance;
        engine::JsonValue data = engine::JsonValue::Members(); ///< all that is known, an object
    };

    /// Groups of players by which the mediator chooses adverts.
    using Segment = engine::Dictionary<std::string, std::string>;

    // --- Before the start, and whenever it changes

    virtual void SetMetaData(const std::string& /*key*/, const std::string& /*value*/) {}
    virtual void SetUserId(const std::string& /*userId*/) {} ///< empty takes it back

    /// @param hearName takes the name of the segment that the player was put into, on any thread
    virtual void SetSegment(const Segment& /*segment*/,
                            std::function<void(const std::string& name)> /*hearName*/)
    {
    }

    /// @param listener may be called on any thread
    virtual void ListenToImpressions(std::function<void(const Impression&)> /*listener*/) {}

    // --- While it runs

    virtual void SetPaused(bool /*isPaused*/) {}

    /// Whether the player has seen enough adverts at a placement for now.
    virtual bool IsCapped(AdvertKind /*kind*/, const std::string& /*placement*/) { return false; }

    /// Of the interface that the application was built with.
    virtual std::string Version() const { return "7.3.0.1-r"; }
};

} // namespace device
