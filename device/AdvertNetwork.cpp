#include "device/AdvertNetwork.h"

#include "engine/core/Dictionary.h"

namespace device
{
namespace
{

engine::Dictionary<std::string, std::shared_ptr<AdvertNetwork>>& Networks()
{
    static engine::Dictionary<std::string, std::shared_ptr<AdvertNetwork>> networks;
    return networks;
}

} // namespace

AdvertNetwork& AdvertNetwork::Named(const std::string& name)
{
    static AdvertNetwork notAvailable;
    const std::shared_ptr<AdvertNetwork>* found = Networks().Find(name);
    return found != nullptr ? **found : notAvailable;
}

void AdvertNetwork::Add(const std::string& name, std::shared_ptr<AdvertNetwork> network)
{
    Networks().Set(name, std::move(network));
}

} // namespace device
