#pragma once

#include "engine/core/OnePerWorld.h"

#include <memory>
#include <utility>

namespace device
{

/// Base of an outside client that the program has one of. As it comes that is a plain `Client`,
/// which answers "not available"; whoever has something better puts it in its place.
template <class Client>
class Replaceable
{
public:
    static Client& Current() { return *Slot(); }
    static void SetCurrent(std::shared_ptr<Client> client) { Slot() = std::move(client); }

private:
    static std::shared_ptr<Client>& Slot()
    {
        return engine::OnePerWorld(
            [] { return new std::shared_ptr<Client>(std::make_shared<Client>()); });
    }
};

} // namespace device
