/*
 * Paints made-up adverts over the whole screen and plays the network that reports on them.
 * GameAdverts hands its listener to the one AdvertWindow, whose Show holds the game, notes the
 * time and reports that the advert is open. From then on OnLateFrame watches the keys and the time
 * limit, while OnGui paints and watches the button; both end in Close, which lets the game go on
 * and reports the outcome. The banner is a separate flag that counts only while no full advert is
 * shown. Start has to come first, since the other calls use the listener it stores.
 */
#include "game/ui/adverts/AdvertWindow.h"

#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/gui/Gui.h"
#include "engine/input/Input.h"

#include <algorithm>
#include <array>
#include <cmath>

using device::AdvertKind;
using device::AdvertReport;
using engine::Colour;
using engine::Gui;
using engine::GuiStyle;
using engine::Rect;

namespace
{

constexpr double videoTime = 8.0;        ///< s until the reward
constexpr double interstitialTime = 3.0; ///< s until it can be closed
// Has to stay above videoTime, or a video would close by itself before its reward is earned.
constexpr double longestTime = 10.0;     ///< s until it goes by itself, before the SDK gives it up

constexpr Colour rubber{0.20f, 0.20f, 0.23f, 1.0f};
constexpr Colour chrome{0.84f, 0.86f, 0.87f, 1.0f};
constexpr Colour rose{0.93f, 0.60f, 0.62f, 1.0f};
constexpr Colour mint{0.62f, 0.83f, 0.72f, 1.0f};
constexpr Colour wood{0.725f, 0.514f, 0.337f, 1.0f};

void Fill(const Rect& place, const Colour& colour, float rounding = 0.0f)
{
    GuiStyle style;
    style.normal.fill = colour;
    style.rounding = rounding;
    Gui::Box(place, {}, style);
}

void Write(const Rect& place, const std::string& text, float size, const Colour& colour,
           engine::GuiAlign alignment = engine::GuiAlign::MiddleCentre)
{
    GuiStyle style;
    // On a very low screen the size could be cut down to 0; a height of 20 times 0.028 gives 0.56,
    // which becomes 1 here.
    style.fontSize = std::max(1, static_cast<int>(size));
    style.alignment = alignment;
    style.hasWordWrap = true;
    style.SetTextColour(colour);
    Gui::Label(place, text, style);
}

/// A square that a picture is painted in, in hundredths of its side from the top left.
struct Canvas
{
    Rect place;

    void Box(float x, float y, float width, float height, const Colour& colour,
             float rounding) const
    {
        // In a square with a side of 310 a unit is 3.1, so x = 50 lies 155 from the left edge.
        // Only the width is used, for both directions.
        const float unit = place.width / 100.0f;
        Fill({place.x + x * unit, place.y + y * unit, width * unit, height * unit}, colour,
             rounding * unit);
    }
    void Disc(float x, float y, float radius, const Colour& colour) const
    {
        // A square whose rounding is half its side is a circle.
        Box(x - radius, y - radius, 2 * radius, 2 * radius, colour, radius);
    }
};

void PaintCup(const Canvas& canvas, float time)
{
    for (int puff = 0; puff < 3; ++puff)
    {
        // Runs from 0 to 1 in about 2.9 s and starts over. The puffs are a third of a round apart:
        // 0, 0.33 and 0.67 at time 0.
        const float height = std::fmod(time * 0.35f + static_cast<float>(puff) / 3.0f, 1.0f);
        const float x = 40.0f + 10.0f * static_cast<float>(puff) + 2.0f * std::sin(time * 3.0f);
        // A puff rises from 34 to 4 while it grows and fades out, so its jump back down happens
        // when it can't be seen.
        canvas.Disc(x, 34.0f - 30.0f * height, 3.0f + 3.0f * height,
                    Colour{1.0f, 1.0f, 1.0f, 0.7f * (1.0f - height)});
    }
    // The handle: the smaller disc has the ground colour of this advert and looks like a hole. The
    // cup has to come afterwards, to cover the left half of the ring.
    canvas.Disc(76, 56, 13, SystemWindow::cream);
    canvas.Disc(76, 56, 7, wood);
    canvas.Box(24, 38, 52, 40, SystemWindow::cream, 14);
    canvas.Box(28, 40, 44, 8, SystemWindow::ink, 4);
    canvas.Box(12, 82, 76, 7, chrome, 3.5f);
}

void PaintTyre(const Canvas& canvas, float time)
{
    canvas.Box(2, 90, 96, 4, SystemWindow::ink, 2);
    canvas.Disc(50, 50, 40, rubber);
    canvas.Disc(50, 50, 25, chrome);
    for (int nut = 0; nut < 5; ++nut)
    {
        // 1.2566 is a fifth of a full turn in radians, which spreads the five nuts evenly.
        const float angle = time * 4.0f + static_cast<float>(nut) * 1.2566f;
        canvas.Disc(50 + 15 * std::cos(angle), 50 + 15 * std::sin(angle), 4, rubber);
    }
    canvas.Disc(50, 50, 6, rubber);
}

void PaintIce(const Canvas& canvas, float time)
{
    // Through abs the value swings between 0 and 3 and never goes below, like a bounce. Higher
    // parts take it two or three times and so jump further.
    const float hop = 3.0f * std::abs(std::sin(time * 3.0f));
    canvas.Disc(36, 44 - hop, 17, rose);
    canvas.Disc(64, 44 - hop, 17, mint);
    canvas.Disc(50, 26 - 2 * hop, 17, SystemWindow::cream);
    canvas.Disc(50, 7 - 3 * hop, 5, Colour{0.88f, 0.35f, 0.29f, 1.0f});
    // Painted after the scoops, whose lower ends reach down to 61, so that the cup hides them.
    canvas.Box(20, 52, 60, 34, wood, 8);
    canvas.Box(16, 50, 68, 9, SystemWindow::sun, 4.5f);
}

struct Advert
{
    const char* name;
    const char* claim;
    Colour ground;
    Colour text;
    // Gets the seconds since the advert opened, or 0 for the still picture in the banner.
    void (*paint)(const Canvas& canvas, float time);
};

constexpr std::array<Advert, 3> adverts{{
    {"HARBOUR COFFEE", "So good that the boats wait for it.", wood, SystemWindow::cream, &PaintCup},
    {"PINE TREE TYRES", "They know the way home.", SystemWindow::sun, SystemWindow::ink,
     &PaintTyre},
    {"THREE SCOOPS",
     "Ice cream, right behind the dunes.",
     {0.45f, 0.74f, 0.80f, 1.0f},
     SystemWindow::cream,
     &PaintIce},
}};

AdvertWindow& Window()
{
    return SystemWindow::Get<AdvertWindow>("Adverts");
}

} // namespace

void AdvertWindow::Describe(engine::TypeBuilder<AdvertWindow>&) {}

void AdvertWindow::Show(AdvertKind kind, device::AdvertNetwork::Listener listener)
{
    if (shown)
    {
        // Answers the new listener, not the stored one, which still belongs to the open advert.
        listener(kind, AdvertReport::ShowFailed, "another advert is open");
        return;
    }
    shown = kind;
    report = std::move(listener);
    startTime = engine::Time::Real();
    // Chooses the advert, modulo the three in the table. As it is raised before painting, the
    // first full advert is entry 1; a banner before that shows entry 0.
    ++number;
    HoldGame();
    // Comes last, so that a listener finds the advert open and the game held.
    report(kind, AdvertReport::Opened, "");
}

double AdvertWindow::TimeLeft() const
{
    const double needed = shown == AdvertKind::Video ? videoTime : interstitialTime;
    // Cut off at exactly 0, which the comparisons with 0.0 rely on. After 5 s a video has 3 s
    // left, and an interstitial has 0 instead of -2.
    return std::max(0.0, needed - (engine::Time::Real() - startTime));
}

void AdvertWindow::OnLateFrame()
{
    if (!shown)
    {
        return;
    }
    // Escape and pad button 1 count at any time, when let go. Return and pad button 0 count when
    // pressed, and only after the countdown.
    const bool isClosed =
        keys.WasReleased(engine::Key::Escape) || keys.WasReleased(engine::PadButton(1)) ||
        (TimeLeft() == 0.0 &&
         (keys.WasPressed(engine::Key::Return) || keys.WasPressed(engine::PadButton(0))));
    // A video may be left early, at the cost of its reward, but an interstitial has to run its
    // time. After 1 s Escape ends the first and not the second.
    const bool canClose = shown == AdvertKind::Video || TimeLeft() == 0.0;
    if ((isClosed && canClose) || engine::Time::Real() - startTime > longestTime)
    {
        Close();
    }
}

void AdvertWindow::Close()
{
    // Needs an open advert. The kind and the reward are worked out before the reset, because
    // TimeLeft reads shown as well.
    const AdvertKind kind = *shown;
    const bool isEarned = kind == AdvertKind::Video && TimeLeft() == 0.0;
    // Cleared before anything is reported, so that the listener finds no advert open.
    shown.reset();
    LetGameGoOn();
    if (isEarned)
    {
        report(kind, AdvertReport::Rewarded, "coins");
    }
    report(kind, AdvertReport::Ended, "");
    report(kind, AdvertReport::Closed, "");
}

void AdvertWindow::OnGui()
{
    const Rect screen = WholeScreen();
    Gui::SetDepth(guiDepth);
    if (shown)
    {
        DeclareAdvert(screen);
        // Declared after the advert, to lie on top of it.
        if (DeclareEnd(screen))
        {
            Close();
        }
    }
    else if (hasBanner)
    {
        DeclareBanner(screen);
    }
}

void AdvertWindow::DeclareAdvert(const Rect& screen) const
{
    const Advert& advert = adverts[number % adverts.size()];
    const float time = static_cast<float>(engine::Time::Real() - startTime);
    Fill(screen, advert.ground);

    const float side = screen.height * 0.62f;
    const float middle = screen.width / 2;
    const float edge = screen.height * 0.05f;
    // The picture fills the left half up to the middle: on a screen of 2000 by 1000 it covers 330
    // to 950 across and 190 to 810 down.
    const Canvas canvas{{middle - side - edge, (screen.height - side) / 2, side, side}};
    Fill({canvas.place.x - edge, canvas.place.y - edge, side + 2 * edge, side + 2 * edge},
         Colour{1.0f, 1.0f, 1.0f, 0.18f}, side);
    advert.paint(canvas, time);

    const Rect text{middle + edge, screen.height * 0.3f, middle - 2 * edge, screen.height * 0.2f};
    // The name sits at the bottom of its box and the claim at the top of the next one, so they
    // stay close together however many lines each takes.
    Write(text, advert.name, screen.height * 0.085f, advert.text, engine::GuiAlign::LowerLeft);
    Write({text.x, text.y + text.height + edge / 2, text.width, text.height}, advert.claim,
          screen.height * 0.045f, advert.text, engine::GuiAlign::UpperLeft);
    Write({edge, edge, middle, edge}, "Advertisement", screen.height * 0.028f, advert.text,
          engine::GuiAlign::MiddleLeft);
}

bool AdvertWindow::DeclareEnd(const Rect& screen) const
{
    const float edge = screen.height * 0.05f;
    const float size = screen.height * 0.08f;
    // Rounded up, so 0.2 s still count as 1 and the countdown goes only when the time is really
    // over.
    const int seconds = static_cast<int>(std::ceil(TimeLeft()));
    if (seconds > 0)
    {
        // Leaves room for the button at its right: with a height of 1000 it ends 146 from the
        // right edge, and the button starts at 130.
        const Rect place{screen.width - edge - 5 * size, edge, 3.8f * size, size};
        Fill(place, Colour{0.0f, 0.0f, 0.0f, 0.35f}, size / 2);
        Write(place,
              (shown == AdvertKind::Video ? "Reward in " : "Ends in ") + std::to_string(seconds),
              size * 0.42f, Colour::White());
    }
    // During the countdown a video has the button beside it, while an interstitial has none.
    if (seconds > 0 && shown != AdvertKind::Video)
    {
        return false;
    }
    GuiStyle close;
    close.fontSize = std::max(1, static_cast<int>(size * 0.5f));
    close.alignment = engine::GuiAlign::MiddleCentre;
    close.rounding = size / 2;
    close.normal.fill = close.hovered.fill = ink;
    close.pressed.fill = rubber;
    close.SetTextColour(Colour::White());
    return Gui::Button({screen.width - edge - size, edge, size, size}, "X", close);
}

void AdvertWindow::DeclareBanner(const Rect& screen) const
{
    const Advert& advert = adverts[number % adverts.size()];
    // Everything in the banner follows from this height: 65 on a screen of 1000, and thus 520
    // wide.
    const float height = screen.height * 0.065f;
    const float width = height * 8;
    const Rect place{(screen.width - width) / 2, screen.height - height, width, height};
    Fill(place, advert.ground);
    advert.paint(
        {{place.x + height * 0.2f, place.y + height * 0.08f, height * 0.84f, height * 0.84f}},
        0.0f);
    Write({place.x + height * 1.2f, place.y, width - height * 1.2f, height}, advert.name,
          height * 0.5f, advert.text);
}

void GameAdverts::Start(const Settings&, Listener newListener)
{
    listener = std::move(newListener);
}

void GameAdverts::Load(AdvertKind kind)
{
    // Nothing has to be fetched, so the report comes within the call itself.
    listener(kind, AdvertReport::Loaded, "");
}

bool GameAdverts::IsReady(AdvertKind kind)
{
    // Full adverts are ready once Start has stored a listener. Banners are switched by a flag and
    // never count as ready.
    return listener != nullptr && kind != AdvertKind::Banner;
}

void GameAdverts::Show(AdvertKind kind, const std::string&)
{
    if (kind == AdvertKind::Banner)
    {
        Window().SetBanner(true);
    }
    else
    {
        // The window gets its own copy, so the listener here stays usable for the next advert.
        Window().Show(kind, listener);
    }
}

void GameAdverts::CreateBanner(const device::BannerShape&)
{
    // The wanted shape is not used, as the window sizes the banner by the screen.
    Window().SetBanner(true);
    listener(AdvertKind::Banner, AdvertReport::Loaded, "");
}

void GameAdverts::HideBanner()
{
    Window().SetBanner(false);
}
