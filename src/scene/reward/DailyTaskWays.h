#pragma once

// Opens the screen where the player does the daily task with this flag. The flags stand in the static data.
void gotoTaskScene(int flag);
