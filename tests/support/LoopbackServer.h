#pragma once

#include <functional>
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

        void Send(const std::string& bytes) const;

        /// Waits until the client goes away.
        void WaitForEnd() const;

    private:
        int socket;
    };

    /// `answer` gets the whole request, with its body, and runs on the server's thread.
    using Handler = std::function<void(const std::string& request, const Connection& connection)>;

    explicit LoopbackServer(Handler answer);
    ~LoopbackServer();

    /// "http://127.0.0.1:PORT" and this path.
    std::string Url(const std::string& path) const;

private:
    void Run();

    Handler handler;
    int listener;
    int port;
    std::thread thread;
};
