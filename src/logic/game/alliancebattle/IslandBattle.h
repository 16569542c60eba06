#pragma once

namespace client {
class IoBuffer;
}

// Shows a battle over an island of alliances, and at its end what both sides have lost.
void replayIslandBattle(client::IoBuffer& buffer);
