/*
 * Runs a small TCP server whose answers come from a handler. The constructor opens the listener
 * and starts a thread that accepts clients; each client gets a thread that reads one request,
 * calls the handler and hangs up. The destructor stops accepting first and then ends the clients,
 * so the client list is not read while it can still grow.
 */
#include "tests/support/LoopbackServer.h"

#include <arpa/inet.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <cstdlib>
#include <stdexcept>

namespace
{

/// The headers and as much of the body as they promise.
std::string ReadRequest(int socket)
{
    std::string request;
    char buffer[4096];
    while (true)
    {
        const size_t headersEnd = request.find("\r\n\r\n");
        if (headersEnd != std::string::npos)
        {
            // Without this header the body counts as empty. The 16 below is the length of the text
            // sought here.
            const size_t length = request.find("Content-Length: ");
            const size_t body =
                length == std::string::npos ? 0 : std::strtoul(&request[length + 16], nullptr, 10);
            // With the blank line found at 100 and a length of 20, the request is whole at 124
            // bytes.
            if (request.size() >= headersEnd + 4 + body)
            {
                return request;
            }
        }
        const ssize_t count = recv(socket, buffer, sizeof buffer, 0);
        if (count <= 0)
        {
            return request;
        }
        request.append(buffer, count);
    }
}

} // namespace

bool LoopbackServer::Connection::Send(const std::string& bytes) const
{
    // Without MSG_NOSIGNAL, writing to a client that has gone would raise SIGPIPE and end the test
    // program.
    return send(socket, bytes.data(), bytes.size(), MSG_NOSIGNAL) >= 0;
}

bool LoopbackServer::Connection::HasEnded() const
{
    char byte = 0;
    // Peeking leaves a waiting byte unread. Zero means the client has closed; with nothing to read
    // yet, recv gives -1 at once.
    return recv(socket, &byte, 1, MSG_PEEK | MSG_DONTWAIT) == 0;
}

void LoopbackServer::Connection::WaitForEnd() const
{
    char byte = 0;
    recv(socket, &byte, 1, 0);
}

LoopbackServer::LoopbackServer(Handler answer)
    : handler(std::move(answer)),
      listener(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0))
{
    sockaddr_in address{};
    address.sin_family = AF_INET;
    // The port stays 0, so the system picks a free one, which getsockname then reads back.
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    auto* const plain = reinterpret_cast<sockaddr*>(&address);
    if (bind(listener, plain, size) != 0 || listen(listener, 64) != 0 ||
        getsockname(listener, plain, &size) != 0)
    {
        throw std::runtime_error("The test server cannot start");
    }
    port = ntohs(address.sin_port);
    thread = std::thread([this] { Run(); });
}

LoopbackServer::~LoopbackServer()
{
    // Wakes the blocked accept, whose failure ends Run.
    shutdown(listener, SHUT_RDWR);
    thread.join();
    close(listener);
    for (Client& client : clients)
    {
        shutdown(client.socket, SHUT_RDWR); // who waits for its end waits no longer
        client.thread.join();
        close(client.socket);
    }
}

std::string LoopbackServer::Url(const std::string& path) const
{
    return "http://127.0.0.1:" + std::to_string(port) + path;
}

void LoopbackServer::Run()
{
    while (true)
    {
        const int client = accept(listener, nullptr, nullptr);
        if (client < 0)
        {
            return;
        }
        clients.push_back({client, std::thread([this, client] {
                               handler(ReadRequest(client), Connection(client));
                               // Ends the connection but keeps its number taken until the
                               // destructor, which could otherwise shut down a stranger's socket.
                               shutdown(client, SHUT_RDWR);
                           })});
    }
}
