#pragma once

#include <memory>

namespace engine
{

class AddressOpener;
class Clock;
class HttpClient;
class InputSource;
class Network;
class PreferenceStore;
class Random;

/// All that the world is given from outside. A test gives it scripted parts and steps it by hand.
/// What any thread may ask for stands apart: `Application`, `Device` and `Folders`.
struct Platform
{
    std::shared_ptr<Clock> clock;
    std::shared_ptr<InputSource> input;
    std::shared_ptr<Random> random;
    std::shared_ptr<HttpClient> http;
    std::shared_ptr<Network> network;
    std::shared_ptr<AddressOpener> addresses;
    std::shared_ptr<PreferenceStore> preferences;
};

} // namespace engine
