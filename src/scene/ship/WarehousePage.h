#pragma once

#include "engine/layout/SelectorResolver.h"
#include "scene/GameScreen.h"
#include "ui/BuildScrollView.h"

#include <array>
#include <set>

// The workshop's page with the stores: one for the pieces of each type of ships, and one for toolboxes. Here the player sells
// things and enlarges stores.
class WarehousePage : public GameScreen<engine::Node>, public engine::SelectorResolver, public ScrollViewContentProducer {
public:
    static constexpr int storeCount = 6;
    static constexpr int toolboxes = 5; // index of the last store; the stores 0 to 4 are for the types of ships

    static engine::Ref<WarehousePage> create() { return engine::createNode<WarehousePage>(); }
    bool init() override;
    void showOptions(int store);

    static std::string nameOf(int store);
    static int countIn(int store);
    static int roomOf(int store);

    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* place) override;

    // Returns the uids of all things of this tier in the open storeroom that can be sold.
    std::vector<int> forSaleIn(int tier) const;
    bool isTierChosen(int tier) const;
    void chooseTier(int tier, bool isChosen);

private:
    struct Thing {
        engine::Ref<engine::Object> object; // an Equipment or an EquipmentMaterial
        int uid = 0;
        int sid = 0;
        std::string icon;
        int tier = 0;
        int level = 0; // the piece's level; 0 for a toolbox
        int price = 0;
        bool isWorn = false;
    };
    struct Shelf {
        std::vector<Thing> things; // the player's things in one storeroom, in the order of the grid
        std::vector<engine::Ref<engine::Node>> cells;
        engine::Ref<BuildScrollView> list;
    };

    static std::vector<Thing> thingsIn(int store);
    void fill(Shelf& shelf);
    void refill();
    void flush();
    void expandWareHouse();
    void sell();
    void sellOk();
    void sellChosen();
    void stopSelling();
    void tapped(std::size_t place, engine::Object* item);
    void mark(std::size_t place, bool isChosen);
    void showMarks();

    engine::Ref<engine::Node> m_root;
    std::array<Shelf, storeCount> m_shelves;
    int m_store = 0;
    bool m_isSelling = false;
    std::set<int> m_chosen; // uids of the things that are chosen for sale
};
