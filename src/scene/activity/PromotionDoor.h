#pragma once

class EfficientPromotion;

// Opens the screen of a promotion: an event, a sale or a lottery.
class PromotionDoor {
public:
    static bool isThere(int promotion);
    static void open(const EfficientPromotion& promotion);
};
