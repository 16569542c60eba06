#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

namespace practice {

class PlayerState;

// What the shop offers a player, and what he has bought of it
struct ShopState {
    using Owner = PlayerState;

    // The price of a prop in gems, as the shop sells it now; 0 where it doesn't.
    int priceOf(int sid) const;
    const std::set<int>& salesItems() const;
    const std::map<int, int>& discounts() const; // today's discounts: the most that a player can buy of each prop, by sid

    int giftPack = 0; // the sid of the gift pack on offer; 0: none
    int giftPackLevel = 0;
    int giftPackEndsAt = 0;
    std::map<int, int> limitedBought; // how many props of the present limited offers the player has bought, by sid
    int offersEndAt = 0; // when the limited offers and the sale end
    std::vector<std::string> usedCodes;
    int day = 0; // the day to which the counts below belong
    std::map<int, int> discountsBought; // how many props the player has bought at a discount today, by sid
    std::map<int, int> packagesBought;
    std::set<int> vipOffersBought; // VIP levels whose offer the player has bought
    bool hasFreePackage = true; // false once the player has taken the day's free package
};

void offerGiftPack(PlayerState& player, int now);
// Gives the player what lies in the gift pack, but for its gems, which the payment has brought already.
void giveGiftPack(PlayerState& player, int now);
// Replaces the offers whose time is over.
void renewOffers(PlayerState& player, int now);

} // namespace practice
