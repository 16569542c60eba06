#pragma once

// Whether the player has so many gems. Who hasn't is offered some.
bool canPayForDraw(int gems);
