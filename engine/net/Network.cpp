/*
 * Asks the system about the network anew at each call and keeps no result. IsReachable looks
 * through the device's own interfaces, while LookUp resolves a name on a separate thread and waits
 * a limited time for it.
 */
#include "engine/net/Network.h"

#include <ifaddrs.h>
#include <net/if.h>
#include <netdb.h>
#include <sys/socket.h>

#include <chrono>
#include <future>
#include <stdexcept>
#include <thread>

namespace engine
{

bool Network::IsReachable() const
{
    ifaddrs* first = nullptr;
    if (getifaddrs(&first) != 0)
    {
        return false;
    }
    bool isReachable = false;
    for (const ifaddrs* device = first; device; device = device->ifa_next)
    {
        // An entry may come without an address, hence the null check. One running IPv4 or IPv6
        // interface other than loopback is enough.
        const int family = device->ifa_addr ? device->ifa_addr->sa_family : AF_UNSPEC;
        const bool isConnected =
            (device->ifa_flags & IFF_RUNNING) && !(device->ifa_flags & IFF_LOOPBACK);
        isReachable = isReachable || (isConnected && (family == AF_INET || family == AF_INET6));
    }
    freeifaddrs(first);
    return isReachable;
}

void Network::LookUp(const std::string& host) const
{
    constexpr std::chrono::seconds longestWait(3);
    // The promise moves into the thread and the host is copied, so a late answer touches nothing
    // of a caller that has already left.
    std::promise<int> promise;
    std::future<int> result = promise.get_future();

    // The system may take half a minute to give up, so it is asked on a thread that can be left.
    std::thread([host, promise = std::move(promise)]() mutable {
        addrinfo* found = nullptr;
        const int error = getaddrinfo(host.c_str(), nullptr, nullptr, &found);
        if (error == 0)
        {
            freeaddrinfo(found);
        }
        promise.set_value(error);
    }).detach();

    if (result.wait_for(longestWait) != std::future_status::ready)
    {
        throw std::runtime_error("No answer about the host " + host);
    }
    const int error = result.get();
    if (error != 0)
    {
        throw std::runtime_error("Cannot find the host " + host + ": " + gai_strerror(error));
    }
}

} // namespace engine
