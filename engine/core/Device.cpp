#include "engine/core/Device.h"

#include "engine/core/Digest.h"
#include "engine/core/Numbers.h"
#include "engine/core/OnePerWorld.h"
#include "engine/core/Text.h"

#include <sys/utsname.h>
#include <unistd.h>

#include <algorithm>
#include <cstdint>
#include <cstdlib>
#include <fstream>
#include <thread>

namespace engine
{
namespace
{

std::string FirstLine(const char* path)
{
    std::string line;
    std::getline(std::ifstream(path), line);
    return Trim(line);
}

/// The value behind a name in the system's list of processors.
std::string ProcessorValue(std::string_view name)
{
    std::ifstream list("/proc/cpuinfo");
    std::string line;
    while (std::getline(list, line))
    {
        if (line.starts_with(name) && line.find(':') != std::string::npos)
        {
            return Trim(line.substr(line.find(':') + 1));
        }
    }
    return "";
}

/// Language and region from a setting such as "pl_PL.UTF-8".
void ReadLocale(Device& device)
{
    for (const char* setting : {"LC_ALL", "LC_MESSAGES", "LANG"})
    {
        const char* value = std::getenv(setting);
        const std::string locale = value ? value : "";
        if (locale.size() >= 5 && locale[2] == '_')
        {
            device.language = ToLower(locale.substr(0, 2));
            device.region = ToUpper(locale.substr(3, 2));
            return;
        }
    }
}

Device ReadDevice()
{
    Device device;
    utsname system{};
    uname(&system);
    device.name = system.nodename;
    device.model = FirstLine("/sys/class/dmi/id/product_name");
    device.operatingSystem = std::string(system.sysname) + " " + system.release;
    device.identifier = Md5Hex("device " + FirstLine("/etc/machine-id"));

    device.processorType = ProcessorValue("model name");
    device.processorCount = std::max(1, static_cast<int>(std::thread::hardware_concurrency()));
    device.processorFrequency = TruncateToInt(ParseDouble(ProcessorValue("cpu MHz")).value_or(0));

    const std::int64_t memory =
        std::int64_t(sysconf(_SC_PHYS_PAGES)) * std::int64_t(sysconf(_SC_PAGESIZE));
    device.memorySize = static_cast<int>(memory >> 20);
    ReadLocale(device);
    return device;
}

} // namespace

Device& Device::Current()
{
    return OnePerWorld([] { return new Device(ReadDevice()); });
}

} // namespace engine
