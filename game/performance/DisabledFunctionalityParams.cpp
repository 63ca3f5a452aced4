/*
 * Turns the publisher's texts into settings for classes and devices, and looks those settings up.
 * Both parsers take out white space, then cut the text at "|", "=" and ";"; ReadEntries goes on to
 * cut its entries at "@" and ":". They share ReadClass and ReadDevice, which test names against
 * the registered enums. A piece that can't be read goes to Reject and is skipped, so the pieces
 * around it still count.
 */
#include "game/performance/DisabledFunctionalityParams.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/Type.h"
#include "game/performance/DevicePerformance.h"

#include <algorithm>
#include <cctype>

namespace Performance
{

namespace
{

using engine::EmptyPieces;
using engine::Split;

void Reject(std::string_view kind, const std::string& piece)
{
    engine::LogWarning(engine::Format("Remote performance text: unknown {0} \"{1}\"", kind, piece));
}

std::string WithoutWhiteSpace(std::string_view text)
{
    std::string result(text);
    std::erase_if(result, [](unsigned char letter) { return std::isspace(letter) != 0; });
    return result;
}

std::optional<DevicePerformanceClass> ReadClass(const std::string& name)
{
    // The names are those given in Describe, so "Medium_Slow" yields 1. The test below asks
    // whether a number is there, not whether it is zero; Slow, which is 0, passes.
    const auto number = engine::TypeOf<DevicePerformanceClass>().ValueNumber(name);
    if (!number)
    {
        Reject("class", name);
        return std::nullopt;
    }
    return static_cast<DevicePerformanceClass>(*number);
}

/// Models have names here; newer ones their maker's, as "iPhone10,3".
std::optional<std::string> ReadDevice(const std::string& name)
{
    // A comma is enough to let a name through without a look at the enum; only names without one
    // must be values of iOSDeviceType.
    if (name.find(',') == std::string::npos && !engine::TypeOf<iOSDeviceType>().ValueNumber(name))
    {
        Reject("device", name);
        return std::nullopt;
    }
    return name;
}

/// Reads the "key:value" pieces that follow an entry's name.
Parameters ReadParameters(const std::vector<std::string>& entry)
{
    Parameters parameters;
    // Piece 0 is the entry's name. Each further "@" opens another parameter:
    // "Slow@distance:300@fog:1" gives two.
    for (std::size_t index = 1; index < entry.size(); ++index)
    {
        const std::vector<std::string> pair = Split(entry[index], ":", EmptyPieces::Drop);
        // Empty pieces are dropped, so "distance:" has one part and "a:b:c" three; both are logged
        // and left out. A key given twice keeps its last value.
        if (pair.size() == 2)
        {
            parameters[pair[0]] = pair[1];
        }
        else
        {
            Reject("parameter", entry[index]);
        }
    }
    return parameters;
}

/// Reads entries of one kind, "name@key:value;name;…".
template <class Entry, class ReadName>
std::vector<Entry> ReadEntries(const std::string& body, ReadName readName)
{
    std::vector<Entry> entries;
    for (const std::string& piece : Split(body, ";", EmptyPieces::Drop))
    {
        const std::vector<std::string> entry = Split(piece, "@", EmptyPieces::Drop);
        // A piece made of nothing but "@" leaves no parts at all, and entry[0] below needs at
        // least one.
        if (entry.empty())
        {
            Reject("entry", piece);
        }
        else if (const auto name = readName(entry[0]))
        {
            entries.push_back({*name, ReadParameters(entry)});
        }
    }
    return entries;
}

} // namespace

std::optional<std::string> GetParam(const Parameters& parameters, const std::string& name)
{
    const auto found = parameters.find(name);
    return found != parameters.end() ? std::optional(found->second) : std::nullopt;
}

std::optional<DisabledFunctionalityParams> DisabledFunctionalityParams::ParseFromString(
    std::string_view text)
{
    DisabledFunctionalityParams result;
    for (const std::string& section : Split(WithoutWhiteSpace(text), "|", EmptyPieces::Drop))
    {
        const std::vector<std::string> parts = Split(section, "=", EmptyPieces::Drop);
        // "clear" counts in any case, while the keys "classes" and "devices" must be written
        // exactly so. It has to be caught before ReadEntries, which would take it for the name of
        // a class or device.
        const bool isClear = parts.size() == 2 && engine::EqualIgnoringCase(parts[1], "clear");
        if (parts.size() == 2 && parts[0] == "classes")
        {
            if (isClear)
            {
                result.clearClassSettings = true;
                continue;
            }
            // Assigned, not appended: a second "classes" section with entries replaces what the
            // first one gave.
            result.classParams = ReadEntries<DisabledClassParam>(parts[1], &ReadClass);
        }
        else if (parts.size() == 2 && parts[0] == "devices")
        {
            if (isClear)
            {
                result.clearDeviceSettings = true;
                continue;
            }
            result.deviceParams = ReadEntries<DisabledDeviceParam>(parts[1], &ReadDevice);
        }
        else
        {
            Reject("section", section);
        }
    }
    // A lone "devices=clear" is a result though it has no entries; "classes=" with only unknown
    // names is none. The functionality isn't part of the text, so functionalityType is still NONE
    // here.
    return result.ClassDefined() || result.DevicesDefined() ? std::optional(std::move(result))
                                                            : std::nullopt;
}

const DisabledDeviceParam* DisabledFunctionalityParams::GetParamsForCurrentDevice() const
{
    const auto found =
        std::ranges::find(deviceParams, DevicePerformance::Instance().GetCurrentStringIdentifier(),
                          &DisabledDeviceParam::deviceIdentifier);
    // Points into deviceParams, so it holds only until that vector is changed or its owner is
    // gone.
    return found != deviceParams.end() ? &*found : nullptr;
}

void DisabledFunctionalityParams::Add(DevicePerformanceClass performanceClass,
                                      Parameters parameters)
{
    classParams.push_back({performanceClass, std::move(parameters)});
}

void DisabledFunctionalityParams::Add(iOSDeviceType device, Parameters parameters)
{
    // Kept as a name rather than a value, so that entries added here and entries read from a text
    // are compared in the same way.
    deviceParams.push_back({engine::NameOf(device), std::move(parameters)});
}

std::optional<PerformanceClassConfig> PerformanceClassConfig::ParseFromString(std::string_view text)
{
    PerformanceClassConfig result;
    for (const std::string& group : Split(WithoutWhiteSpace(text), "|", EmptyPieces::Drop))
    {
        const std::vector<std::string> parts = Split(group, "=", EmptyPieces::Drop);
        const std::vector<std::string> devices =
            parts.size() < 2 ? std::vector<std::string>() : Split(parts[1], ";", EmptyPieces::Drop);
        // Covers a group without "=" as well as one without devices. Parts after a second "=" are
        // ignored here, unlike in DisabledFunctionalityParams, which wants exactly two.
        if (devices.empty())
        {
            Reject("group", group);
            continue;
        }
        const std::optional<DevicePerformanceClass> performanceClass = ReadClass(parts[0]);
        if (!performanceClass)
        {
            continue;
        }
        PerformanceClassRecord& record = result.performanceClassDefinition.emplace_back();
        record.performanceClass = *performanceClass;
        // ReadDevice serves only as a test here, and logs the names it refuses.
        std::ranges::copy_if(
            devices, std::back_inserter(record.deviceTypes),
            [](const std::string& device) { return ReadDevice(device).has_value(); });
    }
    return result.performanceClassDefinition.empty() ? std::nullopt
                                                     : std::optional(std::move(result));
}

std::optional<DevicePerformanceClass> PerformanceClassConfig::ClassOf(
    const std::string& device) const
{
    std::optional<DevicePerformanceClass> result;
    // Runs to the end instead of stopping at the first hit, which is what makes the last mention
    // count: "Slow=iPad2|Medium=iPad2" gives Medium.
    for (const PerformanceClassRecord& record : performanceClassDefinition)
    {
        if (std::ranges::count(record.deviceTypes, device) > 0)
        {
            result = record.performanceClass;
        }
    }
    return result;
}

} // namespace Performance
