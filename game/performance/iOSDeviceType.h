/*
 * Numbers the device models and declares the function that describes them to the engine.
 */
#pragma once

#include <cstdint>

namespace engine
{
template <class T>
class TypeBuilder;
}

namespace Performance
{

/// Models that the publisher's texts and the tables in scenes can name.
enum class iOSDeviceType : std::int32_t
{
    // The numbers follow neither age nor speed: iPadMiniRetina3 is 22 and iPadMiniRetina2 is 26.
    // Compare them for equality only, and give a new model the next free number so that the others
    // keep theirs.
    Undefined = 0,
    iPhone1G = 1,
    iPhone3G = 2,
    iPhone3GS = 3,
    iPhone4 = 4,
    iPhone4S = 5,
    iPhone5 = 6,
    iPhone5S = 7,
    iPod1 = 8,
    iPod2 = 9,
    iPod3 = 10,
    iPod4 = 11,
    iPod5 = 12,
    iPad1 = 13,
    iPad2 = 14,
    iPad3 = 15,
    iPad4 = 16,
    iPadAir = 17,
    iPadMini = 18,
    iPadMiniRetina = 19,
    iPhone6 = 20,
    iPhone6plus = 21,
    iPadMiniRetina3 = 22,
    iPadPro = 23,
    iPadAir2 = 24,
    iPod6 = 25,
    iPadMiniRetina2 = 26,
    iPhoneX = 27
};
// Stands in the enum's namespace, where an unqualified call with this builder finds it.
void Describe(engine::TypeBuilder<iOSDeviceType>& type);

} // namespace Performance
