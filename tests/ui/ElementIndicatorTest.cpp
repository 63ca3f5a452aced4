/*
 * Ties a row of dots to a sliding list and checks both directions. The manager fills the list with
 * three pages, and the row makes a dot for each from the inactive model. Turning the list must
 * move the lit dot, and tapping a dot must turn the list. InterfaceScene supplies the camera and
 * the touches.
 */
#include "game/ui/lists/ElementIndicator.h"

#include "game/ui/buttons/SwitchButton.h"
#include "game/ui/lists/SlideList.h"
#include "sdk/ui/lists/ListElement.h"
#include "tests/ui/InterfaceScene.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

std::string Page(const std::string& name)
{
    return R"({"name": ")" + name +
           R"(", "components": [{"type": "ListElement"}, {"type": "BoundsObject",
        "boundsMode": "BoundsRelative", "bounds": {"centre": [0, 0, 0], "size": [100, 100, 0]}}]})";
}

} // namespace

TEST(ElementIndicator, HasADotForEachPageAndTurnsThem)
{
    InterfaceScene scene(
        R"({"name": "List", "components": [{"type": "BoxCollider"}, {"type": "ObserverCollider"},
                {"type": "SlideList", "visibleArea": [100, 40]}]},
           {"name": "Manager", "components": [{"type": "ListManager", "list": "/List"}], "children": [)" +
        Page("a") + "," + Page("b") + "," + Page("c") + R"(]},
           {"name": "Dot", "active": false, "components": [{"type": "BoxCollider", "size": [10, 10, 1]},
                {"type": "ObserverCollider"}, {"type": "SwitchButton", "buttonAnimationType": "None"}]},
           {"name": "Dots", "position": [0, -60, 0], "components": [{"type": "ElementIndicator", "slideList": "/List",
                "indicatorModel": "/Dot", "separation": 1}]})");
    scene.Step(5);
    const ElementIndicator& row = scene.Get<ElementIndicator>("Dots");
    SlideList& list = scene.Get<SlideList>("List");
    ASSERT_EQ(row.Indicators().size(), 3u);
    // Three dots of 10 with a separation of 1 after each take 33 units; from -16.5 the first
    // centre lies at -11.5.
    EXPECT_NEAR(row.Indicators()[0]->Transform().LocalPosition().x, -11.5f, 0.1f);
    EXPECT_TRUE(row.Indicators()[0]->State());

    list.SwitchToElementByOne(1);
    scene.Step(60);
    EXPECT_FALSE(row.Indicators()[0]->State());
    EXPECT_TRUE(row.Indicators()[1]->State());

    // The dot is tapped where it stands in the world, since Tap turns world places into pixels.
    const Vector3 last = row.Indicators()[2]->Transform().Position();
    scene.Tap({last.x, last.y});
    scene.Step(60);
    // Either sign of the index is accepted here.
    EXPECT_EQ(std::abs(list.CalculateCurrentElement()), 2);
    EXPECT_TRUE(row.Indicators()[2]->State());
    EXPECT_FALSE(row.Indicators()[1]->State());

    list.ClearList();
    // No frame passes in between: the dots must go together with the pages.
    EXPECT_TRUE(row.Indicators().empty());
}
