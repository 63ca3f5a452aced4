#pragma once

#include "engine/input/InputSource.h"

struct SDL_Keysym;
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
    void SetWriting(bool isWriting) override;

private:
    struct Pad;

    void TakeKey(const SDL_Keysym& pressed, bool isDown);
    void TakePadButton(int systemButton, bool isDown);
    void AddPad(int systemIndex);
    void RemovePad(int systemId);
    void ReadPads();

    InputReport next;
    std::map<int, Key> heldKeys; ///< what each key meant when it went down, by its place
    std::vector<Pad> pads;
};

} // namespace engine
