#include "sdk/ui/tween/Ease.h"

#include "engine/core/TypeBuilder.h"

void Describe(engine::TypeBuilder<Ease>& type)
{
    constexpr std::array families = {"Quad", "Cubic", "Quart",   "Quint", "Sine",
                                     "Expo", "Circ",  "Elastic", "Back",  "Bounce"};
    constexpr std::array variants = {"EaseIn", "EaseOut", "EaseInOut", "EaseOutIn"};

    type.Value("Linear", Ease::Linear);
    int value = 1;
    for (const char* family : families)
    {
        for (const char* variant : variants)
        {
            type.Value(std::string(variant) + family, static_cast<Ease>(value));
            ++value;
        }
    }
}
