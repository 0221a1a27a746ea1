#pragma once

#include "prelude.h"

namespace lua {
class State;
}

// Tells friends on the chat program what the player is doing. Without that program every call is harmless.
class DiscordClient {
  public:
    inline static bool isInitialized = false;
    inline static String defaultID = ""; // of this game, as the chat program has it registered
    static void initialize();            // once
    static void shutdown();

    // `startNow`: count the time from now. `duration`: milliseconds until the end of what is being done.
    static void changePresence(String details, String state = nullptr, String smallImageKey = nullptr,
                               bool startNow = false, double duration = 0);
    static void changeClientID(String id);
    static void addLuaCallbacks(Ref<lua::State> lua); // both, for its script

    // What the chat program tells.
    static void onReady();
    static void onError(int code, String message);
    static void onDisconnected(int code, String message);
};
