#pragma once

#include "engine/input/InputSource.h"

#include <string>
#include <vector>

namespace engine
{

/// Plays the game in place of a person, and may take pictures of it.
class SelfPlay : public InputSource
{
public:
    /// Whether it takes any pictures at all.
    virtual bool HasPictures() const = 0;
    virtual bool IsPictureDue() const = 0;

    /// The files of the pictures that are due, each once.
    virtual std::vector<std::string> TakePictures() = 0;

    /// The program ends with it.
    virtual bool HasEnded() const = 0;
};

} // namespace engine
