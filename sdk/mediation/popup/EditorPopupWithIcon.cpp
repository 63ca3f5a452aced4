/*
 * Looks up an icon address for each application once, one request after another, and draws the
 * current popup from plain fields in every GUI pass. Initialize starts the lookup; ShowPopup fills
 * the fields and starts a picture download if the address is already known; a click clears the
 * popup and tells the listeners which label was pressed. Text and buttons never wait for the icon,
 * which appears when its download ends.
 */
#include "sdk/mediation/popup/EditorPopupWithIcon.h"

#include "engine/core/Encoding.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/gui/Gui.h"
#include "engine/scene/Transform.h"
#include "sdk/config/DocumentDownload.h"
#include "sdk/config/PMUtils.h"
#include "sdk/config/StringUtils.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/config/storage/PictureDownload.h"
#include "sdk/core/PluginManager.h"

using namespace engine;

namespace
{

/// The icon's address in what the store has answered; empty when there is none.
std::string FindIconAddress(std::string_view answer)
{
    constexpr std::string_view field = R"(artworkUrl60":")";

    const std::size_t found = answer.find(field);
    const std::size_t start = found + field.size();
    // A missing field must be caught here, because the start computed above is then meaningless.
    // Both a missing field and a missing closing quote end as npos and give an empty address.
    const std::size_t end = found == std::string_view::npos ? found : answer.find('"', start);
    return end == std::string_view::npos ? std::string()
                                         : std::string(answer.substr(start, end - start));
}

/// A part of the screen, each side from 0 to 1.
Rect PartOfScreen(float x, float y, float width, float height)
{
    return PMUtils::MakeRect(x, y, width, height, true);
}

} // namespace

void EditorPopupWithIcon::Describe(TypeBuilder<EditorPopupWithIcon>& type)
{
    type.Implements<IPopupWithIcon>();
}

void EditorPopupWithIcon::Initialize(engine::Transform& parent, Texts apps)
{
    Transform().SetParent(&parent);
    StartRoutine(FindIcons(apps));
}

// Takes the list by value because the routine goes on after Initialize has returned, when the
// caller's list may be gone.
Routine EditorPopupWithIcon::FindIcons(std::vector<std::string> apps)
{
    const std::string server = PluginManager::GetParameter("PM_APP_LOOKUP_URL") +
                               "/WebObjects/MZStoreServices.woa/wa/wsLookup?id=";
    for (const std::string& app : apps)
    {
        ZQLogger::Info("XY Download app info=", app);
        const auto transfer = DownloadDocument(server + EscapeUrl(app));
        co_await transfer;
        const bool isAnswered = transfer->Error().empty();
        if (!isAnswered)
        {
            LogWarning("WARNING problem with connections to get itunes info about app " + app);
        }
        // A failed request still leaves an entry, an empty address, which ShowPopup refuses to
        // download.
        iconsUrl.Add(app, isAnswered ? FindIconAddress(transfer->Text()) : std::string());
    }
}

void EditorPopupWithIcon::ShowPopup(Text appId, Text newTitle, Text newMessage, Texts newButtons)
{
    title = newTitle;
    message = newMessage;
    buttons = newButtons;
    popupActive = true;
    StopRoutine(iconDownload); // it is for another popup
    // An application whose answer has not come yet has no entry, so its popup starts no download,
    // not even later.
    const std::string* address = iconsUrl.Find(appId);
    if (address != nullptr && StringUtils::IsWebAddress(*address))
    {
        iconDownload = StartRoutine(DownloadIcon(*address));
    }
}

Routine EditorPopupWithIcon::DownloadIcon(std::string address)
{
    const auto download = PictureDownload::Start(address, {});
    co_await download;
    tex = download->Take();
}

void EditorPopupWithIcon::OnGui()
{
    if (!popupActive)
    {
        return;
    }
    Gui::Box(PartOfScreen(0.25f, 0.05f, 0.5f, 0.75f), title);
    Gui::Label(PartOfScreen(0.3f, 0.35f, 0.4f, 0.1f), message);
    if (tex != nullptr)
    {
        Gui::DrawTexture(PartOfScreen(0.3f, 0.06f, 0.4f, 0.18f), tex.get());
    }
    const std::vector<std::string> labels = buttons; // an answer may bring the next popup
    // The buttons share a row 0.4 of the screen wide that begins at 0.3: two labels are 0.2 wide
    // each and stand at 0.3 and 0.5.
    const float width = 0.4f / static_cast<float>(labels.size());
    for (std::size_t index = 0; index < labels.size(); ++index)
    {
        const float x = 0.3f + width * static_cast<float>(index);
        if (Gui::Button(PartOfScreen(x, 0.5f, width, 0.1f), labels[index]))
        {
            // Everything is cleared before the event, since a listener may call ShowPopup from
            // inside it; clearing afterwards would close that new popup and stop its icon.
            popupActive = false;
            tex = nullptr;
            StopRoutine(iconDownload);
            ClickButtonEvent(labels[index]);
        }
    }
}
