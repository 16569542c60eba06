#pragma once

// What a reward is, for the game and its server.
struct RewardType {
    // The first five are the resources, as buildings make them.
    enum Type {
        Metal = 1,
        Oil,
        Silicon,
        Uranium,
        Money,
        Experience,
        Gems,
        Item, // whatever its sid names
        SecondItem,
        Honour,
        Hidden,
        ThirdItem,
        Energy,
        VipPoints,
        Equipment = 16, // a piece, or a material for one
        Officer,
        OfficerMerits,
        PersonalPoints,
        Points,
        Tokens,
        MorePoints,
        OfficerMaterial
    };

    static constexpr bool isResource(int type) { return type >= Metal && type <= Money; }
    // The types whose reward is told by a sid
    static constexpr bool hasSid(int type)
    {
        return type == Item || type == SecondItem || type == ThirdItem || type == Equipment || type == Officer || type == OfficerMaterial;
    }
};
