#pragma once

#include "sdk/core/providers/IProvider.h"

#include <string>

/// What all providers of adverts share, with a network behind them or without.
class AdvertProvider : public IProvider
{
protected:
    using Text = const std::string&;

    /// Raises an event that others count adverts by.
    /// @param name the event, as the log names it
    static void Track(const engine::Event<Text>& event, const char* name, Text tag);
    static void Track(const engine::Event<Text, Text>& event, const char* name, Text tag,
                      Text variant);

    /// Raises an event of this provider at the end of the frame, once whoever asked for the advert
    /// has done their part.
    void RaiseLater(const engine::Event<>& event);
    void RaiseLater(const engine::Event<int>& event, int points);

private:
    engine::Routine Raise(const engine::Event<>* event);
    engine::Routine RaiseWith(const engine::Event<int>* event, int points);
};
