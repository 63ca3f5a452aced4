/*
 * Ties each device model to a text, so that described data can name it by word. The texts are
 * spelt exactly like the enumerators, and the whole enum is covered, Undefined included.
 */
#include "game/performance/iOSDeviceType.h"

#include "engine/core/TypeBuilder.h"

namespace Performance
{

void Describe(engine::TypeBuilder<iOSDeviceType>& type)
{
    // A model added to the enum needs a line here too, or no text will stand for it. The order of
    // the lines does not matter, since each carries its own value, but changing a text cuts off
    // data that already uses the old spelling.
    type.Value("Undefined", iOSDeviceType::Undefined)
        .Value("iPhone1G", iOSDeviceType::iPhone1G)
        .Value("iPhone3G", iOSDeviceType::iPhone3G)
        .Value("iPhone3GS", iOSDeviceType::iPhone3GS)
        .Value("iPhone4", iOSDeviceType::iPhone4)
        .Value("iPhone4S", iOSDeviceType::iPhone4S)
        .Value("iPhone5", iOSDeviceType::iPhone5)
        .Value("iPhone5S", iOSDeviceType::iPhone5S)
        .Value("iPod1", iOSDeviceType::iPod1)
        .Value("iPod2", iOSDeviceType::iPod2)
        .Value("iPod3", iOSDeviceType::iPod3)
        .Value("iPod4", iOSDeviceType::iPod4)
        .Value("iPod5", iOSDeviceType::iPod5)
        .Value("iPad1", iOSDeviceType::iPad1)
        .Value("iPad2", iOSDeviceType::iPad2)
        .Value("iPad3", iOSDeviceType::iPad3)
        .Value("iPad4", iOSDeviceType::iPad4)
        .Value("iPadAir", iOSDeviceType::iPadAir)
        .Value("iPadMini", iOSDeviceType::iPadMini)
        .Value("iPadMiniRetina", iOSDeviceType::iPadMiniRetina)
        .Value("iPhone6", iOSDeviceType::iPhone6)
        .Value("iPhone6plus", iOSDeviceType::iPhone6plus)
        .Value("iPadMiniRetina3", iOSDeviceType::iPadMiniRetina3)
        .Value("iPadPro", iOSDeviceType::iPadPro)
        .Value("iPadAir2", iOSDeviceType::iPadAir2)
        .Value("iPod6", iOSDeviceType::iPod6)
        .Value("iPadMiniRetina2", iOSDeviceType::iPadMiniRetina2)
        .Value("iPhoneX", iOSDeviceType::iPhoneX);
}

} // namespace Performance
