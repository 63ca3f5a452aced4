/*
 * Stands in for a phone's plugin core while the game runs in an editor. The start reads local
 * parameters from a plist resource and then hands over to the base class; adverts come from
 * providers that the registry finds by the name in a sequence entry. Services without a
 * counterpart here log a message and give a fixed answer, if one is due. Dialogs are kept as
 * state: a Show call stores one, OnGui draws it on each pass, and a pressed button clears it
 * before the answer goes out.
 */
#include "sdk/core/editor/EditorPluginManager.h"

#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/files/Resources.h"
#include "engine/gui/Gui.h"
#include "engine/render/Screen.h"
#include "sdk/config/PlistLocalConfig.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/core/providers/AdvertProviders.h"
#include "sdk/core/providers/PMProvidersManager.h"

using namespace engine;

namespace
{

constexpr const char* configPath = "PluginManager/Editor/editorConfig";

/// A part of the screen, each side from 0 to 1.
Rect PartOfScreen(float x, float y, float width, float height)
{
    // The size is read on each call. On a screen of 1920 by 1080 the box of DrawFrame, (0.25,
    // 0.25, 0.5, 0.5), becomes (480, 270, 960, 540).
    const auto screenWidth = static_cast<float>(Screen::Width());
    const auto screenHeight = static_cast<float>(Screen::Height());
    return {x * screenWidth, y * screenHeight, width * screenWidth, height * screenHeight};
}

/// The place of one of several controls in the middle of a dialog.
Rect PlaceInRow(std::size_t index, std::size_t count)
{
    // The row spans 0.3 to 0.7 of the width whatever the count: two controls are 0.2 wide and
    // start at 0.3 and 0.5. The count must not be zero; the callers ask only from inside a loop
    // over that many items.
    const float width = 0.4f / static_cast<float>(count);
    return PartOfScreen(0.3f + width * static_cast<float>(index), 0.5f, width, 0.1f);
}

void DrawFrame(const std::string& title, const std::string& message)
{
    Gui::Box(PartOfScreen(0.25f, 0.25f, 0.5f, 0.5f), title);
    Gui::Label(PartOfScreen(0.3f, 0.35f, 0.4f, 0.1f), message);
}

} // namespace

void EditorPluginManager::Describe(TypeBuilder<EditorPluginManager>& type)
{
    type.Base<PlatformPluginManager>();
}

void EditorPluginManager::NotHere(std::string_view operation)
{
    ZQLogger::Info(operation, " NOT IMPLEMENTED FOR EDITOR");
}

void EditorPluginManager::WarnNotHere(std::string_view operation)
{
    LogWarning(std::string(operation) + " NOT IMPLEMENTED FOR EDITOR");
}

// --- Start and background

void EditorPluginManager::Initialize()
{
    ZQLogger::Info("initialize editor");
    InitParams();
    Gui::SetAutomaticLayout(*this, false);
    PlatformPluginManager::Initialize();
}

void EditorPluginManager::InitParams()
{
    LogInfo("Load config from path: " + std::string(configPath));
    const Ref<TextAsset> text = Resources::Load<TextAsset>(configPath);
    // A missing or empty text leaves localParameters as they were, and the start goes on.
    if (text == nullptr || text->Text().empty())
    {
        LogWarning("WARNING!!! editorConfig not found! Place it under: " + std::string(configPath));
        return;
    }
    localParameters = PlistLocalConfig::Instance().LoadAndParsePlist(text->Text());
}

void EditorPluginManager::OnApplicationPause(bool isPaused)
{
    ZQLogger::Info("OVERRIDED ON APPLICATION PAUSE");
    OnBackFromBackground();
    PlatformPluginManager::OnApplicationPause(isPaused);
}

// --- Providers and adverts

void EditorPluginManager::InitUtilityProviders()
{
    StartProvider("PellorAdsProvider", "PellorAdsProvider", {"QV"});
}

void EditorPluginManager::InitAdProviders()
{
    // A tag that already runs or was excluded is passed over.
    if (providers->IsFree("MG"))
    {
        StartProvider("MoreGamesProvider", "QVMoreGamesProvider", {"MG"});
    }
    if (providers->IsFree("II"))
    {
        StartProvider("InteractiveIconsProvider", "InteractiveIconsProvider", {"II"});
    }
}

// Null means that nothing shows: no provider runs under this name, it lacks IAdsProvider, or it
// refused. For one that is recorded but not started, Item may queue the start, so a later try can
// succeed. The entry is told only of adverts that did show.
Ref<IProvider> EditorPluginManager::TryShowAd(const AdEntry& ad)
{
    HideBannerIfShowed();
    const Ref<IProvider> provider = providers->Item(ad->Name());
    auto* adverts = dynamic_cast<IAdsProvider*>(provider.Get());
    const bool isShown = adverts != nullptr && adverts->ShowAd(ad->Variant());
    if (isShown)
    {
        ad->AdShowed();
    }
    return isShown ? provider : nullptr;
}

Ref<IProvider> EditorPluginManager::TryShowMoreGames(const AdEntry& ad)
{
    ZQLogger::Info(From(*this), "TryShowMoreGames: ", ad->Name());
    HideBannerIfShowed();
    const Ref<IProvider> provider = providers->Item(ad->Name());
    auto* adverts = dynamic_cast<IAdsProvider*>(provider.Get());
    const bool isShown = adverts != nullptr && adverts->ShowMoreGames(ad->Variant());
    if (isShown)
    {
        ad->AdShowed();
    }
    return isShown ? provider : nullptr;
}

// --- Services

bool EditorPluginManager::IsAchievementReached(Text /*achievementId*/)
{
    NotHere("IsAchievementReached");
    return false;
}

void EditorPluginManager::GetWorldRank(Text /*leaderboard*/)
{
    WarnNotHere("GetWorldRank");
    // The answer goes out before this call returns, so the caller must be ready for it beforehand.
    OnGetWorldRankSucesfull("100");
}

std::string EditorPluginManager::GetGameCenterPlayerName()
{
    WarnNotHere("GetGameCenterPlayerName");
    return {};
}

std::string EditorPluginManager::GetAppLink()
{
    WarnNotHere("GetAppLink");
    return {};
}

// --- Dialogs

void EditorPluginManager::ShowNativePopup(Text title, Text message, Texts buttons)
{
    popup = Dialog{title, message, {}, buttons};
}

void EditorPluginManager::ShowNativePrompt(Text title, Text message, Texts placeholders,
                                           Texts buttons)
{
    // DrawPrompt reads buttons[0] and buttons[1] unchecked, so any other number of labels gives
    // way to OK and NO. The first accepts, the second refuses.
    const bool hasLabels = buttons.size() == 2;
    prompt = Dialog{title, message, placeholders,
                    hasLabels ? buttons : std::vector<std::string>{"OK", "NO"}};
}

void EditorPluginManager::OnGui()
{
    if (popup)
    {
        DrawPopup();
    }
    else if (prompt)
    {
        DrawPrompt();
    }
}

void EditorPluginManager::DrawPopup()
{
    DrawFrame(popup->title, popup->message);
    const std::vector<std::string> buttons = popup->buttons; // an answer may bring the next popup
    for (std::size_t index = 0; index < buttons.size(); ++index)
    {
        if (Gui::Button(PlaceInRow(index, buttons.size()), buttons[index]))
        {
            // Cleared before the answer, because OnPopupClick may lead to ShowNativePopup, and a
            // reset after it would drop the new popup. From here on only the copied labels may be
            // read.
            popup.reset();
            OnPopupClick(buttons[index]);
        }
    }
}

void EditorPluginManager::DrawPrompt()
{
    DrawFrame(prompt->title, prompt->message);
    std::vector<std::string>& fields = prompt->fields;
    for (std::size_t index = 0; index < fields.size(); ++index)
    {
        // The text is stored back on each pass, so that what was typed is there for the next one.
        fields[index] = Gui::TextField(PlaceInRow(index, fields.size()), fields[index]);
    }
    // Both buttons are drawn before either is judged. They take 0.3 to 0.48 and 0.52 to 0.7 of the
    // width, directly under the row of fields.
    const bool isAccepted = Gui::Button(PartOfScreen(0.3f, 0.6f, 0.18f, 0.1f), prompt->buttons[0]);
    const bool isRefused = Gui::Button(PartOfScreen(0.52f, 0.6f, 0.18f, 0.1f), prompt->buttons[1]);
    if (isAccepted || isRefused)
    {
        // Takes the texts out and empties prompt ahead of the answer, so that a prompt opened by a
        // callback survives. The reference to the fields must not be used after this.
        const std::vector<std::string> texts = std::exchange(prompt, {})->fields;
        isAccepted ? FinishPrompt(texts) : OnPromptCancelled();
    }
}

void EditorPluginManager::FinishPrompt(Texts fields)
{
    // The number of placeholders given to ShowNativePrompt decides which form of the answer goes
    // out.
    if (fields.size() == 1)
    {
        OnPromptFinished(fields[0]);
    }
    else if (fields.size() == 2)
    {
        OnPromptFinished(fields[0], fields[1]);
    }
}
