/*
 * Moves sliding lists by finger and by call and checks which page they rest on. Elements and List
 * write the scene as JSON, where a manager fills the list from its children; Focus listens to the
 * list and keeps the page last focused and the number of drags. Most checks compare that name with
 * the place of the page, which is at x 0 when it is in view. Movements need frames to settle,
 * whereas calls that pass false for animation take effect at once. Further tests empty, refill,
 * resize or block a list in the middle of its work.
 */
#include "engine/physics/BoxCollider.h"
#include "game/ui/lists/GridListManager.h"
#include "game/ui/lists/SlideList.h"
#include "game/ui/touch/ObserverCollider.h"
#include "sdk/ui/lists/ListElement.h"
#include "sdk/ui/placement/Grid.h"
#include "tests/ui/InterfaceScene.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

/// Elements whose names are the given letters.
std::string Elements(std::string_view names, const std::string& size)
{
    // The size is pasted in as JSON, so it must be an array such as [100, 100, 0].
    std::string elements;
    for (const char name : names)
    {
        elements += elements.empty() ? "" : ",";
        elements += R"({"name": ")" + std::string{name} +
                    R"(", "components": [{"type": "BoundsObject", "boundsMode": "BoundsRelative",
                        "bounds": {"centre": [0, 0, 0], "size": )" +
                    size + "}}]}";
    }
    return elements;
}

/// A list with a manager that fills it with the given elements.
std::string List(const std::string& elements, const std::string& fields = {},
                 const std::string& manager = "ListManager")
{
    // The fields follow directly after visibleArea, so they must begin with a comma unless they
    // are empty.
    return R"({"name": "List", "components": [{"type": "BoxCollider"}, {"type": "ObserverCollider"},
        {"type": "SlideList", "visibleArea": [175, 118])" +
           fields + R"(}]}, {"name": "Manager", "components": [{"type": ")" + manager +
           R"(", "list": "/List"}], "children": [)" + elements + "]}";
}

const std::string threePages = Elements("abc", "[100, 100, 0]");

// Has to be created after the scene has filled the list; a focus set before that is not seen, and
// name stays empty until the next change.
struct Focus : Referable
{
    explicit Focus(SlideList& list)
    {
        list.FocusChange.Add(this, &Focus::HandleFocusChange);
        list.EndDrag.Add(this, &Focus::HandleEndDrag);
    }

    void HandleFocusChange(ListElement& element) { name = element.Name(); }
    void HandleEndDrag() { ++drags; }

    std::string name;
    int drags = 0;
};

} // namespace

TEST(SlideLists, ComeToRestOnAPage)
{
    InterfaceScene scene(List(threePages));
    SlideList& list = scene.Get<SlideList>("List");
    const Focus focus(list);
    const auto place = [](const char* name) { return FindObject(name)->Transform().Position().x; };
    EXPECT_NEAR(place("b"), 175, 0.1f);

    // Slowly past the middle between two pages.
    scene.Down({80, 0});
    // One unit in three frames is too slow for a flick, so the distance decides. Pages lie 175
    // apart, and the 100 units from 80 to -20 pass the middle at 87.5, which makes b the nearest.
    for (int x = 80; x >= -20; x -= 1)
    {
        scene.Move({static_cast<float>(x), 0});
        scene.Step(2);
    }
    EXPECT_TRUE(list.IsDragging());
    scene.Up({-20, 0});
    EXPECT_EQ(focus.drags, 1);
    EXPECT_TRUE(list.IsAnimating());
    scene.Step(100);
    EXPECT_FALSE(list.IsAnimating());
    EXPECT_EQ(focus.name, "b");
    EXPECT_NEAR(place("b"), 0, 0.1f);

    // A flick goes one page, and not beyond the last.
    for (int flick = 0; flick < 2; ++flick)
    {
        // 15 units are far from the middle, so here the speed turns the page. The first flick
        // leads from b to c, the second finds no further page and stays.
        scene.Down({0, 0});
        scene.Move({-5, 0});
        scene.Move({-15, 0});
        scene.Up({-15, 0});
        scene.Step(100);
        EXPECT_EQ(focus.name, "c");
        EXPECT_NEAR(place("c"), 0, 0.1f);
    }

    list.SetCurrentElement(0, true);
    scene.Step(100);
    EXPECT_EQ(focus.name, "a");

    scene.Down({0, 0});
    scene.Move({-1, 0});
    scene.Up({-1, 0});
    scene.Step(100);
    EXPECT_EQ(focus.name, "a") << "a tap that trembles is no second flick";
    // An index past the end is cut to the last page, and without animation the list is there
    // before another frame passes.
    list.SetCurrentElement(7, false);
    EXPECT_EQ(focus.name, "c");
    EXPECT_NEAR(place("c"), 0, 0.1f);
}

TEST(SlideLists, BeginOnThePageThatIsChosenWhenTheyAreCreated)
{
    struct Choice : Referable
    {
        // Chooses a page from within the list's own event, while the list is still being filled.
        void HandleListCreated() { list->SetCurrentElement(2, false); }
        Ref<SlideList> list;
    };
    InterfaceScene scene(List(threePages));
    SlideList& list = scene.Get<SlideList>("List");
    const Focus focus(list);
    Choice choice;
    choice.list = &list;
    list.ListCreated.Add(&choice, &Choice::HandleListCreated);

    // The pages are copied, because ClearList empties the list they come from.
    const std::vector<Ref<ListElement>> pages = list.Elements();
    list.ClearList();
    list.AddElementRange(pages);
    // The frames would show a list that first obeys and then slides back to its first page.
    scene.Step(100);
    EXPECT_EQ(focus.name, "c");
    EXPECT_NEAR(FindObject("c")->Transform().Position().x, 0, 0.1f);
}

TEST(SlideLists, FollowTheFingerAlsoWhenTheyAreFilledAgain)
{
    InterfaceScene scene(List(Elements("ab", "[100, 100, 0]")));
    SlideList& list = scene.Get<SlideList>("List");
    ObserverCollider& touchable = FindObject("a")->AddComponent<ObserverCollider>();
    const std::vector<Ref<ListElement>> pages = list.Elements();
    // Filling the list repeatedly, and setting the colliders up once more, must not connect an
    // element's touches several times. With a handler left over from an earlier round, one
    // movement of -10 would be added more than once.
    for (int time = 0; time < 3; ++time)
    {
        list.ClearList();
        list.AddElementRange(pages);
    }
    list.SetUpelementsColliders(*pages.front());

    // The touch is made by hand and given straight to the collider, so the result depends on the
    // connected handlers alone and not on how DragObserver finds what lies under a finger.
    ObserverTouch touch(*DragObserver::Instance(), 0);
    touch.deltaWorldPosition = {-10, 0};
    touchable.BeginMove(touch);
    touchable.Moving(touch);
    EXPECT_NEAR(list.DesiredPosition().x, -10, 0.01f);
}

TEST(SlideLists, LetGoWhenTheyAreEmptiedUnderAFinger)
{
    InterfaceScene scene(List(threePages));
    SlideList& list = scene.Get<SlideList>("List");
    scene.Down({0, 0});
    scene.Move({-5, 0});
    scene.Move({-15, 0});
    // The finger is still down and its page is gone; lifting it must end the drag all the same.
    list.ClearList();
    scene.Up({-15, 0});
    scene.Step();
    EXPECT_FALSE(list.IsDragging());
    // A new drag over the empty list has nothing to settle on and may not start an animation.
    scene.Down({0, 0});
    scene.Move({-5, 0});
    scene.Move({-15, 0});
    scene.Up({-15, 0});
    EXPECT_FALSE(list.IsAnimating());
}

TEST(SlideLists, ComeToRestWhenTouchesAreBlockedUnderAFinger)
{
    InterfaceScene scene(List(threePages));
    const SlideList& list = scene.Get<SlideList>("List");
    scene.Down({80, 0});
    scene.Move({70, 0});
    scene.Move({-40, 0});
    TouchBlock block;
    // The finger is lifted while touches are blocked. The list was dragged from 80 to -40, which
    // is 120 units and past the middle at 87.5, so it must still come to rest on b.
    block.Take();
    scene.Up({-40, 0});
    block.Release();
    scene.Step(100);
    EXPECT_FALSE(list.IsAnimating());
    EXPECT_NEAR(FindObject("b")->Transform().Position().x, 0, 0.1f);
}

TEST(SlideLists, AWheelHasNoEnds)
{
    InterfaceScene scene(List(Elements("abcdefgh", "[49, 49, 0]"),
                              R"(, "slideMode": "Wheel", "movementBounds": "Rotation")"));
    SlideList& list = scene.Get<SlideList>("List");
    const Focus focus(list);
    std::string seen;
    for (int step = 0; step < 10; ++step)
    {
        list.SwitchToElementByOne(1);
        scene.Step(100);
        EXPECT_NEAR(FindObject(focus.name)->Transform().Position().x, 0, 0.1f);
        seen += focus.name;
    }
    // Ten steps over eight elements pass from h to a and end on c.
    EXPECT_EQ(seen, "bcdefghabc");
}

TEST(SlideLists, AFlickTurnsAWheelByOne)
{
    InterfaceScene scene(List(Elements("abcdefgh", "[49, 49, 0]"),
                              R"(, "slideMode": "Wheel", "movementBounds": "Rotation")"));
    SlideList& list = scene.Get<SlideList>("List");
    const Focus focus(list);
    std::string seen;
    for (int flick = 0; flick < 10; ++flick)
    {
        scene.Down({40, 0});
        // The finger travels 80 units, more than the 49 of an element, and still each flick may
        // turn the wheel by just one.
        for (float x = 40; x > -40; x -= 8) // so far that elements change their end
        {
            scene.Move({x, 0});
        }
        scene.Up({-40, 0});
        scene.Step(100);
        seen += focus.name;
    }
    EXPECT_EQ(seen, "bcdefghabc");
}

TEST(GridLists, MakePagesAndUseThemAgain)
{
    InterfaceScene scene(List(Elements("abcdefg", "[50, 50, 0]"), "", "GridListManager"));
    const SlideList& list = scene.Get<SlideList>("List");
    // An area of 175 by 118 holds three columns and two rows of 50, so seven elements make a page
    // of six and a page of one.
    ASSERT_EQ(list.Elements().size(), 2u);
    EXPECT_EQ(list.Elements()[0]->Name(), "grid1");
    EXPECT_EQ(list.Elements()[0]->GetComponent<Grid>()->Elements().size(), 6u);
    EXPECT_EQ(list.Elements()[1]->GetComponent<Grid>()->Elements().size(), 1u);
    // The second page has its middle at 175, and its first column lies a third of the width to the
    // left of it.
    EXPECT_NEAR(FindObject("g")->Transform().Position().x, 175 - 175.0f / 3, 0.1f);

    scene.Get<SlideList>("List").SetCurrentElement(1, false);
    // Two columns and two rows now hold four elements, which leaves e, f and g for the second
    // page. With that page in view, the first of two columns 60 wide has its middle at -30.
    scene.Get<SlideList>("List").SetVisibleArea({120, 118});
    ASSERT_EQ(list.Elements().size(), 2u) << "two columns with two rows";
    EXPECT_EQ(list.Elements()[1]->GetComponent<Grid>()->Elements().size(), 3u);
    EXPECT_NEAR(FindObject("e")->Transform().Position().x, -30, 0.1f) << "the second is in view";

    scene.Get<GridListManager>("Manager").ClearList();
    EXPECT_TRUE(list.Elements().empty());
    EXPECT_EQ(FindObject("grid1"), nullptr) << "hidden until there is something to show";
}

TEST(SlideLists, KeepTheirPageWhenTheirWindowChanges)
{
    InterfaceScene scene(List(threePages));
    SlideList& list = scene.Get<SlideList>("List");
    list.SetCurrentElement(1, false);
    const auto place = [](const char* name) { return FindObject(name)->Transform().Position().x; };
    // The window grows, shrinks and grows again without a frame in between, so the places must be
    // corrected inside SetVisibleArea. Neighbours lie one window width apart, which keeps them out
    // of view.
    for (const float width : {468.0f, 200.0f, 468.0f})
    {
        list.SetVisibleArea({width, 118});
        EXPECT_NEAR(place("b"), 0, 0.1f) << "it stays in focus";
        EXPECT_NEAR(place("c"), width, 0.1f) << "and alone";
    }
    // Turning on must work with the new distances and not with those from before the change.
    list.SwitchToElementByOne(1);
    scene.Step(100);
    EXPECT_NEAR(place("c"), 0, 0.1f);
}
