#pragma once

#include "device/SocialNetwork.h"

#include <optional>

/// The JSON object that the social network has answered; none when it was nothing of the kind.
inline std::optional<engine::JsonValue> ReadFacebookReply(const device::SocialNetwork::Reply& reply)
{
    try
    {
        engine::JsonValue json = reply ? engine::ParseJson(*reply) : engine::JsonValue();
        return json.IsObject() ? std::optional(std::move(json)) : std::nullopt;
    }
    catch (const engine::JsonError&)
    {
        return std::nullopt;
    }
}
