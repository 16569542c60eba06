#pragma once

namespace client {
class IoBuffer;
}

// Shows a battle over an island of alliances: what both sides have lost, then the battle itself.
void replayIslandBattle(client::IoBuffer& buffer);
