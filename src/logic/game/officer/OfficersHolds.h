#pragma once

// How much larger the player's officers make the holds of the ships in a place of the fleet (1 to 6), in percent
int officersHolds(int place);
