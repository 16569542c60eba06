#pragma once

#include "engine/layout/SelectorResolver.h"
#include "engine/widget/Menu.h"
#include "game/core/Openable.h"
#include "game/officer/OfficerAward.h"
#include "scene/GameScreen.h"
#include "scene/GlassPane.h"

#include <vector>

// The show after an officers' order: what it has brought appears step by step, above all that is open.
//
// A tap shows the rest at once, the next one closes it. After searches and boxes it offers to do the same again; the
// answer to that opens the next show, and this one leaves.
class OfficerShowAwardScene : public GameScreen<GlassPane>, public engine::SelectorResolver, public Openable {
public:
    static constexpr int eventAwakeningSeen = 1565; // the show of an awakening has closed

    void open(engine::Object* award) override;
    // False where the award has nothing to show.
    bool init(const OfficerAward& award);
    using GameScreen::init;

    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void close() override; // what a tap does
    void change(engine::Object* source, int code) override;

private:
    // One after the other
    struct Step {
        float after; // seconds
        engine::Ref<engine::Node> node;
        enum Entrance { Pops, Appears } entrance = Pops;
    };

    bool fill(const OfficerAward& award);
    void setOfficerCompoundAction(const OfficerInfo& officer);
    void setOfficerAdvanceAction(const OfficerInfo& officer);
    void setOfficerAwakeAction(const OfficerInfo& officer);
    bool setOfficerReadAction(int shelf, int merits);
    bool setOfficerChipActions(int chip);
    bool setOfficerTenChipsAction(const std::vector<engine::Ref<OfficerInfo>>& chips);
    bool setTenOfLuackDrawAction(const std::vector<AwardObj>& draws);
    void showOfficer(const OfficerInfo& officer);
    void showThing(const std::string& picture, const std::string& name, const std::string& description);
    void showSlots(const std::vector<engine::Ref<engine::Node>>& slots);
    void setTitle(const char* key);
    void setText(const std::string& text);
    void turnHalo(int panel);
    engine::Node* part(int tag) const { return m_root->getChildByTag(tag); }

    void run(std::vector<Step> steps);
    static void show(const Step& step, bool isSkipped);
    void showContinueLabelInfo();

    struct Offer;
    bool canContinue() const;
    Offer offer() const;
    Offer searchOffer() const;
    Offer boxOffer() const;
    void flushContinueNode();
    void leave();

    engine::Ref<engine::Node> m_root;
    OfficerAward::Type m_type = OfficerAward::Summoned;
    int m_sid = 0; // of the award
    std::vector<Step> m_steps; // while they run
    bool m_isLeaving = false;
};
