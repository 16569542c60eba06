#pragma once

#include "game/ship/EquipmentFeed.h"
#include "scene/PopupScreen.h"
#include "ui/BuildScrollView.h"

// A panel in which the player chooses equipment: to put it on a ship, to train it, to lift it to its next tier, or to use it up
// for another piece's training
class ChoiceEquipBorder : public PopupScreen, public ScrollViewContentProducer {
public:
    using Picked = engine::Callback<EquipmentItem>;
    using Fed = engine::Callback<const EquipmentFeed&>;

    // Lists the pieces that fit a slot. A tap puts the piece on or takes it off at once.
    static engine::Ref<ChoiceEquipBorder> createForSlot(int style, int slot);
    // List the pieces that the player can train or lift, but for the one that an open page already shows.
    static engine::Ref<ChoiceEquipBorder> createForAdvance(int style, Picked picked);
    static engine::Ref<ChoiceEquipBorder> createForUpSteps(int style, Picked picked);
    // Lists what can be used up to train a piece. What the player has chosen before is ticked.
    static engine::Ref<ChoiceEquipBorder> createForFeed(const Equipment& target, EquipmentFeed feed, Fed done);

    void changeO(engine::Object* source, int code, engine::Object* object) override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;

    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
    int hasNode(engine::Object* item, const Cells& cells) override;
    void flashNode(engine::Object* item, engine::Node* cell) override;

private:
    enum Purpose { Slot, Advance, UpSteps, Feed };

    static engine::Ref<ChoiceEquipBorder> create(Purpose purpose, int style);
    bool init(const char* title);
    ListItems items() const;
    ListItems feedItems(std::vector<engine::Ref<Equipment>> pieces) const;
    bool isOffered(const Equipment& piece) const;
    void showEmpty();
    static void fillSlotCell(engine::Node& cell, const Equipment& piece);
    void fillChoiceCell(engine::Node& cell, engine::Object& item) const;
    static void showState(engine::Node& cell, const Equipment& piece);

    void equip(EquipmentItem item);
    void select(EquipmentItem item);
    void sure();
    void oneKey();

    Purpose m_purpose = Slot;
    int m_style = 1;
    int m_slot = 0;
    int m_targetUid = 0; // uid of the piece that is to be trained
    EquipmentFeed m_feed;
    Picked m_picked;
    Fed m_fed;
    ListItems m_items;
    engine::Ref<BuildScrollView> m_list;
};
