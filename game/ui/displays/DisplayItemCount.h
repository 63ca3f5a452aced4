#pragma once

#include "engine/core/Component.h"
#include "engine/core/Vector.h"

#include <string>

class Label;

/// A number that counts up or down to a new value while its text beats.
class DisplayItemCount final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<DisplayItemCount>& type);

    int Count() const { return count; }
    void SetCount(int value);

    void OnCreate() override;
    void OnDisable() override;

    engine::Ref<::Label> label; ///< its object's own unless it is set
    bool animate = true;
    float baseAnimationtime = 0.5f; ///< s
    float animationDelay = 0.5f;    ///< kept in scenes; the animation does not wait
    float scaleFactor = 1.25f;      ///< how far the text grows in a beat
    std::string displayFormat;      ///< "x{0}"; empty shows the bare number

private:
    engine::Routine Beat(float factor);
    engine::Routine CountTo(int from, int to);
    void Write(int value);

    engine::Vector3 baseTextScale;
    int count = 0;
    bool isCounting = false; ///< since it was last hidden
};
