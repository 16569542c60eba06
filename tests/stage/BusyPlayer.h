#pragma once

class Player;

// Gives the player everything that can float around the port's view: offers, gifts, fleets under way and a boss.
void makeBusy(Player& player);
