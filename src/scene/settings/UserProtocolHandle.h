#pragma once

namespace engine {
class Object;
}

// The gate on the login screen: nobody gets past it who hasn't agreed to the current terms of use.
class UserProtocolHandle {
public:
    // Returns false if the player has agreed to the terms of use already. Else asks him, and fires `event` on the
    // global event bus once he agrees.
    static bool showProtocol(int event);

    static void agree(int event); // fires `event` unless that is 0
    static void disagree();

private:
    static void agreeAtOnce(engine::Object* event);
    static void readFirst(engine::Object* event);
};
