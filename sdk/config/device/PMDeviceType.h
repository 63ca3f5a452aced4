#pragma once

namespace engine
{
template <class T>
class TypeBuilder;
}

/// Device models that configurations name: "ADS_CAMPAIGN_" and the name is a parameter, and
/// providers can be excluded by it.
enum class PMDeviceType
{
    Unknown = 0,
    iPhone1G = 1,
    iPhone3G = 2,
    iPhone3GS = 3,
    iPhone4 = 4,
    iPhone4S = 5,
    iPhone5 = 6,
    iPhone5C = 7,
    iPhone5S = 8,
    iPhone6 = 9,
    iPhone6Plus = 10,
    iPhone6S = 11,
    iPhone6SPlus = 12,
    iPhone7 = 13,
    iPhone7Plus = 14,
    iPhoneSE = 15,
    iPhone8 = 16,
    iPhone8Plus = 17,
    iPhoneX = 18,
    iPodTouch1 = 19,
    iPodTouch2 = 20,
    iPodTouch3 = 21,
    iPodTouch4 = 22,
    iPodTouch5 = 23,
    iPodTouch6 = 24,
    iPad1 = 25,
    iPad2 = 26,
    iPad3 = 27,
    iPad4 = 28,
    iPadAir = 29,
    iPadAir2 = 30,
    iPadMini = 31,
    iPadMiniRetina = 32,
    iPadMiniRetina2 = 33,
    iPadMiniRetina3 = 34,
    iPadPro = 35,
    iPadPro2 = 36,
    iPadProMini2 = 37,
    appleTV4 = 38,
};

void Describe(engine::TypeBuilder<PMDeviceType>& type);
