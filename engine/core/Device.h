#pragma once

#include <string>

namespace engine
{

/// What the program knows of the device that it runs on. Read from the machine at first use; the
/// renderer fills in the graphics, and a test may set anything.
struct Device
{
    std::string name;              ///< as its owner calls it
    std::string model;             ///< as its maker calls it
    std::string kind = "Handheld"; ///< "Handheld", "Console" or "Desktop"
    std::string identifier;        ///< the same at every start, different on every device

    std::string processorType;
    int processorCount = 1;
    int processorFrequency = 0; ///< MHz, 0 when unknown
    int memorySize = 0;         ///< MB, 0 when unknown

    std::string graphicsName;
    std::string graphicsVendor;
    std::string graphicsVersion;            ///< of the drawing interface, without the driver's own
    std::string graphicsKind = "OpenGLES3"; ///< the drawing interface in use
    int graphicsMemorySize = 0;             ///< MB, 0 when unknown
    bool hasShadows = true;

    std::string operatingSystem; ///< with its version
    std::string operatingSystemFamily = "Linux";

    std::string language = "en"; ///< ISO 639, two small letters
    std::string region = "US";   ///< ISO 3166, two capitals

    static Device& Current();
};

} // namespace engine
