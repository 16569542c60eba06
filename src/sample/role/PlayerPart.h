#pragma once

#include "engine/base/Object.h"

#include <typeindex>

namespace client {
class IoBuffer;
}

// What a feature keeps of the player who is logged in. It is made at its first use and goes with him, so nobody has to
// forget it:
//
//   class SpySystem : public PlayerPart {
//   public:
//       static SpySystem& instance() { return ofPlayer<SpySystem>(); }
//       void bytesRead(client::IoBuffer& buffer) override; // where the player's block has a record for it
//
// For that record, the source file registers the class by its name, and a row of PlayerReader has this name alone:
//
//   Delegating<SpySystem> _SpySystem("SpySystem");        { "SpySystem" },
//
// A part sends no orders, since an answer can come when another player is there. A handler does, and changes what
// instance() gives then; QuartermasterHandler shows it. Nobody keeps a reference to a part for longer than a moment.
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
