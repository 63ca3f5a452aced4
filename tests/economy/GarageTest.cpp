/*
 * Plays the garage window the way a user does. The fixture starts the game from a player's folder
 * and opens the window; the tests then tap objects by their path. They judge the outcome by which
 * objects can be found, by the vehicle on show, and by the stored configuration and currency. The
 * steps after each opening give the window time before the first tap.
 */
#include "game/economy/GarageConfigDataManager.h"
#include "game/economy/GarageManager.h"
#include "game/economy/GarageUpgrades.h"
#include "game/economy/GarageVehicle.h"
#include "game/economy/GarageVehiclesList.h"
#include "game/economy/StoreManager.h"
#include "game/frontend/CurrencyMenus.h"
#include "tests/journeys/Launch.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

/// The garage as a player with the first vehicle finds it.
class GarageWindow : public testing::Test
{
protected:
    // A fatal failure in here, also one inside Open, keeps GoogleTest from running the test body.
    void SetUp() override
    {
        ASSERT_TRUE(game.PlayUntilOpen("Play"));
        game.Step(50);
        Open("Garage");
    }

    void Open(const std::string& window)
    {
        MenuManager::Instance().OpenMenu(window);
        ASSERT_TRUE(game.PlayUntilOpen(window));
        game.Step(50);
    }
    static GarageVehicle& Shown() { return GarageVehiclesList::Instance()->CurrentGarageVehicle(); }
    // A path that leads to no object counts as hidden, so a misspelt path would satisfy an
    // EXPECT_FALSE.
    static bool IsShown(const std::string& path) { return FindObject("Garage/" + path) != nullptr; }

    // Has to stay above game, whose initialiser uses it. Members are destroyed in reverse order,
    // so the folder also outlives the game.
    TemporaryFolder folder;
    Launch game{FolderOfAPlayer(folder)};
    IAP::StoreManager& store = IAP::StoreManager::Instance();
};

} // namespace

TEST_F(GarageWindow, ShowsOneVehicleAfterTheOtherAndKeepsTheLastOneWithItsColour)
{
    EXPECT_EQ(Shown().vehicleType, VehicleType::ClassicAmerican);
    EXPECT_TRUE(IsShown("Choice/Drive"));
    game.Tap("Garage/Colours/Swatches/Colour3");
    EXPECT_EQ(Shown().CurrentColorID(), 3);

    game.Tap("Garage/Next");
    EXPECT_EQ(Shown().vehicleType, VehicleType::RIB);
    EXPECT_TRUE(IsShown("Choice/Buy"));
    // The first tap leads from the RIB back to the first vehicle, the second one past the start of
    // the list.
    game.Tap("Garage/Previous");
    game.Tap("Garage/Previous"); // round to the last one
    EXPECT_NE(Shown().vehicleType, VehicleType::ClassicAmerican);
    // A vehicle that belongs to a chapter is for sale and still locked here; one without a chapter
    // can be driven at once.
    const bool isForSale = IAP::IAPStoreData::ChapterOf(Shown().vehicleType).has_value();
    EXPECT_TRUE(IsShown(isForSale ? "Choice/Locked" : "Choice/Drive")) << "its chapter is far away";
    // Going forward from the last vehicle wraps to the first, so the window is left while showing
    // the vehicle that must be remembered.
    game.Tap("Garage/Next");

    game.Tap("Garage/Back");
    ASSERT_TRUE(game.PlayUntilOpen("Play"));
    Garage::GarageConfig& stored = Garage::GarageConfigDataManager::Instance().LoadGarageConfig();
    EXPECT_EQ(stored.CurrentVehicleType(), VehicleType::ClassicAmerican);
    EXPECT_EQ(stored.GetSerializableParameters(VehicleType::ClassicAmerican)->currentColorID, 3);
}

TEST_F(GarageWindow, StoresAColourAtOnce)
{
    game.Tap("Garage/Colours/Swatches/Colour3");
    // Loads while the window is still open, so the tap itself must have stored the colour and not
    // the way out through Back.
    Garage::GarageConfig& stored = Garage::GarageConfigDataManager::Instance().LoadGarageConfig();
    EXPECT_EQ(stored.GetSerializableParameters(VehicleType::ClassicAmerican)->currentColorID, 3);
}

TEST_F(GarageWindow, SellsTheVehicleOfTheNextChapter)
{
    store.SetCurrencyCount(600);
    game.Tap("Garage/Next");
    // This tap opens the offer window; the purchase itself happens with the Buy button in there.
    // The balance then falls from 600 to 100, a price of 500.
    game.Tap("Garage/Choice/Buy");
    ASSERT_TRUE(game.PlayUntilOpen(CurrencyMenus::CommonEnoughCurrencyMenuName));
    game.Step(50);
    game.Tap("Offers/CommonCurrencyEnoughMenu/Panel/Offer/Buy");
    game.Step(50);
    EXPECT_TRUE(store.OwnsVehicle(VehicleType::RIB));
    EXPECT_TRUE(IsShown("Choice/Drive"));
    EXPECT_EQ(store.CurrencyCount(), 100);
}

TEST_F(GarageWindow, TurnsThePlatformUnderTheFingerAndSlowlyByItself)
{
    const Transform& platform = FindObject("Platform")->Transform();
    // Runs the given action before each frame and adds up the signed turn in degrees.
    const auto turnIn = [&](int frames, const auto& each) {
        float turned = 0;
        for (int frame = 0; frame < frames; ++frame)
        {
            const float before = platform.EulerAngles().y;
            each(frame);
            game.Step();
            // The remainder takes the short way round: from 359 to 1 degrees the difference is
            // -358, which becomes 2. This holds as long as one frame turns the platform by less
            // than 180 degrees.
            turned += std::remainder(platform.EulerAngles().y - before, 360.0f);
        }
        return turned;
    };
    // Keeps its sign, because the last check wants the platform to turn in the same direction
    // again.
    const float idle = turnIn(20, [](int) {});
    constexpr float speed = 9; // degrees per second
    EXPECT_NEAR(std::abs(idle), speed * 20 * Launch::frameLength, 0.5f);

    game.input->TouchDown({500, 380});
    const float dragged = turnIn(20, [&](int frame) {
        // The finger goes from 500 to 785 in steps of 15, and is lifted at 800.
        game.input->TouchMove({500.0f + 15.0f * static_cast<float>(frame), 380});
    });
    EXPECT_LT(dragged, -15) << "the near side follows the finger to the right";
    game.input->TouchUp({800, 380});
    // Lets the swing from the drag fade before the idle turn is measured again.
    turnIn(150, [](int) {});
    EXPECT_NEAR(turnIn(20, [](int) {}), idle, 0.5f);
}

TEST_F(GarageWindow, ListsTheUpgradesOfAVehicleThatHasAny)
{
    EXPECT_FALSE(IsShown("Upgrades/Content"));
    Garage::GarageUpgrades::UpgradeVehicle(Shown().vehicleType);
    // Moving to the next vehicle and back shows the upgraded one afresh. With one upgrade made,
    // the first entry is fitted and the second is not.
    game.Tap("Garage/Next");
    game.Step(20);
    game.Tap("Garage/Previous");
    EXPECT_TRUE(IsShown("Upgrades/Content/First/Fitted"));
    EXPECT_FALSE(IsShown("Upgrades/Content/Second/Fitted"));
}
