#pragma once

#include <memory>

namespace engine
{

class AddressOpener;
class Clock;
class Device;
class HttpClient;
class InputSource;
class PreferenceStore;
class Random;
struct Folders;

/// All that the world is given from outside. A test gives it scripted parts and steps it by hand.
struct Platform
{
    std::shared_ptr<Clock> clock;
    std::shared_ptr<InputSource> input;
    std::shared_ptr<Random> random;
    std::shared_ptr<HttpClient> http;
    std::shared_ptr<AddressOpener> addresses;
    std::shared_ptr<PreferenceStore> preferences;
    std::shared_ptr<Folders> folders;
    std::shared_ptr<Device> device;
};

} // namespace engine
