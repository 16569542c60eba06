#pragma once

struct RewardType {
    // Kinds of rewards. The first five are the resources that buildings produce.
    enum Type {
        Metal = 1,
        Oil,
        Silicon,
        Uranium,
        Money,
        Experience,
        Gems,
        Item, // a prop, named by its sid
        SecondItem,
        Honour,
        Hidden,
        ThirdItem,
        Energy,
        VipPoints,
        Equipment = 16, // a piece of equipment, or material for one
        Officer,
        OfficerMerits,
        PersonalPoints,
        Points,
        Tokens,
        MorePoints,
        OfficerMaterial
    };

    static constexpr bool isResource(int type) { return type >= Metal && type <= Money; }
    // Whether a reward of this type also has a sid, which tells what exactly it is.
    static constexpr bool hasSid(int type)
    {
        return type == Item || type == SecondItem || type == ThirdItem || type == Equipment || type == Officer || type == OfficerMaterial;
    }
};
