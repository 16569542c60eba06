#pragma once

// Whether the player has enough gems for a draw. If he hasn't, this offers to sell him some.
bool canPayForDraw(int gems);
