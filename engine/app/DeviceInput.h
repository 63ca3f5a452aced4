#pragma once

#include "engine/input/InputSource.h"

#include <memory>

union SDL_Event;

namespace engine
{

/// Fingers, mouse, keys, pads and tilt, as the system reports them.
class DeviceInput final : public InputSource
{
public:
    DeviceInput();
    ~DeviceInput() override;

    void Take(const SDL_Event& event);
    InputReport Read() override;

private:
    struct Pad;

    void TakeKey(int code, bool isDown);
    void ListPads();

    InputReport next;
    std::vector<Pad> pads;
};

} // namespace engine
