/*
 * Picks the path of one picture for a screen in a single walk over the document's list.
 * ForFullscreen goes by pixels and then shape, ForRect and ForBanner share NearestShape, and
 * ForScreenAd goes by height. The walks keep a pointer into the list, and PathOf reads the path
 * only of the picture that was chosen, or gives none for null.
 */
#include "sdk/crosspromo/campaign/PictureChoice.h"

#include "sdk/crosspromo/campaign/DocumentValues.h"

#include <cmath>

using namespace engine;

namespace PictureChoice
{

namespace
{

constexpr std::size_t ratioIndex = 0;
constexpr std::size_t widthIndex = 1;
constexpr std::size_t heightIndex = 2;
constexpr std::size_t pathIndex = 3;

constexpr float bannerHeight = 0.1f; ///< of the screen's

// The tolerance is absolute. It is wide for banner ratios, where 0.17 matches 0.178, but almost
// exact for the pixel heights in ForScreenAd.
bool Matches(float a, float b)
{
    constexpr float tolerance = 0.01f;
    return std::abs(a - b) <= tolerance;
}

Path PathOf(const JsonValue* picture)
{
    return picture != nullptr ? Path(TextAt(*picture, pathIndex)) : std::nullopt;
}

Path NearestShape(const JsonValue& pictures, const ScreenSize& screen, float wanted,
                  bool mustStandAsScreen)
{
    const JsonValue* chosen = nullptr;
    float chosenRatio = -1;
    float chosenWidth = -1;
    for (const JsonValue& picture : pictures.Array())
    {
        const float ratio = RealAt(picture, ratioIndex);
        const auto width = static_cast<float>(IntegerAt(picture, widthIndex));
        const bool isMatch = Matches(wanted, ratio);
        bool isBetter = isMatch;
        // Once a match is held, only another match with a width closer to the screen's replaces
        // it. On a screen 1080 wide, 1024 beats 750, being 56 away instead of 330. A tie keeps the
        // earlier picture.
        if (Matches(wanted, chosenRatio))
        {
            isBetter =
                isMatch && std::abs(screen.width - width) < std::abs(screen.width - chosenWidth);
        }
        else if (!isMatch)
        {
            // A ratio of 1 counts as both upright and lying. For a wanted 1.78, a picture of 1.33
            // stands as the screen does and one of 0.75 does not.
            const bool standsAsScreen = (wanted >= 1 && ratio >= 1) || (wanted <= 1 && ratio <= 1);
            isBetter = (standsAsScreen || !mustStandAsScreen) &&
                       std::abs(wanted - ratio) < std::abs(wanted - chosenRatio);
        }
        if (isBetter)
        {
            chosen = &picture;
            chosenRatio = isMatch ? wanted : ratio;
            chosenWidth = width;
        }
    }
    return PathOf(chosen);
}

} // namespace

Path ForFullscreen(const JsonValue& pictures, const ScreenSize& screen)
{
    const JsonValue* ofSameShape = nullptr;
    for (const JsonValue& picture : pictures.Array())
    {
        if (static_cast<float>(IntegerAt(picture, widthIndex)) == screen.width &&
            static_cast<float>(IntegerAt(picture, heightIndex)) == screen.height)
        {
            return PathOf(&picture);
        }
        // The walk goes on after this, since a picture of exactly the screen's size may still
        // follow.
        if (Matches(RealAt(picture, ratioIndex), screen.Ratio()))
        {
            ofSameShape = &picture;
        }
    }
    return PathOf(ofSameShape);
}

Path ForRect(const JsonValue& pictures, const ScreenSize& screen)
{
    return NearestShape(pictures, screen, screen.Ratio(), true);
}

Path ForBanner(const JsonValue& pictures, const ScreenSize& screen)
{
    // The strip is as wide as the screen and a tenth as high: 1080 by 1920 gives about 0.178. It
    // lies flat even on an upright screen, so its standing is not compared with the screen's.
    return NearestShape(pictures, screen, bannerHeight * screen.Ratio(), false);
}

Path ForScreenAd(const JsonValue& pictures, const ScreenSize& screen, float height)
{
    const float wantedHeight = screen.height * height;
    const JsonValue* chosen = nullptr;
    for (const JsonValue& picture : pictures.Array())
    {
        const float pictureWidth = RealAt(picture, widthIndex);
        const float pictureHeight = RealAt(picture, heightIndex);
        // A picture of the right height that is too wide is passed over and does not become the
        // fallback either.
        if (Matches(wantedHeight, pictureHeight))
        {
            if (pictureWidth <= screen.width)
            {
                return PathOf(&picture);
            }
        }
        else if (chosen == nullptr && wantedHeight * pictureWidth / pictureHeight <= screen.width)
        {
            chosen = &picture;
        }
    }
    return PathOf(chosen);
}

} // namespace PictureChoice
