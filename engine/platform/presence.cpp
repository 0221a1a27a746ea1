/*
 * Keeps a connection to a chat program on a local socket and tells it the newest activity. `start`
 * and `show` only store what they are given; `process` connects where needed, reads what has come,
 * runs the callbacks and then sends the activity, once the other side has said that it is ready.
 * The mutex guards all this state, but is free while callbacks run. A lost connection is tried
 * again by the next `process`, until `stop` or a refusal clears the id.
 */
#include "platform/presence.h"

#include <cerrno>
#include <cstdint>
#include <cstdlib>
#include <cstring>
#include <sys/socket.h>
#include <sys/un.h>
#include <unistd.h>
#include <utility>

namespace platform {

// ---- the socket ----

static int open(const std::string& path) {
    // The rest of the structure is zero, which ends the path that is copied without its own end.
    sockaddr_un address{.sun_family = AF_UNIX};
    // One byte must remain for that zero: with the 108 bytes of Linux, a path of 107 still fits.
    if (path.size() >= sizeof address.sun_path) return -1;
    std::memcpy(address.sun_path, path.data(), path.size());
    int socket = ::socket(AF_UNIX, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
    if (socket >= 0 && ::connect(socket, reinterpret_cast<sockaddr*>(&address), sizeof address) == 0)
        return socket;
    if (socket >= 0) ::close(socket);
    return -1;
}

// Several programs of the kind may run, each with a number.
static int openFirst() {
    constexpr int NUMBERS = 10;
    for (const char* place :
         std::initializer_list<const char*>{std::getenv("XDG_RUNTIME_DIR"), std::getenv("TMPDIR"), "/tmp"})
        for (int number = 0; place && number < NUMBERS; ++number)
            if (int socket = open(std::string(place) + "/discord-ipc-" + std::to_string(number)); socket >= 0)
                return socket;
    return -1;
}

void Presence::connect() {
    // A failed attempt leaves `socket` at -1, so that the next `process` tries again.
    if (id.empty() || (socket = openFirst()) < 0) return;
    send(HANDSHAKE, "{\"v\":1,\"client_id\":\"" + id + "\"}");
}

void Presence::close() {
    if (socket >= 0) ::close(socket);
    socket = -1;
    isReady = false;
    isNew = !activity.empty(); // for the next connection
    received.clear();
}

// ---- frames: kind and length in 32 bits each, then text ----

void Presence::send(Kind kind, const std::string& text) {
    if (socket < 0) return;
    const std::uint32_t head[] = {std::uint32_t(kind), std::uint32_t(text.size())};
    std::string frame(reinterpret_cast<const char*>(head), sizeof head);
    // Without MSG_NOSIGNAL, writing to a program that has gone would end the game by SIGPIPE.
    frame += text;
    // A program that doesn't read what it is told has lost interest.
    if (::send(socket, frame.data(), frame.size(), MSG_NOSIGNAL) != ssize_t(frame.size())) close();
}

void Presence::sendActivity() {
    // `isReady` comes first, so that a waiting activity keeps its mark until then. The mark is
    // cleared before sending because a failed `send` calls `close`, which sets it again.
    if (!isReady || !std::exchange(isNew, false)) return;
    send(FRAME, "{\"cmd\":\"SET_ACTIVITY\",\"nonce\":\"" + std::to_string(++nonce) +
                    "\",\"args\":{\"pid\":" + std::to_string(getpid()) + ",\"activity\":" + activity + "}}");
}

void Presence::receive(std::vector<std::function<void()>>& news) {
    constexpr std::size_t LONGEST = 1 << 16;
    char piece[4096];
    while (socket >= 0) {
        ssize_t size = recv(socket, piece, sizeof piece, 0);
        if (size > 0) received.append(piece, size);
        std::uint32_t head[2] = {};
        while (received.size() >= sizeof head) {
            std::memcpy(head, received.data(), sizeof head);
            if (head[1] > LONGEST) return close();
            // The rest of this frame is still to come; its beginning stays in `received` for the
            // next piece.
            if (received.size() < sizeof head + head[1]) break;
            std::string text = received.substr(sizeof head, head[1]);
            received.erase(0, sizeof head + head[1]);
            understand(int(head[0]), text, news);
        }
        if (size > 0) continue;
        // Zero means that the other side has closed. EAGAIN only means that nothing more is
        // waiting now.
        if (size == 0 || (errno != EAGAIN && errno != EINTR)) close();
        return;
    }
}

void Presence::understand(int kind, const std::string& text, std::vector<std::function<void()>>& news) {
    auto tells = [&text](const char* event) { return text.find(event) != text.npos; };
    if (kind == PING) return send(PONG, text);
    if (kind == CLOSE) {
        // Callback and text are copied, since this runs later, without the lock, when `start` may
        // have replaced `events`.
        news.push_back([told = events.disconnected, text] { told(CLOSE, text); });
        id.clear(); // it would be refused again
        return close();
    }
    if (kind != FRAME) return;
    if (tells("\"ERROR\"")) {
        news.push_back([told = events.failed, text] { told(FRAME, text); });
    } else if (tells("\"READY\"") && !isReady) {
        isReady = true;
        news.push_back(events.ready);
    }
}

// ---- what the game calls ----

void Presence::start(const std::string& applicationId, Events newEvents) {
    std::lock_guard lock(turn);
    id = applicationId;
    events = std::move(newEvents);
}

void Presence::show(const std::string& newActivity) {
    std::lock_guard lock(turn);
    isNew |= newActivity != activity;
    activity = newActivity;
}

void Presence::process() {
    std::vector<std::function<void()>> news;
    {
        // Released before the callbacks run: `show` takes the same mutex, which can't be locked
        // twice by one thread.
        std::lock_guard lock(turn);
        if (socket < 0) connect();
        receive(news);
    }
    for (const std::function<void()>& tell : news) tell(); // they may show something
    std::lock_guard lock(turn);
    sendActivity();
}

void Presence::stop() {
    std::lock_guard lock(turn);
    close();
    id.clear();
}

} // namespace platform
