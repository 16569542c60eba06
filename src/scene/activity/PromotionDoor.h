#pragma once

class EfficientPromotion;

// The way from what is on to the screen where the player takes part.
class PromotionDoor {
public:
    static bool isThere(int promotion);
    static void open(const EfficientPromotion& promotion);
};
