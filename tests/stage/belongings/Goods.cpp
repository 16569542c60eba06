/*
 * Lists what the player owns: resources with their output, gems, coins, props, equipment and
 * materials.
 */
#include "stage/Belongings.h"

#include "sample/island/Island.h"
#include "sample/prop/Equipment.h"
#include "sample/prop/EquipmentMaterial.h"
#include "sample/prop/Prop.h"
#include "sample/role/Player.h"

static Owned goods([](Player& player, Belongings& all) {
    constexpr const char* resources[] { "metal", "oil", "silicon", "uranium", "money" };
    // getResourceByType() counts the kinds from 0 and getProduceRateByType() from 1, hence the +
    // 1: oil is 1 for the former and 2 for the latter.
    for (int kind = 0; kind < 5; ++kind) {
        all[resources[kind]] = player.getResourceByType(kind);
        all[resources[kind] + outputName] = player.getIsland()->getProduceRateByType(kind + 1, &player) / 60;
    }
    all["gems"] = player.getGemNum();
    all["honour coins"] = player.getHonourCoinNum();
    for (const auto& prop : player.getPropArray())
        all["prop " + std::to_string(prop->getSid())] = player.getPropNum(prop->getSid());
    // Each piece adds 1, so three pieces of one sid give 3.
    for (const auto& piece : player.getAllEquipArray())
        all["equipment " + std::to_string(piece->getSid())] += 1;
    for (const auto& material : player.getMaterialArray())
        all["material " + std::to_string(material->getSid())] += material->getNum();
});
