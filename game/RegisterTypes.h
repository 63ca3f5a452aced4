#pragma once

/// Makes all types known by name that the game's scenes and documents use.
void RegisterGameTypes();
