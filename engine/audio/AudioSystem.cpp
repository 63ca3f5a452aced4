#include "engine/audio/AudioSystem.h"

#include "engine/audio/AudioListener.h"
#include "engine/audio/AudioSource.h"
#include "engine/audio/EchoFilter.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/files/Files.h"
#include "engine/render/Camera.h"
#include "engine/scene/Find.h"
#include "engine/scene/Transform.h"

#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <AL/efx.h>

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <optional>
#include <unordered_map>
#include <utility>

namespace engine
{

namespace
{

/// Tells the player's sound server from earlier ones, by when it began; 0 without one.
std::int64_t SoundServer()
{
    const char* const runtimeFolder = std::getenv("XDG_RUNTIME_DIR");
    if (runtimeFolder == nullptr)
    {
        return 0;
    }
    std::error_code isMissing;
    const auto start = std::filesystem::last_write_time(
        std::filesystem::path(runtimeFolder) / "pulse/native", isMissing);
    return isMissing ? 0 : start.time_since_epoch().count();
}

/// Whether opening the speakers can succeed. Trying in vain would fill the screen with complaints,
/// and the sound library gives up for good on a server that it doesn't find at its first try.
bool HasSoundCard()
{
    return FolderExists("/dev/snd") || std::getenv("PULSE_SERVER") != nullptr ||
           std::getenv("ALSOFT_DRIVERS") != nullptr || SoundServer() != 0;
}

/// The sound library's z axis points backwards.
std::array<float, 3> ToDevice(const Vector3& vector)
{
    return {vector.x, vector.y, -vector.z};
}

/// What is heard of all sounds together is 3 dB louder than they are written.
constexpr float loudness = 1.41f;

/// Follows something's place, to tell how fast it moves.
class Motion
{
public:
    /// m/s; a leap counts as standing still.
    Vector3 Follow(const Vector3& place, float seconds)
    {
        constexpr float fastest = 300.0f;
        const Vector3 speed =
            hasPlace && seconds > 0.0f ? (place - lastPlace) / seconds : Vector3();
        lastPlace = place;
        hasPlace = true;
        return speed.Length() < fastest ? speed : Vector3();
    }

private:
    Vector3 lastPlace;
    bool hasPlace = false;
};

} // namespace

/// The sound library with all that has been handed to it.
class AudioSystem::Device
{
public:
    explicit Device(ALCdevice* newDevice, const ALCint* attributes)
        : device(newDevice),
          context(alcCreateContext(newDevice, attributes))
    {
        alcMakeContextCurrent(context);
        alDistanceModel(AL_INVERSE_DISTANCE_CLAMPED);
        SetMuted(false);
    }

    ~Device()
    {
        for (const Voice& voice : voices)
        {
            alDeleteSources(1, &voice.source);
        }
        for (const auto& [life, buffer] : buffers)
        {
            alDeleteBuffers(1, &buffer);
        }
        for (const Echo& echo : echoes)
        {
            alDeleteAuxiliaryEffectSlots(1, &echo.slot);
        }
        alcMakeContextCurrent(nullptr);
        alcDestroyContext(context);
        alcCloseDevice(device);
    }

    bool IsConnected() const
    {
        ALCint isConnected = ALC_TRUE;
        alcGetIntegerv(device, ALC_CONNECTED, 1, &isConnected);
        return isConnected != ALC_FALSE;
    }

    void SetMuted(bool muted) { alListenerf(AL_GAIN, muted ? 0.0f : loudness); }

    void Update()
    {
        PlaceListener();
        for (Voice& voice : voices)
        {
            voice.isWanted = false;
        }
        for (const Ref<AudioSource>& source : FindAll<AudioSource>())
        {
            if (!source->Sounds().empty())
            {
                Update(*source);
            }
        }
        DropUnwantedVoices();
    }

    std::vector<float> Record(float seconds)
    {
        const int count = static_cast<int>(seconds * recordingRate);
        std::vector<float> samples(static_cast<std::size_t>(count) * 2);
        alcRenderSamplesSOFT(device, samples.data(), count);
        return samples;
    }

private:
    /// One sound that the device plays.
    struct Voice
    {
        ALuint source = 0;
        int number = 0; ///< of the AudioSource::Sound
        Motion motion;
        bool isPlaying = false;
        bool isWanted = true;
        std::optional<double> silentSince; ///< on the wall clock; it is about to stop
    };

    struct Echo
    {
        float delay = 0.0f;
        float decayRatio = 0.0f;
        ALuint slot = 0;
    };

    void PlaceListener()
    {
        const Ref<AudioListener> listener = Find<AudioListener>();
        const Ref<Camera> camera = Camera::Main();
        const Component* const ears = listener != nullptr && listener->Enabled()
                                          ? static_cast<const Component*>(listener.Get())
                                          : camera.Get();
        if (ears == nullptr)
        {
            return;
        }
        const Transform& place = ears->Transform();
        const std::array<float, 3> forward = ToDevice(place.Forward());
        const std::array<float, 3> up = ToDevice(place.Up());
        const float orientation[] = {forward[0], forward[1], forward[2], up[0], up[1], up[2]};
        listenerSpeed = listenerMotion.Follow(place.Position(), Time::Delta());
        alListenerfv(AL_POSITION, ToDevice(place.Position()).data());
        alListenerfv(AL_VELOCITY, ToDevice(listenerSpeed).data());
        alListenerfv(AL_ORIENTATION, orientation);
    }

    void Update(const AudioSource& source)
    {
        const Ref<EchoFilter> echo = source.GetComponent<EchoFilter>();
        const ALuint slot =
            echo != nullptr && echo->Enabled() ? EchoSlot(*echo) : ALuint(AL_EFFECTSLOT_NULL);
        for (const AudioSource::Sound& sound : source.Sounds())
        {
            if (Voice* const voice = sound.position >= 0.0 ? FindVoice(source, sound) : nullptr)
            {
                voice->isWanted = true;
                Update(*voice, source, sound);
                alSource3i(voice->source, AL_AUXILIARY_SEND_FILTER, static_cast<ALint>(slot), 0,
                           AL_FILTER_NULL);
            }
        }
    }

    void Update(Voice& voice, const AudioSource& source, const AudioSource::Sound& sound)
    {
        const ALuint id = voice.source;
        if (source.StandsStill())
        {
            if (voice.isPlaying && Silence(voice))
            {
                alSourcePause(id);
                voice.isPlaying = false;
            }
            return;
        }
        voice.silentSince.reset();
        const float hearing = source.ignoresListenerVolume ? 1.0f : AudioListener::Volume();
        alSourcef(id, AL_GAIN, std::max(source.volume * sound.volumeFactor * hearing, 0.0f));
        alSourcef(id, AL_PITCH, std::max(source.Pitch(), 0.01f));
        alSourcei(id, AL_LOOPING, source.IsLooping() && !sound.isShot);

        if (source.isInSpace)
        {
            // Only the part of the speed that is meant to be heard.
            const Vector3 place = source.Transform().Position();
            const Vector3 speed = voice.motion.Follow(place, Time::Delta());
            const Vector3 heardSpeed =
                listenerSpeed + (speed - listenerSpeed) * source.dopplerLevel;
            alSourcefv(id, AL_POSITION, ToDevice(place).data());
            alSourcefv(id, AL_VELOCITY, ToDevice(heardSpeed).data());
            alSourcef(id, AL_REFERENCE_DISTANCE, source.minDistance);
            alSourcef(id, AL_MAX_DISTANCE, std::max(source.maxDistance, source.minDistance));
        }

        if (!std::exchange(voice.isPlaying, true))
        {
            // Loops begin in the middle of a wave: a click, had the device not a way to fade in
            // whatever starts later than at its first value.
            const bool isLoop = source.IsLooping() && !sound.isShot;
            const float start = std::max(static_cast<float>(sound.position), isLoop ? 1e-4f : 0.0f);
            alSourcef(id, AL_SEC_OFFSET, start);
            alSourcePlay(id);
        }
    }

    /// Takes away a voice's sound before it stops: cut off as it plays, it would click. True as
    /// soon as nothing of it is heard.
    static bool Silence(Voice& voice)
    {
        // A new volume is heard from the device's next period on, which is 20 ms as a rule.
        constexpr double longestPeriod = 0.05; // s
        if (!voice.silentSince)
        {
            alSourcef(voice.source, AL_GAIN, 0.0f);
            voice.silentSince = Time::Real();
        }
        return Time::Real() - *voice.silentSince > longestPeriod;
    }

    /// The voice of a sound. Null when the device has no more.
    Voice* FindVoice(const AudioSource& source, const AudioSource::Sound& sound)
    {
        const auto known = std::find_if(voices.begin(), voices.end(), [&](const Voice& voice) {
            return voice.number == sound.number;
        });
        if (known != voices.end())
        {
            return &*known;
        }
        Voice voice;
        alGetError();
        alGenSources(1, &voice.source);
        if (alGetError() != AL_NO_ERROR)
        {
            return nullptr;
        }
        voice.number = sound.number;
        alSourcei(voice.source, AL_BUFFER, static_cast<ALint>(BufferOf(*sound.clip)));
        alSourcei(voice.source, AL_SOURCE_RELATIVE, !source.isInSpace);
        alSourcef(voice.source, AL_ROLLOFF_FACTOR, source.isInSpace ? 1.0f : 0.0f);
        return &voices.emplace_back(voice);
    }

    void DropUnwantedVoices()
    {
        std::erase_if(voices, [this](Voice& voice) {
            const bool isOver =
                !voice.isWanted && (voice.silentSince || !IsEnding(voice)) && Silence(voice);
            if (isOver)
            {
                Free(voice);
            }
            return isOver;
        });
    }

    /// Sounds that are over by the clock may still have a moment to go on the device.
    static bool IsEnding(const Voice& voice)
    {
        constexpr float longestRest = 0.2f; // s
        ALint state = 0;
        ALint isLooping = 0;
        ALint buffer = 0;
        ALint size = 0;
        ALint frequency = 1;
        ALint position = 0;
        alGetSourcei(voice.source, AL_SOURCE_STATE, &state);
        alGetSourcei(voice.source, AL_LOOPING, &isLooping);
        alGetSourcei(voice.source, AL_BUFFER, &buffer);
        alGetSourcei(voice.source, AL_BYTE_OFFSET, &position);
        alGetBufferi(static_cast<ALuint>(buffer), AL_SIZE, &size);
        alGetBufferi(static_cast<ALuint>(buffer), AL_FREQUENCY, &frequency);
        const float rest = static_cast<float>(size - position) /
                           static_cast<float>(frequency * static_cast<int>(sizeof(short)));
        return state == AL_PLAYING && isLooping == 0 && rest < longestRest;
    }

    /// Long sounds, as tunes, go with their last voice, and are read anew when they come back.
    void Free(const Voice& voice)
    {
        constexpr ALint longSize = 1024 * 1024; // bytes
        ALint buffer = 0;
        ALint size = 0;
        alGetSourcei(voice.source, AL_BUFFER, &buffer);
        alGetBufferi(static_cast<ALuint>(buffer), AL_SIZE, &size);
        alDeleteSources(1, &voice.source);
        if (size > longSize)
        {
            FreeBuffer(static_cast<ALuint>(buffer));
        }
    }

    /// Nothing happens while another voice still plays it.
    void FreeBuffer(ALuint buffer)
    {
        alGetError();
        alDeleteBuffers(1, &buffer);
        if (alGetError() == AL_NO_ERROR)
        {
            std::erase_if(buffers, [&](const auto& entry) { return entry.second == buffer; });
        }
    }

    ALuint BufferOf(const AudioClip& clip)
    {
        const LifeId life = clip.Life();
        const std::uint64_t key = std::uint64_t(life.index) << 32 | life.generation;
        const auto [entry, isNew] = buffers.try_emplace(key, 0);
        if (isNew)
        {
            alGenBuffers(1, &entry->second);
            alBufferData(
                entry->second, clip.Channels() == 1 ? AL_FORMAT_MONO16 : AL_FORMAT_STEREO16,
                clip.Samples().data(),
                static_cast<ALsizei>(clip.Samples().size() * sizeof(std::int16_t)), clip.Rate());
            clip.Unload(); // the device has its own copy
        }
        return entry->second;
    }

    /// The effect that makes an echo of this kind.
    ALuint EchoSlot(const EchoFilter& filter)
    {
        const auto known = std::find_if(echoes.begin(), echoes.end(), [&](const Echo& echo) {
            return echo.delay == filter.delay && echo.decayRatio == filter.decayRatio;
        });
        if (known != echoes.end())
        {
            return known->slot;
        }
        // The first tap comes at once, the second after the delay; its own echoes follow from it.
        const float decay = std::clamp(filter.decayRatio, 0.0f, 1.0f);
        Echo echo{filter.delay, filter.decayRatio, 0};
        ALuint effect = 0;
        alGenEffects(1, &effect);
        alEffecti(effect, AL_EFFECT_TYPE, AL_EFFECT_ECHO);
        alEffectf(effect, AL_ECHO_DELAY, AL_ECHO_MIN_DELAY);
        alEffectf(effect, AL_ECHO_LRDELAY,
                  std::clamp(filter.delay / 1000.0f, AL_ECHO_MIN_LRDELAY, AL_ECHO_MAX_LRDELAY));
        alEffectf(effect, AL_ECHO_FEEDBACK, decay);
        alEffectf(effect, AL_ECHO_SPREAD, 0.0f);
        alGenAuxiliaryEffectSlots(1, &echo.slot);
        alAuxiliaryEffectSloti(echo.slot, AL_EFFECTSLOT_EFFECT, static_cast<ALint>(effect));
        alAuxiliaryEffectSlotf(echo.slot, AL_EFFECTSLOT_GAIN, decay);
        alDeleteEffects(1, &effect);
        return echoes.emplace_back(echo).slot;
    }

    ALCdevice* device;
    ALCcontext* context;
    std::vector<Voice> voices;
    std::unordered_map<std::uint64_t, ALuint> buffers; ///< by the clip's life
    std::vector<Echo> echoes;
    Motion listenerMotion;
    Vector3 listenerSpeed;
};

AudioSystem::AudioSystem(Output output)
{
    if (output == Output::Memory)
    {
        constexpr ALCint attributes[] = {ALC_FORMAT_CHANNELS_SOFT,
                                         ALC_STEREO_SOFT,
                                         ALC_FORMAT_TYPE_SOFT,
                                         ALC_FLOAT_SOFT,
                                         ALC_FREQUENCY,
                                         recordingRate,
                                         0};
        device = std::make_unique<Device>(alcLoopbackOpenDeviceSOFT(nullptr), attributes);
        return;
    }
    device = OpenSpeakers();
    if (device == nullptr)
    {
        LogInfo("there is no sound card: all sounds are silent");
    }
}

AudioSystem::~AudioSystem() = default;

std::unique_ptr<AudioSystem::Device> AudioSystem::OpenSpeakers()
{
    const std::int64_t server = SoundServer();
    const bool isHopeless = vainServer && (server == 0 || server == vainServer);
    if (!HasSoundCard() || isHopeless)
    {
        return nullptr;
    }
    ALCdevice* const speakers = alcOpenDevice(nullptr);
    hasOpened = hasOpened || speakers != nullptr;
    vainServer = hasOpened ? std::nullopt : std::optional(server);
    return speakers != nullptr ? std::make_unique<Device>(speakers, nullptr) : nullptr;
}

void AudioSystem::FindSpeakers()
{
    constexpr double longestPause = 30.0; // s
    if (device != nullptr && !device->IsConnected())
    {
        LogInfo("the sound server has ended: all sounds are silent until it is back");
        device.reset();
        searchPause = shortestPause;
    }
    if (device == nullptr && Time::Real() - lastSearch > searchPause)
    {
        lastSearch = Time::Real();
        searchPause = std::min(2.0 * searchPause, longestPause);
        device = OpenSpeakers();
        SetMuted(isMuted);
    }
}

void AudioSystem::Draw()
{
    FindSpeakers();
    if (device != nullptr)
    {
        device->Update();
    }
}

void AudioSystem::SetMuted(bool muted)
{
    isMuted = muted;
    if (device != nullptr)
    {
        device->SetMuted(muted);
    }
}

std::vector<float> AudioSystem::Record(float seconds)
{
    return device->Record(seconds);
}

} // namespace engine
