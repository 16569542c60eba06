#pragma once

#include "game/officer/OfficerSystem.h"
#include "scene/PopupScreen.h"
#include "ui/BuildScrollView.h"

// A panel in which the player chooses officers who aren't in the fleet. Only the panel's own buttons close it.
//
//   OfficerChoiceScene::create(officers, 6, m_ids, { this, &Slots::take })->show();
class OfficerChoiceScene : public PopupScreen, public ScrollViewContentProducer {
public:
    using Ids = std::vector<int>;
    // called with the ids of the ticked officers, in the order in which the player has ticked them
    using Done = engine::Callback<const Ids&>;

    // Offers these officers, of whom the player can tick so many. The chosen ones are ticked from the beginning. If only one can
    // be ticked, a tap on another officer moves the tick.
    static engine::Ref<OfficerChoiceScene> create(const OfficerSystem::Officers& officers, int most, Ids chosen, Done done)
    {
        return engine::createNode<OfficerChoiceScene>(officers, most, std::move(chosen), std::move(done));
    }
    using PopupScreen::init;
    bool init(const OfficerSystem::Officers& officers, int most, Ids chosen, Done done);
    void change(engine::Object* source, int code) override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;

    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
    int hasNode(engine::Object* item, const Cells& cells) override;
    void flashNode(engine::Object* item, engine::Node* row) override;

private:
    void select(int id);
    void sure();
    void forgetLost();
    bool isChosen(int id) const;

    Ids m_offered;
    Ids m_chosen;
    std::size_t m_most = 1;
    Done m_done;
    engine::Ref<BuildScrollView> m_list;
    engine::Ref<engine::Node> m_emptySign;
};
