#pragma once

#include "engine/text/Label.h"
#include "sample/officer/OfficerInfo.h"
#include "ui/BuildScrollView.h"

// The page with the player's officers, or with the chips (letters of recommendation) that make new ones. A tap on a row opens the
// officer's details below it.
class OfficerRosterPage : public engine::Node, public ScrollViewContentProducer {
public:
    enum Kind { Hired, Chips };

    static engine::Ref<OfficerRosterPage> create(Kind kind, engine::Size size) { return engine::createNode<OfficerRosterPage>(kind, size); }
    using Node::init;
    bool init(Kind kind, engine::Size size);
    void flush();

    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
    engine::Ref<engine::Node> createContentNode(engine::Object* item, BuildScrollView* list) override;
    int hasNode(engine::Object* item, const Cells& cells) override;
    void flashNode(engine::Object* item, engine::Node* row) override;
    void flashContentNode(engine::Object* item, engine::Node* detail) override;

private:
    ListItems items() const;
    OfficerInfo* officerOf(engine::Object* item) const;
    void offerGrowth(const OfficerInfo& officer, const engine::Node& detail) const;
    void offerSummons(const OfficerInfo& chips, const engine::Node& detail) const;

    Kind m_kind = Hired;
    engine::Ref<BuildScrollView> m_list;
    engine::Ref<engine::Node> m_emptySign;
    engine::Ref<engine::Label> m_count; // says how many officers the player has; only on the page of the hired officers
};
