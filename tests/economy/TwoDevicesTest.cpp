/*
 * Simulates several phones that share a player's cloud save, or change players, and checks that
 * nothing is lost, doubled or passed on to somebody else. A Phone plays in sessions, each like a
 * start of the program. Run reads the cloud and preferences from disk, plays in a new world and
 * writes both back. All phones of a test use one folder, and the cloud file is named after the
 * player, so the order of the sessions decides who sees what. The expected balances follow from
 * adding each phone's own gains and losses.
 */
#include "engine/core/Device.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "game/RegisterTypes.h"
#include "game/economy/StoreManager.h"
#include "game/saving/RemotePrefsAgent.h"
#include "sdk/config/storage/NativeDataStorage.h"
#include "sdk/core/PluginManager.h"
#include "tests/support/LocalParameters.h"
#include "tests/support/ScriptedGameServices.h"
#include "tests/support/TemporaryFolder.h"
#include "tests/support/TestWorld.h"

#include <gtest/gtest.h>

using namespace IAP;

namespace
{

/// One of the player's phones. What a session leaves behind are its preferences and what it has
/// sent to the cloud.
class Phone
{
public:
    // The name also serves as device identifier, as folder and as preferences file, so two phones
    // in one test need different names. The folder is held by reference and must outlive the
    // phone.
    Phone(std::string newName, const TemporaryFolder& newFolder)
        : name(std::move(newName)),
          folder(newFolder)
    {
    }

    /// Plays without a network.
    template <class Play>
    void PlayOffline(Play play) const
    {
        Run([&](TestWorld&, ScriptedGameServices&) { play(StoreManager::Instance()); });
    }

    /// Signs in, plays and lets everything be saved, unless the connection breaks.
    template <class Play>
    void PlayOnline(Play play, bool losesSaves = false) const
    {
        // The sign-in is set before the login event is raised. The first 30 steps let the cloud
        // save arrive before playing, the last 30 let the new one go out. With losesSaves the
        // phone can read the cloud while its own saves do not get there.
        Run([&](TestWorld& test, ScriptedGameServices& service) {
            service.losesSaves = losesSaves;
            service.isSignedIn = true;
            StoreManager& store = StoreManager::Instance();
            RemotePrefsAgent::IsRemotePrefsAvailable(); // wakes the travelling store
            PluginManager::LoginInGCSuccessfullEvent();
            test.Step(30);
            play(store);
            test.Step(30);
        });
    }

    /// Hands the phone to somebody with an account of their own.
    void GiveTo(const std::string& newPlayer) { player = playerName = newPlayer; }

    /// The account goes on under another name.
    void RenamePlayer(const std::string& newName) { playerName = newName; }

    /// Deletes the game with all that it has stored here, and installs it again.
    void InstallAnew() const
    {
        // The player's cloud file remains, and so does the phone's name, so the next online
        // session meets its own earlier share there.
        engine::Delete(PreferencesFile());
        engine::Delete(folder / name);
    }

private:
    // One start of the program. Folders, device identifier, game services and preferences must all
    // be set before the world and the store come up, because the store loads from them in
    // InitInApps.
    template <class Session>
    void Run(Session session) const
    {
        RegisterGameTypes();
        engine::Folders::SetCurrent(engine::Folders::Below(folder / name));
        engine::Device::Current().identifier = name;
        const auto cloud = std::make_shared<ScriptedGameServices::Cloud>();
        ReadCloud(*cloud);
        const auto service = std::make_shared<ScriptedGameServices>(cloud);
        service->playerName = playerName;
        // Made from player and not from playerName, so a renamed player keeps the number.
        service->playerId = player + "'s number";
        device::GameServices::SetCurrent(service);
        engine::Platform platform;
        const auto preferences = std::make_shared<engine::PreferenceFile>(PreferencesFile());
        platform.preferences = preferences;
        {
            // The world ends with this block, before the cloud goes to disk, so the files hold the
            // state after closing down.
            TestWorld test(platform);
            ProvideLocalParameters();
            StoreManager::Instance().InitInApps();
            session(test, *service);
            preferences->Flush();
        }
        WriteCloud(*cloud);
        // The next session opens the same file, so the writing has to be finished by then.
        EXPECT_TRUE(preferences->WaitUntilStored());
    }

    std::string PreferencesFile() const { return folder / (name + ".json"); }
    std::string CloudFile() const { return folder / ("cloud of " + player); }

    void ReadCloud(ScriptedGameServices::Cloud& cloud) const
    {
        // Before a player's first save there is no file, and the cloud starts empty.
        if (engine::FileExists(CloudFile()))
        {
            const engine::DateTime time{std::stoll(engine::ReadTextFile(CloudFile() + ".time"))};
            cloud["cloudsave"] = {{"cloudsave", time}, {.data = engine::ReadFile(CloudFile())}};
        }
    }

    void WriteCloud(const ScriptedGameServices::Cloud& cloud) const
    {
        // Without a save in the cloud nothing is written. Otherwise both files are written
        // together, since ReadCloud reads the time without checking for its file.
        if (const auto save = cloud.find("cloudsave"); save != cloud.end())
        {
            engine::WriteFile(CloudFile(), save->second.content.data);
            engine::WriteFile(CloudFile() + ".time",
                              std::to_string(save->second.game.modified.ticks));
        }
    }

    std::string name;
    std::string player = "Ann";
    // Initialised from player, which must therefore be declared above it.
    std::string playerName = player;
    const TemporaryFolder& folder;
};

// Adds to the present balance, so each session's gain can be followed through the merges.
void Earn(StoreManager& store, int coins)
{
    store.SetCurrencyCount(store.CurrencyCount() + coins);
}

} // namespace

TEST(TwoDevices, ThatPlayOfflineAndMeetInTheCloudLoseNothing)
{
    const TemporaryFolder folder;
    const Phone red("red", folder);
    const Phone blue("blue", folder);

    red.PlayOnline([](StoreManager& store) { Earn(store, 600); });
    blue.PlayOnline([](StoreManager& store) { EXPECT_EQ(store.CurrencyCount(), 600); });

    // Both phones start from the shared 600. Red gains 50 and pays for the vehicle, blue gains 7
    // and 3 in two sessions, and neither can tell the other.
    red.PlayOffline([](StoreManager& store) {
        Earn(store, 50);
        EXPECT_TRUE(store.TryCurrencyPurchase(IAPItemID::iap_unlock_car_500));
        store.SetCurencyStarCount(9);
    });
    blue.PlayOffline([](StoreManager& store) { Earn(store, 7); });
    blue.PlayOffline([](StoreManager& store) {
        Earn(store, 3);
        store.SetCurencyStarCount(4);
    });

    const int price = *IAPStoreData::iapCurrencyCost.Find(IAPItemID::iap_unlock_car_500);
    const int left = 600 + 50 + 7 + 3 - price;
    // Blue uploads its 10 coins first, so red has to merge its own changes into them.
    blue.PlayOnline([](StoreManager&) {});
    red.PlayOnline([&](StoreManager& store) {
        EXPECT_EQ(store.CurrencyCount(), left);
        EXPECT_EQ(store.GetCurencyStarCount(), 9);
    });
    // The list holds copies of the phones, which is enough because their memory lies on disk.
    // Further rounds without earnings would reveal coins that are added at each meeting.
    for (const Phone& phone : {blue, red, blue})
    {
        phone.PlayOnline([&](StoreManager& store) {
            EXPECT_EQ(store.CurrencyCount(), left) << "nothing counts twice";
            EXPECT_TRUE(store.ItemPurchuaseCheck(IAPItemID::iap_unlock_car_500));
            EXPECT_EQ(store.GetCurencyStarCount(), 9);
        });
    }
}

TEST(TwoDevices, CountNothingTwiceWhenASaveIsLostAndNothingLessAfterANewInstallation)
{
    const TemporaryFolder folder;
    const Phone red("red", folder);
    const Phone blue("blue", folder);
    // Returns a session that checks the balance; coins is copied into it, since the parameter is
    // gone when the session runs.
    const auto expect = [](int coins) {
        return [coins](StoreManager& store) { EXPECT_EQ(store.CurrencyCount(), coins); };
    };

    red.PlayOnline([](StoreManager& store) { Earn(store, 600); });
    // Blue has 605, but this save never reaches the cloud, which stays at 600.
    blue.PlayOnline([](StoreManager& store) { Earn(store, 5); }, true);
    red.PlayOnline([](StoreManager& store) { Earn(store, 10); });
    // Red has uploaded 610, and blue adds its own unsent 5 to make 615. This save is lost too, so
    // the same 5 coins are still due next time.
    blue.PlayOnline(expect(615), true);
    red.PlayOnline([](StoreManager& store) { Earn(store, 20); });
    // Red's 630 and blue's 5 give 635, and now the save arrives.
    blue.PlayOnline(expect(635));
    red.PlayOnline(expect(635));

    blue.InstallAnew();
    // The emptied phone earns 1 coin from nothing. Online, that coin must join the 635 in the
    // cloud, without replacing blue's earlier share.
    blue.PlayOffline([](StoreManager& store) { Earn(store, 1); });
    blue.PlayOnline(expect(636));
    red.InstallAnew();
    red.PlayOnline(expect(636));
    blue.PlayOnline(expect(636));
}

TEST(TwoDevices, KeepWhatThePlayerHasSetOfflineAndNobodyElseGetsIt)
{
    const TemporaryFolder folder;
    Phone red("red", folder);
    Phone blue("blue", folder);
    const auto set = [](const char* key, float value) {
        return [=](StoreManager&) { RemotePrefsAgent::SetFloat(key, value); };
    };
    // The default of 1 shows up for a setting that the player has never changed.
    const auto expect = [](float sound, float music) {
        return [=](StoreManager&) {
            EXPECT_EQ(RemotePrefsAgent::GetFloat("Sound", 1), sound);
            EXPECT_EQ(RemotePrefsAgent::GetFloat("Music", 1), music);
        };
    };

    red.PlayOnline(set("Sound", 0.9f));
    blue.PlayOnline(expect(0.9f, 1));
    red.PlayOffline(set("Sound", 0.2f));
    blue.PlayOnline(set("Music", 0.5f));
    // Red does not know of blue's 0.5 yet and writes back the 1 it has just read. That is no
    // change by the player, so blue's value must win below.
    red.PlayOffline([](StoreManager&) {
        // A switch stores what it has read.
        RemotePrefsAgent::SetFloat("Music", RemotePrefsAgent::GetFloat("Music", 1));
    });
    red.PlayOnline(expect(0.2f, 0.5f));
    blue.PlayOnline(expect(0.2f, 0.5f));

    red.PlayOffline(set("Sound", 0.3f));
    // The change to 0.3 was made under the old name and must still reach the cloud, as the account
    // is the same.
    red.RenamePlayer("Anna");
    red.PlayOnline(expect(0.3f, 0.5f));
    blue.PlayOnline(expect(0.3f, 0.5f));

    blue.GiveTo("Ben");
    blue.PlayOnline(set("Sound", 0.7f));
    // Set while red still belongs to Ann. Ben must find his own 0.7 and the default for music,
    // neither her 0.1 nor her 0.5.
    red.PlayOffline(set("Sound", 0.1f));
    red.GiveTo("Ben");
    red.PlayOnline(expect(0.7f, 1));
}

TEST(TwoDevices, KeepThePlayersOfOnePhoneApart)
{
    const TemporaryFolder folder;
    Phone red("red", folder);
    Phone blue("blue", folder);
    constexpr IAPItemID vehicle = IAPItemID::iap_unlock_car_500;
    const int price = *IAPStoreData::iapCurrencyCost.Find(vehicle);
    const auto expect = [](int coins, int stars, bool ownsVehicle) {
        return [=](StoreManager& store) {
            EXPECT_EQ(store.CurrencyCount(), coins);
            EXPECT_EQ(store.GetCurencyStarCount(), stars);
            EXPECT_EQ(store.ItemPurchuaseCheck(vehicle), ownsVehicle);
        };
    };

    red.PlayOffline([](StoreManager& store) { Earn(store, 5); });
    red.PlayOnline([&](StoreManager& store) {
        Earn(store, price);
        store.SetCurencyStarCount(9);
    });
    // Ann's balance was 5 + price. Buying the vehicle leaves 5 and earning adds 2, but none of
    // this is in the cloud when the phone changes hands.
    red.PlayOffline([](StoreManager& store) {
        EXPECT_TRUE(store.TryCurrencyPurchase(vehicle));
        Earn(store, 2);
    });
    blue.GiveTo("Ben");
    blue.PlayOnline([](StoreManager& store) { Earn(store, 10); });
    red.GiveTo("Ben");
    // Ben sees his 10 coins from blue, without Ann's coins, stars or vehicle.
    red.PlayOnline(expect(10, 0, false));
    red.PlayOffline([](StoreManager& store) { Earn(store, 1); });
    red.GiveTo("Ann");
    // Ann's unsent purchase and coins have waited on the phone while Ben used it.
    red.PlayOnline(expect(5 + 2, 9, true));
    // Ben's extra coin is still on red alone, so blue shows 10 until red has been online as Ben.
    blue.PlayOnline(expect(10, 0, false));
    red.GiveTo("Ben");
    red.PlayOnline(expect(11, 0, false));
    blue.PlayOnline(expect(11, 0, false));
}

TEST(TwoDevices, KeepTheirCoinsWhenHalfOfTheCloudsCountCannotBeRead)
{
    const TemporaryFolder folder;
    const Phone red("red", folder);
    // Damages one document per round, first the common one, then the one that carries the phone's
    // name. Each round sets 600 afresh.
    for (const char* document : {"Store/StoreData", "Store/StoreData@red"})
    {
        red.PlayOnline([&](StoreManager& store) {
            store.SetCurrencyCount(600);
            RemotePrefsAgent::SetTravelling(document, "AAAA");
            // Sends the damaged text up within this session, so the next one has to cope with it.
            NativeDataStorage::Synchronize();
        });
        red.PlayOnline([](StoreManager& store) { EXPECT_EQ(store.CurrencyCount(), 600); });
    }
}
