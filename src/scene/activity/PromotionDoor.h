#pragma once

class EfficientPromotion;

// Opens the screen that belongs to a promotion.
class PromotionDoor {
public:
    static bool isThere(int promotion);
    static void open(const EfficientPromotion& promotion);
};
