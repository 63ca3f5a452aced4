/*
 * Runs the SDK's windows, lists and edge placement in a ToolkitWorld and checks where things come
 * to rest. Windows are opened by name through the menu manager, which keeps a cycle of them to
 * lead back through; several tests destroy or hide one on the way. Lists are dragged by fingers,
 * and their position is read from the carrier, the common parent of their elements. Between an
 * action and its check the tests let enough steps pass for the movement to finish, or few enough
 * to catch it halfway.
 */
#include "engine/core/Log.h"
#include "engine/scene/Find.h"
#include "sdk/ui/lists/ListElementPMGUI.h"
#include "sdk/ui/lists/ListManagerPMGUI.h"
#include "sdk/ui/lists/SlideListPMGUI.h"
#include "sdk/ui/menu/MenuManagerPMGUI.h"
#include "sdk/ui/placement/PlacementManagerPMGUI.h"
#include "sdk/ui/tween/ScenodeAnimationPMGUI.h"
#include "tests/sdk/ToolkitWorld.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

/// A window that slides in from the right within 0.2 s.
MenuWindowPMGUI& AddWindow(ToolkitWorld& test, const std::string& name)
{
    // The bounds are as large as the screen, so a place outside its right edge puts the window's
    // middle near x 1920. The way's end keeps its default, which lets the window rest at x 0. The
    // object's name is what OpenMenu looks for.
    BoundsObjectPMGUI& bounds = test.Add<BoundsObjectPMGUI>(name);
    bounds.boundsMode = BoundsObjectPMGUI::BoundsCalculation::BoundsRelative;
    bounds.bounds.size = {1920, 1080, 0};
    auto& animation = bounds.Object().AddComponent<ScenodeAnimationPMGUI>();
    animation.animationTime = 0.2f;
    animation.boundsObject = &bounds;
    animation.animationData.resize(1);
    AnimationDataPMGUI& move = animation.animationData.front();
    move.isUsed = true;
    move.positionFromType = AnimationDataPMGUI::PositionType::ScreenEdgeOutside;
    move.positionFromEdge = ScreenEdgePosition::Right;
    return bounds.Object().AddComponent<MenuWindowPMGUI>();
}

/// A list of pages that are as wide as its window, 175 units.
struct Pages : Referable
{
    explicit Pages(ToolkitWorld& test)
        : list(test.AddTouchable({0, 0, 1}).Object().AddComponent<SlideListPMGUI>())
    {
        // Listens before the first page is added, so that no early change of focus is missed;
        // focus stays -1 until one is heard.
        list.FocusChange.Add(this, &Pages::HandleFocusChange);
        for (int page = 0; page < 3; ++page)
        {
            list.AddElement(test.Add<ListElementPMGUI>());
        }
    }

    void HandleFocusChange(int index) { focus = index; }

    SlideListPMGUI& list;
    int focus = -1;
};

} // namespace

TEST(ToolkitPlacement, PutsThingsInsideAndOutsideOfTheScreensEdges)
{
    ToolkitWorld test;
    const PlacementManagerPMGUI& placement = PlacementManagerPMGUI::Instance();
    const Transform& thing = SceneObject::Create("Thing").Transform();
    const auto place = [&](ScreenEdgePosition edge, bool inside) {
        return placement.GetScreenEdgePosition(edge, thing, {7, 8, 9}, {{}, {100, 50, 0}}, {10, 10},
                                               false, inside);
    };
    // The edges lie at 960 and 540. Inside, half the size and the margin are taken off: 960 - 50 -
    // 10 = 900 and 540 - 25 - 10 = 505. Outside they are added: 1020 and 575. An axis that the
    // edge doesn't fix keeps its value from {7, 8, 9}.
    EXPECT_EQ(place(ScreenEdgePosition::TopRight, true), Vector3(900, 505, 9));
    EXPECT_EQ(place(ScreenEdgePosition::TopRight, false), Vector3(1020, 575, 9));
    EXPECT_EQ(place(ScreenEdgePosition::Top, true), Vector3(7, 505, 9));
    EXPECT_EQ(place(ScreenEdgePosition::None, true), Vector3(7, 8, 9));
}

TEST(ToolkitWindows, ReplaceOneAnotherAndLeadBack)
{
    ToolkitWorld test;
    MenuWindowPMGUI& apps = AddWindow(test, "Apps");
    MenuWindowPMGUI& app = AddWindow(test, "App");
    // Must be set before the first step, in which the default window opens without being asked to.
    apps.isDefault = true;
    test.Step();
    MenuManagerPMGUI& menus = MenuManagerPMGUI::Instance();
    EXPECT_EQ(menus.CurrentMenu(), &apps);
    EXPECT_NEAR(apps.Transform().Position().x, 0, 0.5f);
    EXPECT_GE(app.Transform().Position().x, 1900);

    menus.OpenMenu("App");
    test.Step(3);
    EXPECT_TRUE(test.touches->BlockTouches()) << "until both stand still";
    test.Step(15);
    EXPECT_FALSE(test.touches->BlockTouches());
    // The old window goes out on the left while the new one comes in from the right. It stays in
    // the cycle, so that closing the new one can bring it back.
    EXPECT_LE(apps.Transform().Position().x, -1900) << "it leaves across";
    EXPECT_EQ(menus.WindowsInCycle(), 2);

    menus.CloseMenu("App");
    test.Step(15);
    EXPECT_EQ(menus.CurrentMenu(), &apps);
    EXPECT_NEAR(apps.Transform().Position().x, 0, 0.5f);
    // The last argument keeps App from replacing the current window, so Apps stays current with
    // App above it.
    menus.OpenMenu("App", false, false);
    EXPECT_EQ(menus.CurrentMenu(), &apps) << "it only lies above";
    // Takes the current window away without telling the manager. GoBack then has to cope with
    // finding nothing to return to.
    Destroy(apps.Object());
    menus.GoBack();
    EXPECT_EQ(menus.WindowsInCycle(), 0);
}

TEST(ToolkitWindows, ComeBackAfterTheyWereOnlyTakenAway)
{
    ToolkitWorld test;
    AddWindow(test, "Apps");
    const MenuWindowPMGUI& app = AddWindow(test, "App");
    test.Step();
    MenuManagerPMGUI& menus = MenuManagerPMGUI::Instance();
    menus.OpenMenu("Apps", false);
    menus.OpenMenu("App", false);
    // Nothing is current after this, but the cycle still holds both names. That is why GoBack
    // returns to App, the one taken away, and not to Apps before it.
    menus.DisableCurrent(false);
    EXPECT_EQ(menus.CurrentMenu(), nullptr);
    menus.GoBack(false);
    EXPECT_EQ(menus.CurrentMenu(), &app);
    EXPECT_EQ(menus.WindowsInCycle(), 2);
}

TEST(ToolkitWindows, ArriveWithoutAnElementThatWasDestroyedOnTheWay)
{
    // The window waits for the button's animation as well as its own, and the button is destroyed
    // while both run. The second pass also hides the window at that moment. Either way it must
    // reach Open and log no exception, or it would hang halfway.
    for (const bool isHiddenOnTheWay : {false, true})
    {
        ToolkitWorld test;
        const LogCapture log;
        MenuWindowPMGUI& window = AddWindow(test, "Apps");
        SceneObject& button = SceneObject::Create("Button", &window.Transform());
        auto& animation = button.AddComponent<ScenodeAnimationPMGUI>();
        animation.animationTime = 0.2f;
        animation.animationData.resize(1);
        animation.animationData.front().isUsed = true;
        button.AddComponent<MenuElementPMGUI>();
        test.Step();
        window.Open();
        test.Step(3);
        Destroy(button);
        test.Step();
        window.Object().SetActive(!isHiddenOnTheWay);
        test.Step(30);
        EXPECT_EQ(window.CurrentMenuState(), MenuWindowPMGUI::MenuState::Open);
        EXPECT_TRUE(log.Texts(LogKind::Exception).empty());
    }
}

TEST(ToolkitWindows, LeadBackFromOneThatWasDestroyed)
{
    ToolkitWorld test;
    MenuWindowPMGUI& apps = AddWindow(test, "Apps");
    MenuWindowPMGUI& app = AddWindow(test, "App");
    MenuWindowPMGUI& news = AddWindow(test, "News");
    test.Step();
    MenuManagerPMGUI& menus = MenuManagerPMGUI::Instance();
    menus.OpenMenu("Apps", false);
    menus.OpenMenu("App", false);
    Destroy(app.Object());
    test.Step();
    menus.OpenMenu("News", false);
    // Apps and News: the destroyed App no longer counts, or this would be 3.
    EXPECT_EQ(menus.WindowsInCycle(), 2);
    Destroy(news.Object());
    test.Step();
    menus.GoBack(false);
    EXPECT_EQ(menus.CurrentMenu(), &apps);
    // No step lies between GoBack and this check, so without animation the window is open as soon
    // as the call returns.
    EXPECT_EQ(apps.CurrentMenuState(), MenuWindowPMGUI::MenuState::Open);
    EXPECT_EQ(menus.WindowsInCycle(), 1);
}

TEST(ToolkitLists, TurnOnePageWithAFlickAndComeBackAfterASlowDrag)
{
    ToolkitWorld test;
    Pages pages(test);
    test.Step(50);
    const Transform& carrier = *pages.list.Elements().front()->Transform().Parent();
    EXPECT_EQ(pages.focus, 0);

    test.Down({0, 0});
    test.Move({-1, 0});
    // Drags 20 units at five frames for each unit. That is far less than half a page of 175 and
    // too slow for a flick, so the list slides back.
    for (int x = 2; x <= 20; ++x)
    {
        test.Step(4);
        test.Move({static_cast<float>(-x), 0});
    }
    test.Up({-20, 0});
    test.Step(100);
    EXPECT_NEAR(carrier.LocalPosition().x, 0, 0.1f);

    // Covers the same 20 units in two moves, one frame each. Speed and not distance turns the page
    // here.
    const auto flick = [&](float way) {
        test.Down({0, 0});
        test.Move({way / 2, 0});
        test.Move({way, 0});
        test.Up({way, 0});
        test.Step(100);
    };
    flick(-20);
    EXPECT_NEAR(carrier.LocalPosition().x, -175, 0.1f);
    EXPECT_EQ(pages.focus, 1);
    flick(20);
    // The first flick already led back to page 0; this one must not pull the list beyond its
    // start.
    flick(20);
    EXPECT_NEAR(carrier.LocalPosition().x, 0, 0.1f);

    // An index past the end is brought down to the last page, 2, and the change is told before any
    // step.
    pages.list.SetCurrentElement(5, false);
    EXPECT_EQ(pages.focus, 2);
    const Ref<ListElement> element = pages.list.Elements().front();
    pages.list.ClearList();
    test.Step();
    EXPECT_EQ(element, nullptr);
}

TEST(ToolkitLists, ComeToRestWhenTheyAreClearedUnderAFinger)
{
    ToolkitWorld test;
    Pages pages(test);
    const Ref<ListElement> touched = pages.list.Elements().front();
    auto& collider = touched->Object().AddComponent<BoxCollider>();
    collider.SetSize({100, 100, 0});
    // The first page passes its own touches on to the list, so the drag can hang on an object that
    // ClearList destroys under the finger.
    pages.list.SetColliderEvents(touched->Object().AddComponent<ObserverColliderPMGUI>());
    test.Step(50);
    test.Down({0, 0});
    test.Move({-10, 0});
    pages.list.ClearList();
    test.Step();
    pages.list.AddElement(test.Add<ListElementPMGUI>());
    pages.list.AddElement(test.Add<ListElementPMGUI>());
    // The finger was never lifted, so these two still belong to the touch from before the
    // clearing. They must not leave the list in a drag, or the new focus would never be told.
    test.Move({-60, 0});
    test.Up({-60, 0});
    pages.list.SetCurrentElement(1);
    test.Step(100);
    EXPECT_EQ(pages.focus, 1) << "it tells where it has come to";
}

TEST(ToolkitLists, StayAtTheirStartWhenAllFitsIntoTheWindow)
{
    ToolkitWorld test;
    auto& list = test.AddTouchable({0, 0, 1}).Object().AddComponent<SlideListPMGUI>();
    list.snapMode = SlideListPMGUI::SnapMode::ListBounds;
    for (int icon = 0; icon < 2; ++icon)
    {
        auto& element = test.Add<ListElementPMGUI>();
        element.bounds.size = {60, 60, 0};
        list.AddElement(element);
    }
    test.Step(50);
    const Transform& carrier = *list.Elements().front()->Transform().Parent();
    // The window is 175 wide and the icon 60, so the first one's middle lies at -87.5 + 30 =
    // -57.5. Both icons take 120 and fit, so the drag below has nothing to scroll to and is
    // undone.
    EXPECT_NEAR(carrier.LocalPosition().x, -57.5f, 0.1f) << "the first at the window's edge";
    test.Down({0, 0});
    test.Move({10, 0});
    test.Move({20, 0});
    test.Up({20, 0});
    test.Step(100);
    EXPECT_NEAR(carrier.LocalPosition().x, -57.5f, 0.1f);
}

TEST(ToolkitLists, CanBeSetUpAfterTheyWereMade)
{
    ToolkitWorld test;
    auto& list = test.AddTouchable({0, 0, 1}).Object().AddComponent<SlideListPMGUI>();
    list.alignment = AlignmentPMGUI::Vertical;
    list.visibleArea = {200, 100};
    list.matchColliderToVisibleArea = false;
    list.AddElement(test.Add<ListElementPMGUI>());
    list.AddElement(test.Add<ListElementPMGUI>());
    // One visible height below the first element. No step has run yet, so adding an element lays
    // the list out at once.
    EXPECT_EQ(list.Elements()[1]->Transform().LocalPosition().y, -100) << "it grows downwards";
    test.Step();
    const auto blocker = FindObject("CollisionBlocker1")->GetComponent<BoxCollider>();
    // The blocker covers what lies above the visible area: from half its height, 50, up to the
    // screen's edge at 540, and as wide as the area, 200.
    EXPECT_NEAR(blocker->Bounds().Min().y, 50, 0.1f) << "at the edge of what can be seen";
    EXPECT_NEAR(blocker->Bounds().Max().y, 540, 0.1f);
    EXPECT_NEAR(blocker->Bounds().size.x, 200, 0.1f);
}

TEST(ToolkitLists, FillPagesWithWhatFits)
{
    ToolkitWorld test;
    auto& list = test.AddTouchable({0, 0, 1}).Object().AddComponent<SlideListPMGUI>();
    list.SetVisibleArea({100, 100});
    auto& manager = test.Add<GridListManagerPMGUI>();
    const auto addIcon = [&] {
        SceneObject& object = SceneObject::Create("Icon", &manager.Transform());
        BoundsObject& bounds = object.AddComponent<BoundsObject>();
        bounds.boundsMode = BoundsObject::BoundsCalculation::BoundsRelative;
        bounds.bounds.size = {30, 30, 0};
    };
    for (int icon = 0; icon < 11; ++icon)
    {
        addIcon();
    }
    // The icons are already children of the manager; it collects them and fills the pages in the
    // next step.
    manager.list = &list;
    test.Step();
    ASSERT_EQ(list.Elements().size(), 2u);
    // Three icons of 30 fit into 100 each way, so a page holds 9 and the other 2 of the 11 go on
    // the next.
    EXPECT_EQ(list.Elements()[0]->GetComponent<Grid>()->Elements().size(), 9u);
    EXPECT_EQ(list.Elements()[1]->GetComponent<Grid>()->Elements().size(), 2u);

    // Two icons fill 60 exactly, so a page holds 4, and 11 icons become 4 + 4 + 3.
    list.SetVisibleArea({60, 60});
    test.Step();
    ASSERT_EQ(list.Elements().size(), 3u) << "four on each page";
    EXPECT_EQ(list.Elements()[2]->GetComponent<Grid>()->Elements().size(), 3u);

    // No icon of 30 fits into 20, so there are no pages, but the manager must keep its icons for
    // when there is room again.
    list.SetVisibleArea({20, 20});
    test.Step();
    EXPECT_TRUE(list.Elements().empty());
    list.SetVisibleArea({100, 100});
    test.Step();
    EXPECT_EQ(list.Elements().size(), 2u) << "nothing is lost while there is no room";

    manager.ClearList();
    addIcon();
    // Collects the children anew after the clearing. One icon on one page shows that the 11 old
    // ones are gone.
    manager.Init();
    test.Step();
    ASSERT_EQ(list.Elements().size(), 1u);
    EXPECT_EQ(list.Elements()[0]->GetComponent<Grid>()->Elements().size(), 1u);

    list.ClearList(); // by somebody who doesn't know the manager
    test.Step();
    // The pages that the manager made are already destroyed here, so it has to clear up without
    // touching them.
    manager.ClearList();
    addIcon();
    manager.Init();
    EXPECT_EQ(list.Elements().size(), 1u);
}
