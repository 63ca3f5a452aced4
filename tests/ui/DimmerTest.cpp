/*
 * Checks how sheets darken the screen behind windows and how long touches stay blocked. Popup
 * describes a window, AddDimmer makes a sheet of the wanted class, and OpacityOf reads the alpha
 * of its first vertex. One test lets a DimmManager follow the menus, one calls the manager
 * directly without a sheet, and one uses a VoskDimmer with its own list of menus.
 */
#include "game/ui/dimmers/Dimmer.h"

#include "engine/render/MeshRenderer.h"
#include "game/ui/dimmers/DimmManager.h"
#include "game/ui/dimmers/VoskDimmer.h"
#include "game/ui/menu/MenuManager.h"
#include "game/ui/touch/DragObserver.h"
#include "tests/support/GameScene.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

// The text ends with a comma, so another object must follow it in the scene.
std::string Popup(const std::string& name)
{
    return R"({"name": ")" + name +
           R"(", "components": [{"type": "BoxCollider", "size": [400, 200, 0]},
        {"type": "MenuWindow", "windowType": "PopupWindow"}]},)";
}

/// A sheet of a class that darkens.
template <class T>
T& AddDimmer()
{
    // The filter gets a bare pointer, so the sheet must outlive the object; being static, it
    // serves later calls for the same class too.
    static const std::unique_ptr<Mesh> sheet = Mesh::Quad();
    SceneObject& object = SceneObject::Create("Dimmer");
    object.AddComponent<MeshFilter>().SetSharedMesh(sheet.get());
    object.AddComponent<MeshRenderer>();
    return object.AddComponent<T>();
}

float OpacityOf(const Component& dimmer)
{
    return dimmer.GetComponent<MeshFilter>()->OwnMesh().Colours().front().a;
}

} // namespace

TEST(Dimmers, StayDarkForAsLongAsAPopupNeedsThem)
{
    GameScene scene(Popup("One") + Popup("Two") +
                    R"({"name": "Dimmers", "components": [{"type": "DimmManager",
        "dimmMenus": [{"menuName": "One", "dimmerLayer": "Popup"},
                      {"menuName": "Two", "dimmerLayer": "Popup"}]}]})");
    Dimmer& dimmer = AddDimmer<Dimmer>();
    dimmer.animationTime = 0.2f;
    scene.Get<DimmManager>("Dimmers").dimmers = {{DimmLayer::Popup, &dimmer}};
    const Renderer& picture = *dimmer.GetComponent<Renderer>();
    MenuManager& menus = MenuManager::Instance();
    scene.Step(3);
    EXPECT_FALSE(picture.Enabled());

    menus.OpenMenu("One");
    // 6 frames are 0.12 s of an animationTime of 0.2 s, so the sheet is on its way to 0.6 but not
    // there.
    scene.Step(6);
    EXPECT_GT(OpacityOf(dimmer), 0.1f);
    EXPECT_LT(OpacityOf(dimmer), 0.5f);
    scene.Step(10);
    EXPECT_NEAR(OpacityOf(dimmer), 0.6f, 0.01f);

    menus.OpenMenu("Two");
    scene.Step(3);
    menus.CloseMenu("Two");
    // 15 frames would be enough to fade out, yet One is still open and keeps the sheet dark.
    scene.Step(15);
    EXPECT_TRUE(dimmer.IsDimmed());
    menus.CloseMenu("One");
    scene.Step(15);
    EXPECT_FALSE(picture.Enabled());
}

TEST(Dimmers, BlockTouchesUntilAllWhoAskedAreDone)
{
    GameScene scene(R"({"name": "Dimmers", "components": [{"type": "DimmManager"}]})");
    DimmManager& dimmers = scene.Get<DimmManager>("Dimmers");
    dimmers.EnableDimm(true, DimmLayer::TotalBlack);
    dimmers.EnableDimm(true, DimmLayer::Everything);
    dimmers.EnableDimm(true, DimmLayer::Everything); // by somebody else
    // Requests are counted: two for Everything need two releases, and the one for TotalBlack then
    // still blocks touches.
    dimmers.DisableDimm(true, DimmLayer::Everything);
    dimmers.DisableDimm(true, DimmLayer::Everything);
    EXPECT_TRUE(DragObserver::BlockTouches());
    dimmers.DisableDimm(true, DimmLayer::TotalBlack);
    EXPECT_FALSE(DragObserver::BlockTouches());

    dimmers.EnableDimm(true, DimmLayer::Everything);
    // A manager that goes away with a request pending has to give touches back.
    DestroyNow(dimmers.Object());
    EXPECT_FALSE(DragObserver::BlockTouches());
}

TEST(Dimmers, TakeTheColourOfAWindow)
{
    GameScene scene(Popup("Night") + R"({"name": "Other"})");
    VoskDimmer& dimmer = AddDimmer<VoskDimmer>();
    dimmer.animationTime = 0.1f;
    dimmer.menus = {{"Night", {0.0f, 0.0f, 1.0f, 0.5f}, true}};
    scene.Step(3);
    MenuManager::Instance().OpenMenu("Night");
    scene.Step(10);
    // The opacity comes from the alpha of the colour given for Night.
    EXPECT_NEAR(OpacityOf(dimmer), 0.5f, 0.01f);
    MenuManager::Instance().CloseMenu("Night");
    scene.Step(10);
    EXPECT_EQ(OpacityOf(dimmer), 0.0f);
}
