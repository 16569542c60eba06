#pragma once

#include "engine/base/Object.h"

#include <array>
#include <string>

// An offer that players buy with real money.
class GemInfoItem : public engine::Object {
public:
    GemInfoItem(std::string amountText, std::string priceText, std::string productId, std::string extraText = {})
        : amountText(std::move(amountText))
        , priceText(std::move(priceText))
        , productId(std::move(productId))
        , extraText(std::move(extraText))
    {
    }

    const std::string amountText; // number of gems or honour coins
    const std::string priceText; // price in US dollars
    const std::string productId; // id in the device's store
    const std::string extraText; // discount in percent; empty if there is none
};

struct GemProducts {
    // Ids in the device's store: six gem packs, the month card, four packs of honour coins
    static inline const std::array<std::string, 11> PRODUCT_LIST {
        "com.dravonix.marivo.gem.50",
        "com.dravonix.marivo.gem.160",
        "com.dravonix.marivo.gem.460",
        "com.dravonix.marivo.gem.960",
        "com.dravonix.marivo.gem.3420",
        "com.dravonix.marivo.gem.8400",
        "com.dravonix.marivo.card5",
        "com.dravonix.marivo.coin30",
        "com.dravonix.marivo.coin100",
        "com.dravonix.marivo.coin350",
        "com.dravonix.marivo.coin850",
    };
    static constexpr int monthCard = 6;

    // Three texts for each pack: amount, price in US dollars and discount in percent. The six gem packs come first,
    // then the honour coins.
    static inline const std::array<std::string, 30> PRODUCT_INFO {
        // clang-format off
        "50", "0.99", "",
        "160", "2.99", "5",
        "460", "7.99", "10",
        "960", "14.99", "15",
        "3420", "49.99", "20",
        "8400", "99.99", "35",
        "30", "4.99", "",
        "100", "14.99", "",
        "350", "49.99", "",
        "850", "99.99", "",
        // clang-format on
    };
    static inline const std::array<std::string, 2> MONTH_PRODUCT_INFO { "1", "3.99" };

    static constexpr int gemPacks = 6;
    static constexpr int honourPacks = 4;
    static engine::Ref<GemInfoItem> gemPack(int row) { return pack(row, row); }
    static engine::Ref<GemInfoItem> honourPack(int row) { return pack(gemPacks + row, monthCard + 1 + row); }
    static engine::Ref<GemInfoItem> monthCardItem()
    {
        return engine::make<GemInfoItem>(MONTH_PRODUCT_INFO[0], MONTH_PRODUCT_INFO[1], PRODUCT_LIST[monthCard]);
    }

private:
    static engine::Ref<GemInfoItem> pack(int infoRow, int product)
    {
        const std::string* info = &PRODUCT_INFO[static_cast<std::size_t>(3 * infoRow)];
        return engine::make<GemInfoItem>(info[0], info[1], PRODUCT_LIST[static_cast<std::size_t>(product)], info[2]);
    }
};
