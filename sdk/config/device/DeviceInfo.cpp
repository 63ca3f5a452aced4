/*
 * Reads the device's hardware facts, judges them against minimum values and writes them to the
 * log. GetDeviceInfoData keeps the result of the first Read for the rest of the run; the judgement
 * in IsGoodDevice and the Show methods work from that record. Log lines pass through one local
 * helper to ZQLogger, so its debug switch and level decide whether they appear.
 */
#include "sdk/config/device/DeviceInfo.h"

#include "device/Java.h"
#include "engine/core/Device.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "engine/render/Screen.h"
#include "sdk/config/ZQLogger.h"

#include <algorithm>
#include <cmath>

using namespace engine;

namespace
{

// A good device has at least this.
constexpr int goodCores = 4;
constexpr int goodMemory = 1500;        // MB
constexpr int goodGraphicsMemory = 200; // MB

// The first piece is text and not a LogPriority, so these lines go out with Standard priority:
// they need the debug switch and at least the level STANDARD.
template <class... Pieces>
void Log(const Pieces&... pieces)
{
    ZQLogger::Info("DeviceInfo : ", pieces...);
}

device::JavaObject& DisplayMetrics()
{
    return device::JavaClass("android.util.DisplayMetrics");
}

// A reading of zero or less, which includes the fallback 0, is replaced by the engine's own value.
float DotsPerInch(std::string_view field)
{
    const float dots = DisplayMetrics().Call(field).Or(0.0f);
    return dots > 0 ? dots : Screen::Dpi();
}

float ScreenDiagonalInches()
{
    const float dpi = DeviceInfoData::GetDPI();
    // Pixels divided by dots per inch give the sides in inches, and Pythagoras gives the diagonal:
    // 1080 x 1920 at 400 dpi is 2.7 x 4.8 inches, so about 5.507, which is rounded to 5.5.
    const float inches = std::hypot(static_cast<float>(Screen::Width()) / dpi,
                                    static_cast<float>(Screen::Height()) / dpi);
    return static_cast<float>(Round(inches, 1));
}

std::string ScreenSize()
{
    return Format("Screen width x height: {0} x {1}", Screen::Width(), Screen::Height());
}

std::string ScreenResolution()
{
    const Resolution resolution = Screen::CurrentResolution();
    return Format("Screen current resolution: {0} x {1} @ {2}Hz", resolution.width,
                  resolution.height, resolution.refreshRate);
}

} // namespace

DeviceInfoData DeviceInfoData::Read()
{
    const Device& device = Device::Current();
    DeviceInfoData data;
    data.DeviceName = device.name;
    data.DeviceType = device.kind;
    data.DeviceModel = device.model;
    data.ProcessorType = device.processorType;
    data.ProcessorFrequencyMHz = device.processorFrequency;
    data.ProcessorCores = device.processorCount;
    data.SystemMemorySize = device.memorySize;
    data.GraphicsMemorySize = device.graphicsMemorySize;
    data.GraphicsDeviceName = device.graphicsName;
    data.GraphicsDeviceVendor = device.graphicsVendor;
    data.GraphicsDeviceType = device.graphicsKind;
    data.ShadowSupport = device.hasShadows;
    data.ScreenDiagonal = ScreenDiagonalInches();
    data.DeviceOS = device.operatingSystem;
    data.DeviceOSShort = ShortenDeviceOS(device.operatingSystem);
    data.DeviceOSFamily = device.operatingSystemFamily;
    return data;
}

// Tests cores, memory and graphics memory in this order and reports only the first shortfall; a
// value equal to the wanted one is enough. With 8 cores and 1024 MB the answer is "1024 memory,
// good is: 1500", whatever the graphics memory is. A fact left at 0 counts as too little.
std::string DeviceInfoData::Weakness() const
{
    const struct
    {
        int present;
        int wanted;
        const char* what;
    } needs[] = {
        {ProcessorCores, goodCores, "cores"},
        {SystemMemorySize, goodMemory, "memory"},
        {GraphicsMemorySize, goodGraphicsMemory, "graphics memory"},
    };
    for (const auto& [present, wanted, what] : needs)
    {
        if (present < wanted)
        {
            return Format("{0} {1}, good is: {2}", present, std::string(what), wanted);
        }
    }
    return {};
}

float DeviceInfoData::GetDPI()
{
    // Each direction falls back to the engine's value separately, so the mean can combine a
    // reading of the system with one of the engine.
    return (DotsPerInch("xdpi") + DotsPerInch("ydpi")) / 2;
}

std::string DeviceInfoData::ShortenDeviceOS(const std::string& longOS)
{
    // Without a slash, find returns npos and substr keeps the whole text. "iPhone OS 9.1/x" is cut
    // to "iPhone OS 9.1", loses its blanks and becomes "iOS9.1".
    return Replace(Replace(longOS.substr(0, longOS.find('/')), " ", ""), "iPhone", "i");
}

// The size and resolution lines are read from the screen at the call, not from the data. They can
// therefore differ from the diagonal, which was computed when the data was read.
std::string ToText(const DeviceInfoData& data)
{
    return Join({"[DeviceInfoData 1.5.0]", "Device name: " + data.DeviceName,
                 "Device type: " + data.DeviceType, "Device model: " + data.DeviceModel,
                 "Processor frequency: " + std::to_string(data.ProcessorFrequencyMHz),
                 "Processor type: " + data.ProcessorType,
                 "Processor cores: " + std::to_string(data.ProcessorCores),
                 "System memory: " + std::to_string(data.SystemMemorySize),
                 "Graphics memory: " + std::to_string(data.GraphicsMemorySize),
                 "Graphics device name: " + data.GraphicsDeviceName,
                 "Graphics device vendor: " + data.GraphicsDeviceVendor,
                 "Graphics device type: " + data.GraphicsDeviceType,
                 "Shadow support: " + engine::ToText(data.ShadowSupport),
                 "Device OS: " + data.DeviceOS, "Device OS short: " + data.DeviceOSShort,
                 "Device OS family: " + data.DeviceOSFamily, ScreenSize(), ScreenResolution(),
                 "Screen diagonal: " + engine::ToText(data.ScreenDiagonal)},
                "\n");
}

const DeviceInfoData& DeviceInfo::GetDeviceInfoData()
{
    // A local static is initialised once, at the first call, even when several threads arrive
    // together. The reference stays valid until the program ends, but later changes of the device
    // are not noticed.
    static const DeviceInfoData data = DeviceInfoData::Read();
    return data;
}

// The description affects only the log; the verdict is the same either way and rests on an empty
// Weakness.
bool DeviceInfo::IsGoodDevice(bool showDescription)
{
    const DeviceInfoData& data = GetDeviceInfoData();
    const std::string weakness = data.Weakness();
    if (showDescription)
    {
        const std::string description =
            data.DeviceName + ", " + data.DeviceType + ", " + data.DeviceModel;
        if (weakness.empty())
        {
            Log("This is a good device. ", description);
            ShowDeviceShortInfo();
        }
        else
        {
            Log("Weak device, has only ", weakness, ". Device: ", description);
        }
    }
    return weakness.empty();
}

int DeviceInfo::GetFontSizeForGUI()
{
    constexpr int smallScreen = 770;
    constexpr int smallFont = 11;
    constexpr int linesOnLargeScreens = 70;
    const int longerSide = std::max(Screen::Width(), Screen::Height());
    // The two rules meet without a jump: 769 pixels give 11, and 770 / 70 is 11 too. A longer side
    // of 1920 gives 27, as integer division drops the rest. Taking the longer side makes the
    // result independent of the orientation.
    return longerSide < smallScreen ? smallFont : longerSide / linesOnLargeScreens;
}

int DeviceInfo::GetScreenWidthNative()
{
    // The fallback is 0 here, not the engine's width, so a caller has to allow for 0 before
    // dividing by it.
    return DisplayMetrics().Call("widthPixels").Or(0);
}

int DeviceInfo::GetScreenHeightNative()
{
    return DisplayMetrics().Call("heightPixels").Or(0);
}

void DeviceInfo::ShowDeviceShortInfo()
{
    const DeviceInfoData& data = GetDeviceInfoData();
    Log("Processor cores: ", data.ProcessorCores, ". System memory: ", data.SystemMemorySize);
}

void DeviceInfo::ShowDeviceInfo(bool allInOneDebug)
{
    const DeviceInfoData& data = GetDeviceInfoData();
    // The verdict is asked for with false, because true would write its own lines to the log ahead
    // of these facts.
    const std::vector<std::string> facts = {
        "Processor type: " + data.ProcessorType + ", cores: " + std::to_string(data.ProcessorCores),
        "Graphics memory size: " + std::to_string(data.GraphicsMemorySize),
        "Shadows support: " + engine::ToText(data.ShadowSupport),
        "System memory: " + std::to_string(data.SystemMemorySize),
        ScreenSize(),
        ScreenResolution(),
        "Good device: " + engine::ToText(IsGoodDevice(false))};
    if (allInOneDebug)
    {
        Log(Join(facts, "\n"));
        return;
    }
    for (const std::string& fact : facts)
    {
        Log(fact);
    }
}

void DeviceInfo::ShowDeviceFullInfo()
{
    Log(ToText(GetDeviceInfoData()));
}
