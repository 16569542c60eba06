#pragma once

namespace engine {
class Object;
}

// The gate before every login: nobody logs in who hasn't agreed to the current terms of use.
class UserProtocolHandle {
public:
    // False where the player has agreed. Else he is asked now, and where he agrees, the global event bus hears that event.
    static bool showProtocol(int event);

    static void agree(int event); // 0: nobody waits for it
    static void disagree();

private:
    static void agreeAtOnce(engine::Object* event);
    static void readFirst(engine::Object* event);
};
