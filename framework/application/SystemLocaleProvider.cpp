#include "framework/application/SystemLocaleProvider.h"

#include "device/Java.h"
#include "device/Phone.h"
#include "engine/core/Device.h"
#include "engine/core/Text.h"

namespace Stavix
{
namespace
{

struct Locale
{
    std::string language = engine::Device::Current().language;
    std::string region = engine::Device::Current().region;
};

Locale ReadLocale()
{
    Locale locale;
    const auto device = device::JavaClass("java.util.Locale").CallForObject("getDefault");
    if (device != nullptr)
    {
        locale.language = engine::ToLower(device->Call("getLanguage").Or(locale.language));
        const std::string country = device->Call("getCountry").Or(std::string());
        if (!device::ToIso3Country(country).empty()) // else it is no known region
        {
            locale.region = country;
        }
    }
    return locale;
}

const Locale& SystemLocale()
{
    static const Locale locale = ReadLocale();
    return locale;
}

} // namespace

const std::string& SystemLocaleProvider::Language()
{
    return SystemLocale().language;
}

const std::string& SystemLocaleProvider::Region()
{
    return SystemLocale().region;
}

} // namespace Stavix
