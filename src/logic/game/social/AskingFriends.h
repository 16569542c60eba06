#pragma once

// Whether the player has friends whom he can ask for something. If not, a toast says so.
bool canAskFriends();
