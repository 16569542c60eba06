#pragma once

// Says so where the player has no friends yet, whom he could ask for help or tell something.
bool canAskFriends();
