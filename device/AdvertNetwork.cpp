/*
 * Keeps advert networks by name and answers for unknown names with one shared object that does
 * nothing, so callers always get a usable reference.
 */
#include "device/AdvertNetwork.h"

#include "engine/core/Dictionary.h"
#include "engine/core/OnePerWorld.h"

namespace device
{
namespace
{

engine::Dictionary<std::string, std::shared_ptr<AdvertNetwork>>& Networks()
{
    return engine::OnePerWorld(
        [] { return new engine::Dictionary<std::string, std::shared_ptr<AdvertNetwork>>; });
}

} // namespace

AdvertNetwork& AdvertNetwork::Named(const std::string& name)
{
    static AdvertNetwork notAvailable;
    const std::shared_ptr<AdvertNetwork>* found = Networks().Find(name);
    // An entry is dereferenced unchecked, so Add must not be given a null pointer.
    return found != nullptr ? **found : notAvailable;
}

void AdvertNetwork::Add(const std::string& name, std::shared_ptr<AdvertNetwork> network)
{
    Networks().Set(name, std::move(network));
}

} // namespace device
