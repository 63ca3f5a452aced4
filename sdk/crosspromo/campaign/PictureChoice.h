#pragma once

#include <optional>
#include <string>

namespace engine
{
class JsonValue;
}

/// Which picture of a creative suits the screen. A document lists them as [height by width, width,
/// height, path]. Each function gives a path, or none when no picture suits, and throws what is
/// wrong with the list.
namespace PictureChoice
{

struct ScreenSize
{
    float width;  ///< pixels
    float height; ///< pixels

    float Ratio() const { return height / width; }
};

using Path = std::optional<std::string>;

/// One of exactly the screen's size, else the last one of its shape.
Path ForFullscreen(const engine::JsonValue& pictures, const ScreenSize& screen);

/// The widest match for the screen's shape, else the nearest shape that stands as the screen does.
Path ForRect(const engine::JsonValue& pictures, const ScreenSize& screen);

/// The same for a strip across the screen.
Path ForBanner(const engine::JsonValue& pictures, const ScreenSize& screen);

/// One of exactly that height, else the first that fits across the screen at that height.
/// @param height of the screen's, 0 to 1
Path ForScreenAd(const engine::JsonValue& pictures, const ScreenSize& screen, float height);

} // namespace PictureChoice
