/*
 * Hands text to SDL's clipboard, provided SDL's video subsystem is running.
 */
#include "engine/app/Clipboard.h"

#include <SDL2/SDL.h>

namespace engine
{

void CopyToClipboard(const std::string& text)
{
    if (SDL_WasInit(SDL_INIT_VIDEO) != 0)
    {
        SDL_SetClipboardText(text.c_str());
    }
}

} // namespace engine
