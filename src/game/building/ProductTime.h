#pragma once

class Consumer;

// How long one piece takes in a building of that level, in seconds; plain without what passes: promotions, services and
// the month card.
int getProductTime(const Consumer& consumer, int level, bool plain);
