#pragma once

// The number of campaign battles whose rewards the player's services still double
int doubledBattles();
