#pragma once
#include <functional>
#include <mutex>
#include <string>
#include <vector>

namespace platform {

// Tells the player's chat program, which listens on a local socket, what the player is doing. It may be
// started and closed at any time; while there is none, nothing happens. All calls are safe from any thread;
// events are told on the one that calls process().
class Presence {
  public:
    struct Events {
        std::function<void()> ready;
        std::function<void(int code, const std::string&message)> failed, disconnected;
    };
    ~Presence() { stop(); }

    // An empty id never connects. The first call of process() does the work.
    void start(const std::string& applicationId, Events events);
    // Only the newest activity is sent, a JSON record.
    void show(const std::string& activity);
    void process(); // every few seconds
    void stop();

  private:
    enum Kind : int { HANDSHAKE, FRAME, CLOSE, PING, PONG };
    void connect();
    void close();
    void send(Kind kind, const std::string& text);
    void sendActivity();
    void receive(std::vector<std::function<void()>>& news);
    void understand(int kind, const std::string& text, std::vector<std::function<void()>>& news);

    std::mutex turn;
    std::string id, activity, received;
    Events events;
    int socket = -1, nonce = 0;
    bool isReady = false, isNew = false;
};

} // namespace platform
