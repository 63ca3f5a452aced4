#include "engine/core/Application.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/render/Screen.h"
#include "engine/scene/TimeHold.h"
#include "game/campaign/MissionDriver.h"
#include "game/economy/AdManager.h"
#include "game/economy/StoreManager.h"
#include "game/economy/VideoAdRequest.h"
#include "game/level/GameSettings.h"
#include "game/level/LevelLoader.h"
#include "game/level/pickups/PickupCoinManager.h"
#include "game/online/ConnectionManager.h"
#include "game/rewind/GameStateRecorder.h"
#include "game/traffic/guidance/GPSMapUITmp.h"
#include "game/ui/adverts/AdvertWindow.h"
#include "game/ui/buttons/Button.h"
#include "game/ui/dialogs/DialogWindow.h"
#include "game/ui/navigation/MenuNavigation.h"
#include "game/ui/placement/CorneredElement.h"
#include "sdk/core/PluginManager.h"
#include "sdk/crosspromo/moregames/PMMGAppList.h"
#include "tests/journeys/Launch.h"
#include "tests/support/Chance.h"
#include "tests/support/Setting.h"

#include <gtest/gtest.h>

#include <deque>

using namespace engine;
using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Gameplay::GameState;

namespace
{

/// The game's adverts, some of which never end, or say everything twice.
class UnreliableAdverts final : public device::AdvertMediator
{
public:
    // Keeps a reference to the player's own Random, so the whims of the adverts and the deeds of
    // the player come from one sequence.
    explicit UnreliableAdverts(Random& newChance) : chance(newChance) {}

    void Start(const Settings& settings, Listener listener) override
    {
        adverts.Start(settings,
                      [this, listener](device::AdvertKind kind, device::AdvertReport report,
                                       const std::string& detail) {
                          // About one report in five reaches the game twice, so its handlers have
                          // to bear a repetition.
                          for (int times = chance.Int(0, 5) == 0 ? 2 : 1; times > 0; --times)
                          {
                              listener(kind, report, detail);
                          }
                      });
    }
    void Load(device::AdvertKind kind) override { adverts.Load(kind); }
    bool IsReady(device::AdvertKind kind) override { return adverts.IsReady(kind); }
    void Show(device::AdvertKind kind, const std::string& placement) override
    {
        // Banners are passed on without exception. Of the others about one in four is swallowed:
        // the game has asked for it and hears nothing back from this call.
        if (kind == device::AdvertKind::Banner || chance.Int(0, 4) > 0)
        {
            adverts.Show(kind, placement);
        }
    }
    void CreateBanner(const device::BannerShape& shape) override { adverts.CreateBanner(shape); }
    void HideBanner() override { adverts.HideBanner(); }

private:
    GameAdverts adverts;
    Random& chance;
};

/// Dialogs of the phone, to a player who never ends the program.
class Dialogs final : public device::NativeDialogs
{
public:
    void Show(device::NativeDialog dialog) override
    {
        // Counted before the window gets the dialog, so that the count could not drop below zero
        // even if the answer came at once.
        ++waiting;
        const bool isQuestionToQuit = dialog.title == "Exit Game";
        // The old handler is moved into the new one before the assignment replaces it, so it still
        // runs after the count has been lowered.
        dialog.close = [close = std::move(dialog.close),
                        isQuestionToQuit](device::NativeDialog::Answer answer) {
            --waiting;
            if (isQuestionToQuit)
            {
                // Whatever was pressed, the question about leaving is answered with button 1, or
                // the journey would end there.
                answer.button = 1;
            }
            close(answer);
        };
        window.Show(std::move(dialog));
    }
    bool TakeGameAway() const override { return window.TakeGameAway(); }

    // Belongs to the class because HasOwnWindow asks for it without having a Dialogs object at
    // hand.
    static inline int waiting = 0; ///< for the player

private:
    GameDialogs window;
};

/// Whether something waits for the player that takes its touches by itself.
bool HasOwnWindow()
{
    const Ref<VorurazIvoz::Traffic_v2::GPSMapUITmp> guidance =
        Find<VorurazIvoz::Traffic_v2::GPSMapUITmp>();
    // The guidance may exist without being shown, so it is its map being active that counts.
    return Dialogs::waiting > 0 || (guidance != nullptr && guidance->map->IsActive());
}

/// What must hold after every frame, whatever the player does.
class PlayerWatch : public Referable
{
public:
    PlayerWatch()
    {
        Store().InAppPurchuaseSuccess.Add(this, &PlayerWatch::HandlePurchase);
        Store().GameItemPurchased.Add(this, &PlayerWatch::HandleItemPurchase);
        VideoAdRequest::VideoAdCycleCompleted.Add(this, &PlayerWatch::HandleVideo);
        // The coins were read when the member was built, so this first look finds no change and
        // merely works out what is owed for the next one.
        LookAtCoins();
    }

    void Look()
    {
        LookAtCoins();
        LookAtTime();
        // Such a window takes its touches by itself. While it waits for an answer, blocked touches
        // and a long loading are no sign of being stuck.
        const bool isWaitingForPlayer = HasOwnWindow();
        Limit(touches, 20.0, TouchBlock::AreTouchesBlocked() && !isWaitingForPlayer,
              "nothing can be touched any more");
        Limit(loading, 20.0, IsWindowOpen("Loading") && !IsAnyOpen(stopping) && !isWaitingForPlayer,
              "it loads for ever");
        // A tenth of a second is left for the change from one camera to another. Both no camera
        // and two of them count against it.
        Limit(views, 0.1, IsInLevel() && Views() != 1, std::to_string(Views()) + " cameras draw");
        for (const LogKind kind : {LogKind::Error, LogKind::Assert, LogKind::Exception})
        {
            for (const std::string& error : log.Texts(kind))
            {
                EXPECT_TRUE(IsHarmless(error)) << "the log says: " << error;
            }
        }
        // Emptied after each look, so that a line is judged once and a failure belongs to the
        // frames just passed.
        log.Clear();
    }

private:
    /// Whether a line of the log is written as an error and tells none.
    static bool IsHarmless(const std::string& line)
    {
        return line.starts_with("+++++++++++++++++++++ Initialize - StartGameTest") ||
               line.starts_with("try to unlock level ") || line == "Mode Sandbox";
    }

    /// What the level waits for.
    static constexpr std::array stopping{"PauseMenu", "MissionDescription", "Comic", "TimeRewind"};

    static IAP::StoreManager& Store() { return IAP::StoreManager::Instance(); }

    static bool IsAnyOpen(std::span<const char* const> windows)
    {
        return std::ranges::any_of(windows, [](const char* name) { return IsWindowOpen(name); });
    }

    // While a level is being loaded or none is there, cameras and time follow other rules, so the
    // checks that use this leave that phase out.
    static bool IsInLevel()
    {
        const Ref<GameManager> level = GameManager::Instance();
        return level != nullptr && level->IsLevelLoaded() && !level->IsLoadingLevel();
    }

    /// How many cameras fill the screen with the level.
    static std::ptrdiff_t Views()
    {
        // Counts perspective cameras that draw layer 0 straight to the screen over its full width.
        // Those with a texture as target, flat ones for menus and narrower insets are left out.
        return std::ranges::count_if(Camera::AllEnabled(), [](const Ref<Camera>& camera) {
            return camera->target == nullptr && !camera->isOrthographic &&
                   camera->viewport.width == 1.0f && camera->layers.Contains(0);
        });
    }

    /// Something that may be so for a while only.
    struct Spell
    {
        std::optional<double> start; ///< on the wall clock
    };

    // Fails when something has been so without a break for the given seconds. With a limit of 8, a
    // spell begun at 100 still passes at 107.9 and fails at 108; one look that finds it over
    // clears the start, and the next spell counts from nothing.
    static void Limit(Spell& spell, double seconds, bool isSo, const std::string& what)
    {
        if (!isSo)
        {
            spell.start.reset();
            return;
        }
        // Keeps an earlier start and sets one only when a spell begins. The wall clock is needed
        // because the game's own time may be standing still, which is one of the things watched.
        spell.start = spell.start.value_or(Time::Real());
        EXPECT_LT(Time::Real() - *spell.start, seconds)
            << what << "; time is held by: " << TimeHold::Holders();
    }

    void LookAtTime()
    {
        const MenuManager& menus = MenuManager::Instance();
        const bool isAnythingOpen =
            menus.WindowsInCycle() > 0 || menus.OpenPopups() > 0 || TouchBlock::AreTouchesBlocked();
        // Stopped time is fine as long as a window, a pop-up or blocked touches explain it.
        Limit(standing, 8.0, IsInLevel() && TimeHold::IsStopped() && !isAnythingOpen,
              "the level stands for nobody");
        // A scale of 0 is no slowness but a standstill, which the check above deals with.
        Limit(slow, 20.0, Time::Scale() != 1.0f && Time::Scale() != 0.0f, "the game stays slow");
        // The opposite case: these windows have to hold the time, and get a tenth of a second to
        // do so.
        Limit(running, 0.1, IsInLevel() && !TimeHold::IsStopped() && IsAnyOpen(stopping),
              "the level runs behind a window");
    }

    // Compares the coins with those of the last look. A loss needs a purchase since the last loss,
    // and a gain needs either a watched video or enough owed. Each excuse is used up by the change
    // it explains, so one purchase cannot cover two losses in different looks.
    void LookAtCoins()
    {
        const int now = Store().CurrencyCount();
        if (now < coins)
        {
            EXPECT_TRUE(std::exchange(hasBought, false)) << coins - now << " coins are gone";
        }
        else if (now > coins && !std::exchange(hasWatched, false))
        {
            // What was owed comes from the look before, when the reward was still unclaimed. With
            // 15 unclaimed and nothing collected, 30 may come, as the reward may be doubled; 31
            // would be too many.
            EXPECT_LE(now - coins, owed) << "coins for nothing";
        }
        coins = now;
        using VorurazIvoz::Pickups::Coins::PickupCoinManager;
        // Worked out last, for the next look, because claiming a reward may empty the very numbers
        // it is made of.
        owed = 2 * Store().UnclaimedReward() +
               PickupCoinManager::Instance().CurrentlyCollectedCoinsCount();
    }

    void HandlePurchase(const std::string&) { hasBought = true; }
    void HandleItemPurchase(IAP::GameItemID) { hasBought = true; }
    void HandleVideo(VideoAdRequest::VideoAdVariant) { hasWatched = true; }

    LogCapture log;
    // Separate spells, so that the end of one condition does not restart the clock of another.
    Spell touches, loading, views, standing, slow, running;
    int coins = Store().CurrencyCount();
    int owed = 0;            ///< the most that the player could have got in this frame
    bool hasBought = false;  ///< since coins have last gone
    bool hasWatched = false; ///< a video, since coins have last come
};

/// Does whatever comes to mind, and seldom waits for what becomes of it.
class ImpatientPlayer : public testing::TestWithParam<int>
{
protected:
    // The game member is already built when this body runs, so these take the place of an advert
    // mediator or dialogs set up during the launch.
    ImpatientPlayer()
    {
        device::AdvertMediator::SetCurrent(std::make_shared<UnreliableAdverts>(chance));
        device::NativeDialogs::SetCurrent(std::make_shared<Dialogs>());
        // Before the SDK has loaded the parameter by which later missions do without internet.
        VorurazIvoz::ConnectionManager::Instance();
    }

    // Nearly all the deeds spend their time here, so the watch also sees the frames in the middle
    // of a press or drive. After a failure it returns at once, which lets the whole journey run
    // out quickly.
    void Wait(int frames)
    {
        for (; frames > 0 && !HasFailure(); --frames)
        {
            game.Step();
            watch->Look();
        }
    }

    // Asks before the first frame passes, so something already true costs no time. A failure gives
    // false just as a timeout does, which is why callers add HasFailure() before they complain.
    template <class Condition>
    bool WaitUntil(Condition hasHappened, double seconds)
    {
        for (double end = Time::Real() + seconds; Time::Real() < end && !HasFailure(); Wait(1))
        {
            if (hasHappened())
            {
                return true;
            }
        }
        return false;
    }

    /// What has been done, for whoever wants to know how it came to that.
    void Note(std::string deed)
    {
        deeds.push_back(std::to_string(Time::Real()) + " " + std::move(deed));
        // Keeps the 15 latest deeds, since the cause of a failure usually lies shortly before it.
        if (deeds.size() > 15)
        {
            deeds.pop_front();
        }
    }

    void TapAt(const Vector2& place)
    {
        game.input->TouchDown(place);
        // The finger stays down for 1 to 7 frames, from a hasty touch to a slower one.
        Wait(chance.Int(1, 8));
        game.input->TouchUp(place);
        Wait(1);
    }

    void Press(Key key, int frames = 2)
    {
        game.input->Hold(key);
        Wait(frames);
        game.input->Release(key);
        Wait(1);
    }

    static std::vector<Ref<Button>> Buttons()
    {
        std::vector<Ref<Button>> buttons;
        // Without a DragObserver the list stays empty. TapButton relies on this, as it uses the
        // observer's camera without asking again whenever there is a button.
        if (DragObserver::Instance() != nullptr)
        {
            buttons = FindAll<Button>();
            std::erase_if(buttons, [](const Ref<Button>& button) {
                return !MenuNavigation::CanBePressed(*button);
            });
        }
        return buttons;
    }

    /// No finger gets through a pop-up to what lies below.
    static void LookBelowPopup()
    {
        const Ref<MenuWindow> top = MenuManager::Instance().TopWindow();
        // Says nothing while the pop-up is still opening or closing or a level loads, as buttons
        // below may rightly change hands then.
        if (top == nullptr || top->windowType != MenuWindowType::PopupWindow ||
            top->CurrentMenuState() != MenuWindow::MenuState::Open || IsWindowOpen("Loading"))
        {
            return;
        }
        for (const Ref<Button>& button : Buttons())
        {
            EXPECT_EQ(button->GetComponentInParent<MenuWindow>(), top)
                << top->Name() << " is open, and " << PathOf(button->Transform());
        }
    }

    /// Whether something can be pressed; where a window lies on top, something in it.
    static bool HasWayOn()
    {
        const Ref<MenuWindow> top = MenuManager::Instance().TopWindow();
        return HasOwnWindow() || std::ranges::any_of(Buttons(), [&](const Ref<Button>& button) {
                   // With no window on top any pressable button will do. Otherwise it must belong
                   // to the top one, as a button below it would not help the player.
                   return top == nullptr || button->GetComponentInParent<MenuWindow>() == top;
               });
    }

    void TapButton()
    {
        const std::vector<Ref<Button>> buttons = Buttons();
        if (!buttons.empty())
        {
            const Transform& button = Any(buttons)->Transform();
            Note("taps " + PathOf(button));
            const Vector3 place = DragObserver::Instance()->Cam->WorldToScreen(button.Position());
            TapAt({place.x, place.y});
        }
    }

    void TapAnywhere()
    {
        const Vector2 place{chance.Float(0.0f, static_cast<float>(Screen::Width())),
                            chance.Float(0.0f, static_cast<float>(Screen::Height()))};
        Note("taps at " + std::to_string(place.x) + ", " + std::to_string(place.y));
        TapAt(place);
    }

    void PressKey()
    {
        // Repeated entries make a key likelier: Escape comes up three times in fourteen, Return
        // and r twice each.
        static const std::vector keys{Key::Escape, Key::Escape, Key::Escape, Key::Return,
                                      Key::Return, Key::Menu,   Key::Space,  Key::Left,
                                      Key::Right,  KeyOf('r'),  KeyOf('r'),  KeyOf('c'),
                                      KeyOf('m'),  KeyOf('h')};
        const Key key = Any(keys);
        Note("presses key " + std::to_string(static_cast<int>(key)));
        Press(key);
    }

    void UsePad()
    {
        std::vector<GamePad>& pads = game.input->next.pads;
        if (pads.empty())
        {
            Note("plugs a pad in");
            pads.push_back({.id = 1, .name = "Pad"});
            Wait(chance.Int(0, 5));
        }
        // Draws 0 to 10. The pad stays plugged in after about two presses in three, so later deeds
        // meet the game with a pad still there.
        const int button = chance.Int(0, 11);
        Note("presses pad button " + std::to_string(button));
        Press(PadButton(button));
        if (chance.Int(0, 3) == 0)
        {
            Note("plugs the pad out");
            pads.clear();
        }
    }

    void Drive()
    {
        const Key pedal = chance.Int(0, 4) > 0 ? Key::Up : Key::Down;
        const Key side = chance.Int(0, 2) > 0 ? Key::Left : Key::Right;
        Note("drives");
        // The side is held around the whole press of the pedal, so the vehicle is in a bend for 10
        // to 149 frames.
        game.input->Hold(side);
        Press(pedal, chance.Int(10, 150));
        game.input->Release(side);
    }

    void Leave()
    {
        Note("leaves the program for a moment");
        game.world.SetFocused(false);
        game.world.SetPaused(true);
        // May be no frame at all, so the program can be left and entered again before the game has
        // stepped once.
        Wait(chance.Int(0, 20));
        game.world.SetPaused(false);
        game.world.SetFocused(true);
    }

    void Resize()
    {
        static const std::vector<Resolution> sizes{
            {1024, 768}, {1280, 720}, {2340, 1080}, {1080, 1920}};
        const Resolution& size = Any(sizes);
        Note("makes the screen " + std::to_string(size.width) + " wide");
        Screen::SetResolution(size.width, size.height, false);
        // The windows get some frames to adapt to the new size before the edges are looked at.
        Wait(30);
        LookAtEdges();
    }

    /// What stands at an edge stays where it is when it is placed there once more.
    static void LookAtEdges()
    {
        for (const Ref<CorneredElement>& element : FindAll<CorneredElement>())
        {
            // An element not yet placed has no position to keep, so its first placing would look
            // like a jump.
            if (element->WasPlaced())
            {
                constexpr float pressed = 2.0f; // a button is a little smaller then
                const Vector3 place = element->Transform().Position();
                element->PlaceOnEdge();
                EXPECT_LT(Distance(element->Transform().Position(), place), pressed)
                    << PathOf(element->Transform());
            }
        }
    }

    /// Their pictures never come.
    void AskForMoreGames()
    {
        // Elsewhere, or while touches are blocked, this deed does nothing and is not noted either.
        if (IsWindowOpen("Play") && !TouchBlock::AreTouchesBlocked())
        {
            Note("asks for more games");
            PMMGAppList::mgAppList = {{.appId = "com.drive.tram", .iconInResources = "PMII_tram"}};
            AdManager::ShowMoreGames();
        }
    }

    /// What would take a player minutes.
    void HaveFate()
    {
        // Ends are forced only on a level that is being played with its time running; they would
        // make no sense in a menu or during a pause.
        if (!game.IsAt(GameState::Playing) || TimeHold::IsStopped())
        {
            return;
        }
        GameManager& level = *GameManager::Instance();
        switch (chance.Int(0, 5))
        {
        case 0:
            Note("wins");
            return level.PlayEndGameAnimation();
        case 1:
            Note("is too late");
            // Adds exactly what is left: 40 s elapsed and 20 s left make 60, and the time is used
            // up.
            return level.SetElapsedTime(level.ElapsedTime() + level.TimeLeft());
        case 2:
            Note("leaves the area");
            return level.StartCrashHandlingProcess(CrashHandling::CrashContext::EndAreaCrash, 1.0f);
        // Takes both 3 and 4 of the numbers 0 to 4, so a crash is twice as likely as any other
        // fate.
        default:
            Note("crashes");
            return level.CallCrashHandling(CrashHandling::CrashContext::RegularCrash);
        }
    }

    void DoSomething()
    {
        // Of the numbers 0 to 19, eight tap a button, three drive, two press a key, three meet a
        // fate and four choose evenly among the rarer deeds below.
        const int mind = chance.Int(0, 20);
        if (mind < 8)
        {
            TapButton();
        }
        else if (mind < 11)
        {
            Drive();
        }
        else if (mind < 13)
        {
            PressKey();
        }
        else if (mind < 16)
        {
            HaveFate();
        }
        else
        {
            using Deed = void (ImpatientPlayer::*)();
            static const std::vector<Deed> others{
                &ImpatientPlayer::TapAnywhere, &ImpatientPlayer::UsePad, &ImpatientPlayer::Leave,
                &ImpatientPlayer::Resize, &ImpatientPlayer::AskForMoreGames};
            (this->*Any(others))();
        }
        // Half of the time the next deed follows within 0 to 4 frames, in the midst of whatever
        // the last one began; otherwise 20 to 99 frames pass.
        Wait(chance.Int(0, 2) == 0 ? chance.Int(0, 5) : chance.Int(20, 100));
    }

    /// From wherever the player is, with the back key and the pause menu.
    bool GoesHome()
    {
        // The condition itself acts: every round that does not find the main menu taps the way
        // there or presses back, then lets 100 frames pass. The 90 seconds are checked between
        // rounds, so the last one may run a little over.
        return WaitUntil(
            [&] {
                if (IsWindowOpen("Play"))
                {
                    return true;
                }
                const Ref<SceneObject> menu = FindObject("PauseMenu/Panel/Menu");
                if (menu != nullptr && MenuNavigation::CanBePressed(*menu->GetComponent<Button>()))
                {
                    game.Tap(menu->Transform());
                }
                else
                {
                    Press(Key::Escape);
                }
                Wait(100);
                return false;
            },
            90.0);
    }

    /// Where a video comes every few seconds.
    void BeginToRoam()
    {
        Note("begins to roam");
        // Set before the level is loaded, so that it already starts with the short interval.
        PluginManager::RefreshConfig({{"FREE_DRIVE_AUTO_ADVERT_INTERVAL", "15"}});
        Settings::LevelSettings& selection = GameSettings::Instance().levelSettings;
        selection.SetGameMode(GameMode::Sandbox);
        selection.SetLevelName("FreeRoam");
        selection.SetVehicleType(VehicleType::Six_Wheeler);
        LevelLoader::LoadLevel("game");
    }

    void BeginMission()
    {
        // Listed once for the whole program, and the reference taken from it stays valid because
        // the list is never changed.
        static const std::vector<std::string> missions =
            Mission::List(RepositoryFolder() + "/content");
        const std::string& mission = Any(missions);
        Note("begins " + mission);
        // The settings outlive a level, so an earlier BeginToRoam may have left them on the
        // sandbox.
        GameSettings::Instance().levelSettings.SetGameMode(GameMode::Quarnel);
        MissionDriver(*game.input, Mission::Load(mission)).Begin();
    }

    // Must not be given an empty list. It relies on Int leaving out its upper bound: three things
    // draw 0, 1 or 2. What it returns lives only as long as the list does.
    template <class T>
    const T& Any(const std::vector<T>& things)
    {
        return things[static_cast<std::size_t>(chance.Int(0, static_cast<int>(things.size())))];
    }

    // Comes before the game, which takes its seed from here. The game gets a Random object of its
    // own, so its draws do not shift those of the player.
    Random chance{SequenceOfChance(static_cast<std::uint32_t>(GetParam()))};
    const TemporaryFolder device;
    Launch game{FolderOfAPlayer(device), {.random = std::make_shared<Random>(chance.Seed())}};
    // Empty until the test fills it. Being declared after the game, it is destroyed first.
    std::optional<PlayerWatch> watch;
    std::deque<std::string> deeds;
};

} // namespace

TEST_P(ImpatientPlayer, FindsNothingBroken)
{
    SetLogOutput(Setting("PLAYER_LOG", 0) != 0 ? LogOutput::Everything : LogOutput::Nothing);
    ASSERT_TRUE(game.PlayUntilOpen("Play"));
    // The cast to a reference throws if another client is in place, so the journey cannot go on
    // with the wrong one unnoticed.
    dynamic_cast<ScriptedHttpClient&>(*game.world.Outside().http).isSilent = true;
    // Must come before the watch, which would take 1000 or 2000 new coins for a gift.
    IAP::StoreManager::Instance().SetCurrencyCount(chance.Int(0, 3) * 1000);
    watch.emplace();
    const int steps = Setting("PLAYER_STEPS", 60);
    for (int step = 0; step < steps && !HasFailure(); ++step)
    {
        // An outing lasts 30 steps. With 60 steps, new ones begin at 0 and 30, and the player goes
        // home at 29 and 59, which leaves the main menu for the next start.
        if (step % 30 == 0)
        {
            chance.Int(0, 8) == 0 ? BeginToRoam() : BeginMission();
        }
        DoSomething();
        // An earlier failure makes WaitUntil give up as well; the second half keeps that from
        // being reported as a dead end.
        EXPECT_TRUE(WaitUntil(&HasWayOn, 25.0) || HasFailure()) << "there is no way on";
        LookBelowPopup();
        if (step % 30 == 29)
        {
            Note("wants to go home");
            EXPECT_TRUE(GoesHome() || HasFailure()) << "there is no way home";
        }
    }
    if (HasFailure())
    {
        std::cout << "What happened before:\n";
        for (const std::string& deed : deeds)
        {
            std::cout << "  " << deed << '\n';
        }
    }
}

// A few players, each with a sequence of chance. PLAYERS=100 asks so many, PLAYER_STEPS=500 goes on
// for longer, and PLAYER_LOG=1 shows the game's log.
INSTANTIATE_TEST_SUITE_P(Players, ImpatientPlayer, testing::Range(1, Setting("PLAYERS", 4) + 1));
