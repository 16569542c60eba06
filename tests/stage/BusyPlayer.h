#pragma once

class Player;

// Gives the player a lottery, a gift pack on offer, a boss and fleets under way, whose icons float over the port.
void makeBusy(Player& player);
