#pragma once

#include "engine/input/InputSource.h"

union SDL_Event;

namespace engine
{

/// Fingers, mouse, keys and pads, as the system reports them. Tilt comes from pads that feel it.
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
    void TakePadButton(int systemButton, bool isDown);
    void AddPad(int systemIndex);
    void RemovePad(int systemId);
    void ReadPads();

    InputReport next;
    std::vector<Pad> pads;
};

} // namespace engine
