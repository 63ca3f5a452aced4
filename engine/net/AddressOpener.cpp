/*
 * Checks an address's scheme against a fixed list and passes it to Launch, which on the desktop
 * starts xdg-open as a process of its own.
 */
#include "engine/net/AddressOpener.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"

#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <system_error>
#include <thread>

namespace engine
{

void AddressOpener::Open(const std::string& address)
{
    static constexpr std::string_view schemes[] = {"http", "https", "mailto", "market"};
    const std::string scheme = ToLower(address.substr(0, address.find(':')));
    // Without a colon the scheme is the whole address, so a bare "http" is refused as well.
    if (scheme.size() == address.size() ||
        std::find(std::begin(schemes), std::end(schemes), scheme) == std::end(schemes))
    {
        LogWarning("This address is of a kind that is not opened: " + address);
        return;
    }
    Launch(address);
}

void DesktopAddressOpener::Launch(const std::string& address)
{
    std::string program = "xdg-open";
    std::string argument = address;
    char* arguments[] = {program.data(), argument.data(), nullptr};
    pid_t process = 0;
    const int error = posix_spawnp(&process, program.c_str(), nullptr, nullptr, arguments, environ);
    if (error != 0)
    {
        LogError("Cannot open " + address + ": " + std::generic_category().message(error));
        return;
    }
    // An ended child stays a zombie until it is waited for; a thread does that, so the caller is
    // not held up.
    std::thread([process] { waitpid(process, nullptr, 0); }).detach();
}

} // namespace engine
