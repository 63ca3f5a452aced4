#pragma once

#include "tests/support/LoopbackServer.h"

#include <atomic>
#include <map>
#include <mutex>
#include <string>
#include <vector>

/// What goes wrong between a player and the publisher's servers.
enum class ServerMood
{
    Honest,
    Silent,    ///< takes requests and never answers; hangs up when its mood changes
    Slow,      ///< a few bytes now and then
    CutOff,    ///< hangs up in the middle
    LogIn,     ///< the page of a hotel's network in place of everything, and no XML
    WrongKind, ///< good XML, JSON or picture, but about something else
    Empty,     ///< 204 No Content
    Huge,      ///< never ends
    Broken,    ///< 500, with a body
};

/// All moods but the honest one.
inline constexpr ServerMood lyingMoods[] = {
    ServerMood::Silent,    ServerMood::Slow,  ServerMood::CutOff, ServerMood::LogIn,
    ServerMood::WrongKind, ServerMood::Empty, ServerMood::Huge,   ServerMood::Broken,
};
std::string ToText(ServerMood mood);

/// A web server on this machine that serves documents, or lies, as its mood has it. A request is
/// answered in the mood of its arrival.
class LyingServer
{
public:
    /// Serves this text under a path, such as "/main.xml".
    void Serve(const std::string& path, std::string content);

    /// Serves the campaign of content/Promotion with all it leads to, from "/configuration.xml" on.
    void ServePromotion();

    ServerMood Mood() const { return mood; }
    void SetMood(ServerMood newMood) { mood = newMood; }

    std::string Url(const std::string& path) const { return server.Url(path); }

    /// How often a path was asked for, with any query.
    int Requests(const std::string& path) const;

private:
    void Answer(const std::string& request, const LoopbackServer::Connection& connection);

    std::atomic<ServerMood> mood = ServerMood::Honest;
    mutable std::mutex mutex; ///< of the two below
    std::map<std::string, std::string> documents;
    std::map<std::string, int> requests;
    LoopbackServer server{[this](const std::string& request, const auto& connection) {
        Answer(request, connection);
    }}; ///< the last member: it uses the others
};
