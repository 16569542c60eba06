#pragma once

// How much more room the player's officers make in the holds of the ships in a place of the fleet (from 1), in percent
int officersHolds(int place);
