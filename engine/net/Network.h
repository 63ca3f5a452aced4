#pragma once

#include <string>

namespace engine
{

/// Whether there is a way out of this device.
class Network
{
public:
    virtual ~Network() = default;

    /// Whether the device is in any network at all.
    virtual bool IsReachable() const;

    /// Looks up the address of a host; throws a std::runtime_error that says why there is none. It
    /// holds up the caller for some seconds at worst.
    virtual void LookUp(const std::string& host) const;
};

} // namespace engine
