#pragma once

// Says so where the player has no friends yet, to whom he could tell something.
bool canAskFriends();
