#pragma once

#include "dialogs/GlassPane.h"
#include "scene/alliance/MemberTable.h"

// What each member has donated, in all or during one period. The player chooses the period.
class DonationList : public MemberTable {
public:
    static engine::Ref<DonationList> create(engine::Size size) { return engine::createNode<DonationList>(size); }
    bool init(engine::Size size);
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
    void onExit() override;

protected:
    Alliance::CompareType getOrder() const override { return m_period->order; }

private:
    struct Period {
        Alliance::CompareType order;
        int (MemberInfo::*value)() const;
        const char* caption;
    };
    static const Period periods[];

    void choose(const Period& period);
    void offerPeriods();

    const Period* m_period = nullptr;
    engine::Weak<GlassPane> m_choice; // the pane with the other periods, while the player can choose one
};
