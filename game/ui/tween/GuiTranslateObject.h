#pragma once

#include "engine/core/Component.h"
#include "engine/core/Vector.h"

/// Slides an element of the interface between its place and where it hides.
class GuiTranslateObject final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<GuiTranslateObject>& type);

    void Show() { Slide(true); }
    void Hide() { Slide(false); }

    /// Moves the element along its own axes, and both places with it.
    void TranslateObject(const engine::Vector3& offset);

    /// Puts it to its place at once.
    void FixShowPos();

    void OnCreate() override;
    void OnFrame() override;

private:
    void Slide(bool in);
    engine::Vector3 Place() const;
    void SetPlace(const engine::Vector3& place);

    // Settings
    bool useLocalPos = false;
    float speed = 0.5f;             ///< it arrives after 1 / speed s at the latest
    engine::Vector3 hideOrDeltaPos; ///< where it hides; with "delta" as seen from its place
    bool delta = false;
    bool hideAtAwake = false;
    bool showAnimAtAwake = false;
    bool disableObjectAfterHide = false;
    bool is3D = false; ///< it hides at another depth too

    engine::Vector3 showPos;
    engine::Vector3 hidePos;
    bool show = false;
    double startTime = 0.0; ///< of the slide, on the wall clock
};
