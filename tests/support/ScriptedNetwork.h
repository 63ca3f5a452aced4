#pragma once

#include "engine/net/Network.h"

#include <stdexcept>

/// There is a network for as long as the test says so.
class ScriptedNetwork : public engine::Network
{
public:
    bool isReachable = true;

    bool IsReachable() const override { return isReachable; }

    void LookUp(const std::string& host) const override
    {
        if (!isReachable)
        {
            throw std::runtime_error("Cannot find the host " + host);
        }
    }
};
