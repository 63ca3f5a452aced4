#pragma once

#include "engine/core/Event.h"
#include "engine/gui/Selectable.h"

#include <string>

namespace engine
{

class CanvasImage;
class RectTransform;
class SceneObject;
class Value;

/// A method that a control in a scene calls by name.
struct SceneCall
{
    Ref<SceneObject> receiver;
    std::string method;

    void Run(const Value& argument) const;

    static void Describe(TypeBuilder<SceneCall>& type);
};

class CanvasButton final : public Selectable
{
public:
    SceneCall call;
    Event<> Clicked;

    void OnSubmit(const CanvasEvent& event) override;
    void OnPointerClick(const CanvasEvent& event) override;

    static void Describe(TypeBuilder<CanvasButton>& type);
};

/// Lets the player choose a number by dragging a handle, or with keys or a pad while it is
/// selected.
class Slider final : public Selectable
{
public:
    float minValue = 0.0f;
    float maxValue = 1.0f;
    bool isWhole = false; ///< only whole numbers

    Ref<CanvasImage> fill;     ///< filled up to the value
    Ref<RectTransform> handle; ///< stands at the value
    SceneCall call;            ///< gets the value
    Event<float> ValueChanged;

    float Value() const { return value; }

    /// Clamps the number, and tells of it when it is another one.
    void SetValue(float newValue);

    void OnCreate() override;
    void OnPointerDown(const CanvasEvent& event) override;
    bool TakesDrags() const override { return true; }
    void OnDrag(const CanvasEvent& event) override;
    bool OnMove(const Vector2& direction) override;

    static void Describe(TypeBuilder<Slider>& type);

private:
    void Follow(const CanvasEvent& event);
    void ShowValue();

    float value = 0.0f;
};

} // namespace engine
