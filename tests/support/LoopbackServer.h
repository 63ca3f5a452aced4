#pragma once

#include <functional>
#include <list>
#include <string>
#include <thread>

/// A web server on this machine that sends back exactly the bytes it is told to, however wrong.
class LoopbackServer
{
public:
    /// A connection on which a request has arrived.
    class Connection
    {
    public:
        explicit Connection(int socketNumber) : socket(socketNumber) {}

        /// False when the client has gone away.
        bool Send(const std::string& bytes) const;

        /// Whether the client has gone away.
        bool HasEnded() const;

        /// Waits until the client goes away.
        void WaitForEnd() const;

    private:
        int socket;
    };

    /// `answer` gets the whole request, with its body. Each connection has a thread of its own.
    using Handler = std::function<void(const std::string& request, const Connection& connection)>;

    explicit LoopbackServer(Handler answer);
    ~LoopbackServer(); ///< ends all connections

    /// "http://127.0.0.1:PORT" and this path.
    std::string Url(const std::string& path) const;

private:
    struct Client
    {
        int socket;
        std::thread thread;
    };

    void Run();

    Handler handler;
    int listener;
    int port;
    std::list<Client> clients; ///< all that ever came; only `Run` changes the list
    std::thread thread;
};
