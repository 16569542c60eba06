#pragma once

#include "engine/base/Object.h"

#include <typeindex>

namespace client {
class IoBuffer;
}

// What a feature knows of the player who is logged in. A part is made when the feature first uses it, and ends with its
// player, so no login has to clear it:
//
//   class QuartermasterSystem : public PlayerPart {
//   public:
//       static QuartermasterSystem& instance() { return ofPlayer<QuartermasterSystem>(); }
//       void bytesRead(client::IoBuffer& buffer) override; // where the player's block has a record for it
//
// If the player's block has a record for the part, the source file registers the class by its name, and PlayerReader.cpp
// has a row with this name alone:
//
//   Delegating<QuartermasterSystem> quartermasterSystem("QuartermasterSystem");         { "QuartermasterSystem" },
//
// A part sends no orders, since another player may be logged in when the answer comes. Handlers send them, and change the
// part that instance() returns then, as QuartermasterHandler does. For the same reason, nobody keeps a reference to a part.
class PlayerPart : public engine::Object {
public:
    virtual void bytesRead(client::IoBuffer&) { }
    // At midnight the server sends the whole player anew. The new part then takes what its record lacks from the part
    // before. A part without a record goes over to the new player as it is.
    virtual void takeOver(const PlayerPart&) { }

protected:
    // Returns an empty part while nobody is logged in.
    template <class T> static T& ofPlayer()
    {
        if (PlayerPart* part = find(typeid(T), [] { return engine::Ref<PlayerPart>(engine::make<T>()); }))
            return static_cast<T&>(*part);
        static T none;
        none = T(); // drops what somebody has written into the empty part
        return none;
    }

private:
    static PlayerPart* find(std::type_index kind, engine::Ref<PlayerPart> (*create)());
};
