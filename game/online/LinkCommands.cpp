/*
 * Holds the bodies of button commands that hand a press on to something outside the game's own
 * screens. Each Describe names ButtonCommand as the base, and OpenURLCommand adds its address as a
 * field. The HandlePressed methods keep no state in the commands. They pass the press to the
 * plug-in, the social agent, the adverts, the consent service or the leaderboards.
 */
#include "game/online/LinkCommands.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "engine/net/AddressOpener.h"
#include "engine/scene/Preferences.h"
#include "engine/scene/Transform.h"
#include "engine/scene/World.h"
#include "framework/core/Core.h"
#include "framework/privacy/ConsentService.h"
#include "game/economy/AdManager.h"
#include "game/level/GameSettings.h"
#include "game/online/LeaderboardManager.h"
#include "game/online/SocialAgent.h"
#include "game/ui/buttons/Button.h"
#include "sdk/core/PluginManager.h"

void OpenURLCommand::Describe(engine::TypeBuilder<OpenURLCommand>& type)
{
    type.Base<ButtonCommand>().Field("url", &OpenURLCommand::url);
}

void OpenURLCommand::HandlePressed(Button&)
{
    // Trimming lets an address with blanks around it open as if they were not there.
    engine::World::Current().Outside().addresses->Open(engine::Trim(url));
}

void OpenFacebookCommand::Describe(engine::TypeBuilder<OpenFacebookCommand>& type)
{
    type.Base<ButtonCommand>();
}

void OpenTwitterCommand::Describe(engine::TypeBuilder<OpenTwitterCommand>& type)
{
    type.Base<ButtonCommand>();
}

void OpenTwitterCommand::HandlePressed(Button&)
{
    PluginManager::ShowPopup("Login required", "Login to your twitter account first.", "OK");
}

void RateThisAppCommand::Describe(engine::TypeBuilder<RateThisAppCommand>& type)
{
    type.Base<ButtonCommand>();
}

void RateThisAppCommand::HandlePressed(Button&)
{
    PluginAgents::SocialAgent::RateThisApp();
}

void OpenAppStorePageCommand::Describe(engine::TypeBuilder<OpenAppStorePageCommand>& type)
{
    type.Base<ButtonCommand>();
}

void OpenAppStorePageCommand::HandlePressed(Button&)
{
    engine::LogInfo("OpenAppStorePageCommand");
    // Written on the press itself, whether or not the player then leaves a review.
    // CustomPluginAgent reads this same name and opens no rating window once it is 1, so the two
    // texts must stay equal.
    engine::Preferences().SetInt("WasAppRated", 1);
    PluginManager::DisplayAppReviewPage(PluginManager::GetLocalParameter("appId"));
}

void RodoCommandButton::Describe(engine::TypeBuilder<RodoCommandButton>& type)
{
    type.Base<ButtonCommand>();
}

void RodoCommandButton::HandlePressed(Button&)
{
    using namespace Stavix::Privacy;
    // Without a consent service the press does nothing.
    if (const auto consent = Core::GetService<IConsentService>())
    {
        consent->AskForConsentAsync(ConsentType::PrivacyPolicy);
    }
}

void SocialShareCommand::Describe(engine::TypeBuilder<SocialShareCommand>& type)
{
    type.Base<ButtonCommand>();
}

void SocialShareCommand::HandlePressed(Button& pressed)
{
    // The position of the pressed button goes along, so the panel is given a place that belongs to
    // the press.
    PluginAgents::SocialAgent::OpenSharePanel(pressed.Transform().Position());
}

void ShowMoreGamesCommand::Describe(engine::TypeBuilder<ShowMoreGamesCommand>& type)
{
    type.Base<ButtonCommand>();
}

void ShowMoreGamesCommand::HandlePressed(Button&)
{
    AdManager::ShowMoreGames();
}

void OpenLeaderbordsCommand::Describe(engine::TypeBuilder<OpenLeaderbordsCommand>& type)
{
    type.Base<ButtonCommand>();
}

void OpenLeaderbordsCommand::HandlePressed(Button&)
{
    // Without an argument the name is empty, which asks for the list of all boards.
    LeaderboardManager::Instance().ShowLeaderboard();
}

void OpenCurrentLeaderbordsCommand::Describe(
    engine::TypeBuilder<OpenCurrentLeaderbordsCommand>& type)
{
    type.Base<ButtonCommand>();
}

void OpenCurrentLeaderbordsCommand::HandlePressed(Button&)
{
    // The selection is read at the moment of the press, so the board follows the latest choice. Of
    // the four values passed on, only the difficulty decides which board opens.
    const Settings::LevelSettings& selection = GameSettings::Instance().levelSettings;
    LeaderboardManager::Instance().ShowLeaderboard(selection.GameMode(), selection.GameDifficulty(),
                                                   selection.VehicleType(), selection.LevelName());
}
