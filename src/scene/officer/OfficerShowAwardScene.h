#pragma once

#include "dialogs/GlassPane.h"
#include "engine/layout/SelectorResolver.h"
#include "engine/widget/Menu.h"
#include "game/core/Openable.h"
#include "game/officer/OfficerAward.h"
#include "scene/GameScreen.h"

#include <vector>

// Shows what an order about officers has brought, step by step, above all open screens.
//
// A tap shows all remaining steps at once, the next tap closes the show. No tap skips results of searches, boxes and friendship
// draws. After searches and boxes, buttons repeat the order or close the show, and other taps do nothing, unless the order can't
// be repeated. The answer to a repeated order opens a new show, and this one closes.
class OfficerShowAwardScene : public GameScreen<GlassPane>, public engine::SelectorResolver, public Openable {
public:
    static constexpr int eventAwakeningSeen = 1565; // fired when the player has closed the show of an awakening

    void open(engine::Object* award) override;
    // Returns false if there is nothing to show.
    bool init(const OfficerAward& award);
    using GameScreen::init;

    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void close() override; // shows all remaining steps at once, or closes the show if there are none
    void change(engine::Object* source, int code) override;

private:
    // A part of the show, which appears after the steps before it
    struct Step {
        float after; // seconds since the step before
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
    int m_sid = 0; // sid of the award: a box, an item, a shelf or a super chip
    std::vector<Step> m_steps; // all steps of the show; empty once the last one has appeared
};
