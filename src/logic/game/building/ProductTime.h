#pragma once

class Consumer;

// Seconds that a building of this level needs for one piece. If `plain`, without what promotions, services and the
// month card save.
int getProductTime(const Consumer& consumer, int level, bool plain);
