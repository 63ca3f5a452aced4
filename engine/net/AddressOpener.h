#pragma once

#include <string>

namespace engine
{

/// Hands web, mail and store addresses to whatever the player's system opens them with.
class AddressOpener
{
public:
    virtual ~AddressOpener() = default;

    /// Addresses may come from outside: anything but http, https, mailto and market is refused,
    /// with a warning in the log.
    void Open(const std::string& address);

protected:
    virtual void Launch(const std::string& address) = 0;
};

class DesktopAddressOpener : public AddressOpener
{
protected:
    void Launch(const std::string& address) override;
};

} // namespace engine
