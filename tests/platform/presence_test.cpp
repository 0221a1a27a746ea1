/*
 * Plays the chat program's end of a local socket and checks what Presence sends and reports. The
 * fixture starts Presence, listen() opens the socket in a temporary folder, and each process()
 * call moves Presence on by a step. Frames go both ways as two 32-bit numbers, kind and length,
 * followed by the text. Callbacks append words to news, so their order and number can be compared.
 */
#include "platform/presence.h"
#include "support/temporary_folder.h"

#include <cstdint>
#include <cstdlib>
#include <cstring>
#include <gtest/gtest.h>
#include <sys/socket.h>
#include <sys/un.h>
#include <unistd.h>

namespace {

// Kind 99 means that no frame has come; the tests send and expect no such kind.
struct Frame {
    std::uint32_t kind = 99;
    std::string text;
    bool tells(const char* part) const { return text.find(part) != text.npos; }
};

// A chat program that listens under the third of the names it may have.
struct PresenceTest : testing::Test {
    PresenceTest() {
        // Set before the start, so that Presence looks for the socket in this test's own folder.
        setenv("XDG_RUNTIME_DIR", folder.path.c_str(), 1);
        presence.start("123", {
                                  .ready = [this] { news += "ready "; },
                                  .failed = [this](int, const std::string&) { news += "failed "; },
                                  .disconnected = [this](int, const std::string&) { news += "closed "; },
                              });
    }
    ~PresenceTest() override {
        unsetenv("XDG_RUNTIME_DIR");
        close(program);
        close(listener);
    }
    void listen() {
        sockaddr_un address{.sun_family = AF_UNIX};
        std::strcpy(address.sun_path, (folder.path / "discord-ipc-2").c_str());
        // Non-blocking, so that accept fails at once instead of hanging when nobody has connected.
        listener = socket(AF_UNIX, SOCK_STREAM | SOCK_NONBLOCK, 0);
        ASSERT_EQ(bind(listener, reinterpret_cast<sockaddr*>(&address), sizeof address), 0);
        ASSERT_EQ(::listen(listener, 1), 0);
    }
    // Returns the default frame if no whole header is waiting, and doesn't block for one. Once a
    // header is there, the text is expected to follow.
    Frame read() {
        std::uint32_t head[2];
        if (recv(program, head, sizeof head, MSG_DONTWAIT) != sizeof head) return {};
        Frame frame{head[0], std::string(head[1], 0)};
        recv(program, frame.text.data(), head[1], 0);
        return frame;
    }
    void write(std::uint32_t kind, const std::string& text) {
        const std::uint32_t head[] = {kind, std::uint32_t(text.size())};
        send(program, head, sizeof head, 0);
        send(program, text.data(), text.size(), 0);
    }
    // Members are destroyed in reverse order: presence goes before news, which its callbacks write
    // to.
    TemporaryFolder folder;
    std::string news;
    int listener = -1, program = -1;
    platform::Presence presence;
};

TEST_F(PresenceTest, ShowsTheNewestActivity) {
    presence.show("{\"details\":\"early\"}");
    presence.process(); // nobody is there yet
    listen();
    presence.process();
    // The connection already waits in the listener's queue, so accepting it after process() is
    // early enough.
    program = accept(listener, nullptr, nullptr);
    EXPECT_EQ(read().text, "{\"v\":1,\"client_id\":\"123\"}");
    presence.process();
    EXPECT_EQ(read().kind, 99); // it waits for the answer

    write(1, "{\"cmd\":\"DISPATCH\",\"evt\":\"READY\"}");
    presence.show("{\"details\":\"old\"}");
    // Replaces both earlier activities, of which none may be sent.
    presence.show("{\"details\":\"new\"}");
    presence.process();
    Frame frame = read();
    EXPECT_EQ(frame.kind, 1);
    EXPECT_TRUE(frame.tells("SET_ACTIVITY") && frame.tells("\"activity\":{\"details\":\"new\"}"))
        << frame.text;
    EXPECT_EQ(news, "ready ");

    write(3, "ping");
    presence.process();
    frame = read();
    EXPECT_EQ(frame.kind, 4);
    EXPECT_EQ(frame.text, "ping");
    EXPECT_EQ(read().kind, 99); // nothing twice
}

TEST_F(PresenceTest, ComesBackToAProgramThatWasClosedButNotToOneThatRefused) {
    listen();
    presence.process();
    program = accept(listener, nullptr, nullptr);
    close(program); // the player ends it
    presence.process();
    presence.process();
    program = accept(listener, nullptr, nullptr);
    EXPECT_TRUE(read().tells("client_id"));
    write(2, "{\"code\":4000,\"message\":\"Invalid Client ID\"}");
    presence.process();
    // One report for both endings together, the closed connection and the refusal.
    EXPECT_EQ(news, "closed ");
    presence.process();
    // 0 means that Presence has closed its end; an open connection without data would give -1.
    EXPECT_EQ(recv(program, &listener, 1, MSG_DONTWAIT), 0);
    fd_set waiting;
    FD_ZERO(&waiting);
    FD_SET(listener, &waiting);
    timeval now{};
    // With no time to wait, select only looks: 0 says that no new connection is queued.
    EXPECT_EQ(select(listener + 1, &waiting, nullptr, nullptr, &now), 0);
}

} // namespace
