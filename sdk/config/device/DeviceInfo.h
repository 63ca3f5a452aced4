#pragma once

#include <string>

/// What the device is made of, taken once.
struct DeviceInfoData
{
    std::string DeviceName;
    std::string DeviceType;
    std::string DeviceModel;
    std::string ProcessorType;
    int ProcessorFrequencyMHz = 0;
    int ProcessorCores = 0;
    int SystemMemorySize = 0;   ///< MB
    int GraphicsMemorySize = 0; ///< MB
    std::string GraphicsDeviceName;
    std::string GraphicsDeviceVendor;
    std::string GraphicsDeviceType;
    bool ShadowSupport = false;
    float ScreenDiagonal = 0; ///< inches, to one decimal
    std::string DeviceOS;
    std::string DeviceOSShort;
    std::string DeviceOSFamily;

    static DeviceInfoData Read();

    /// What there is too little of for demanding features; empty for a good device.
    std::string Weakness() const;

    /// Dots per inch, the mean of both directions.
    static float GetDPI();

    /// Without what follows a slash, and without blanks.
    static std::string ShortenDeviceOS(const std::string& longOS);
};

/// The profile of the device, one for each line.
std::string ToText(const DeviceInfoData& data);

/// Judges the device and writes about it to the SDK's log.
class DeviceInfo
{
public:
    static const DeviceInfoData& GetDeviceInfoData();

    /// Whether the device is strong enough for what costs much; says why, if asked to.
    static bool IsGoodDevice(bool showDescription);

    /// A size that suits the screen, pixels.
    static int GetFontSizeForGUI();

    static int GetScreenWidthNative();
    static int GetScreenHeightNative();

    static void ShowDeviceShortInfo();

    /// In one line of the log, or in one for each fact.
    static void ShowDeviceInfo(bool allInOneDebug);
    static void ShowDeviceFullInfo();
};
