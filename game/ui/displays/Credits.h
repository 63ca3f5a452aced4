#pragma once

#include "engine/core/Component.h"
#include "engine/core/Geometry.h"

#include <string>
#include <vector>

namespace engine
{
class SpriteFont;
}
class MenuWindow;

/// Rolls the texts below its object through the window "Credits"; at both ends they fade.
class Credits final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<Credits>& type);

    void StartCredits();
    void StopCredits() { isPlaying = false; }
    bool IsPlaying() const { return isPlaying; }

    void OnFirstFrame() override;
    void OnFrame() override;

    engine::Ref<engine::Transform> parent; ///< carries the texts
    float hidingDistance = 0.0f;           ///< over which they fade, units
    engine::Vector2 visibleArea;           ///< units, around the object
    float creditsSpeed = 10.0f;            ///< units/s of game time

private:
    void HandleMenuOpened(MenuWindow& menu);
    void HandleMenuClosed(MenuWindow& menu);
    void ResetPosition();
    void UpdateTransparency();

    /// How much of a line is to be seen, given where it begins and ends.
    float OpacityOf(float lower, float upper) const;

    std::vector<engine::Ref<engine::SpriteFont>> lines; ///< from top to bottom
    engine::Bounds bounds;
    bool isPlaying = false;
};

/// What somebody did, and who.
struct CreditData
{
    std::string title;
    std::vector<std::string> people;

    static void Describe(engine::TypeBuilder<CreditData>& type);
};

/// Writes such an entry: its title, and the names below each other.
class Credit final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<Credit>& type);

    const CreditData& Data() const { return data; }
    void SetData(CreditData newData);

    /// The title, then the names.
    const std::vector<engine::Ref<engine::SpriteFont>>& Lines() const { return lines; }
    engine::Bounds Bounds() const;

    void OnCreate() override;

    engine::Ref<engine::SpriteFont> title;
    engine::Ref<engine::SpriteFont> person; ///< the template of a name
    float lineSpacing = 0.0f;               ///< between two lines, units

private:
    CreditData data;
    std::vector<engine::Ref<engine::SpriteFont>> lines;
};
