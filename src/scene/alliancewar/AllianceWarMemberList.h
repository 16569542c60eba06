/*
 * Declares a popup that is made for an island's id and produces the rows of its own two lists.
 */
#pragma once

#include "scene/PopupScreen.h"
#include "ui/BuildScrollView.h"

#include <array>

// The fighters whom two alliances have sent to an island of the bidding war
class AllianceWarMemberList : public PopupScreen, public ScrollViewContentProducer {
public:
    static engine::Ref<AllianceWarMemberList> create(int islandId) { return engine::createNode<AllianceWarMemberList>(islandId); }
    using PopupScreen::init;
    bool init(int islandId);
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
    void change(engine::Object* source, int code) override;

private:
    void flushIslandBattleFighterInfo();

    int m_islandId = 0;
    // Index 0 and 1 match the first two alliances of the island's battle info; the size of this
    // array bounds the loops that create and fill the lists.
    std::array<engine::Ref<BuildScrollView>, 2> m_lists;
};
