#pragma once

#include "engine/net/AddressOpener.h"

#include <string>
#include <vector>

/// Remembers the addresses that would have been opened.
class RecordingAddressOpener : public engine::AddressOpener
{
public:
    std::vector<std::string> opened;

protected:
    void Launch(const std::string& address) override { opened.push_back(address); }
};
