#pragma once

namespace client {
class IoBuffer;
}
class Player;

// Whom the player has blocked, as the server tells it: at the login and where one of them has a new name or face.
void readBlackList(Player& player, client::IoBuffer& buffer);
