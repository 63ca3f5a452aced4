#pragma once

#include "device/NativeDialogs.h"
#include "engine/core/Geometry.h"
#include "engine/gui/GuiStyle.h"
#include "game/ui/dialogs/DialogText.h"
#include "game/ui/dialogs/SystemWindow.h"

#include <deque>
#include <functional>
#include <optional>

/// Shows the dialogs that a phone's own system would draw, one after the other and in front of
/// everything. With keys the arrows choose among its switches and buttons, and Return presses.
class DialogWindow final : public SystemWindow
{
public:
    static void Describe(engine::TypeBuilder<DialogWindow>& type);

    DialogWindow() : SystemWindow(-1000) {}

    /// The dialog's answer comes in a later frame.
    void Show(device::NativeDialog dialog);

    void OnLateFrame() override;
    void OnGui() override;

private:
    /// Something that takes the whole width of the panel.
    struct Row
    {
        float height = 0.0f;
        std::function<void(const engine::Rect& place)> declare;
    };
    struct Styles;

    void Begin();
    void Close(int button);
    bool CanGoOn() const;
    void HandleKeys();
    void PressChosen();

    /// Marks what the keys have chosen.
    void DeclareFrame(const Styles& styles, const engine::Rect& place, std::size_t number) const;

    std::vector<Row> MakeRows(const Styles& styles, float width);
    Row MakeSwitchRow(const Styles& styles, float width, std::size_t index);
    void DeclareField(const Styles& styles, const engine::Rect& place);
    static void DeclareLinks(const Styles& styles, const engine::Rect& place,
                             const std::vector<device::NativeDialog::Link>& links);
    void DeclareButtons(const Styles& styles, const engine::Rect& place);

    std::deque<device::NativeDialog> dialogs; ///< the first one is shown
    std::vector<DialogParagraph> message;
    std::string text;           ///< typed by the player
    bool wantsKeyboard = false; ///< for the text, from the start
    engine::Vector2 scrollPosition;
    std::optional<std::size_t> chosen; ///< by keys: the switches come first, then the buttons
};

/// Brings native dialogs into the game's own window.
class GameDialogs final : public device::NativeDialogs
{
public:
    void Show(device::NativeDialog dialog) override;
    bool TakeGameAway() const override { return false; }
};
