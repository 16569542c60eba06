#pragma once

#include "game/campaign/CampaignHandler.h"
#include "scene/SlidingScreen.h"
#include "scene/campaign/PointGrid.h"

// The screen of a chapter: its points, the player's stars and his energy. Each kind of chapter fills the part below the
// points by itself.
class PointScreen : public SlidingScreen {
public:
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;
    void changeI(engine::Object* source, int code, int value) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;

protected:
    struct Heading {
        std::string title;
        std::string description;
        std::string rank; // name of the chapter's picture
    };
    // `footTag` is the part of the layout document below the points.
    bool build(const Heading& heading, int footTag);
    void flush();
    engine::Node* foot() const { return m_root->getChildByTag(m_foot); }
    // Shows a chest in the foot. Behind one that can be opened, the node `light` pulses down to a brightness in percent.
    void showChest(int chest, int light, const std::string& picture, bool isReady, int least = 0);

    virtual std::vector<PointGrid::Point> points() const = 0;
    virtual void emigrated(int point) = 0; // called when the player taps a point of the chapter
    virtual void flushFoot() = 0;
    virtual bool isOwn(const SweepResult&) const { return false; }
    virtual int chapter() const = 0;

    // Offers to sweep the chapter's points that have three stars and can still be fought, as far as the energy lasts.
    void wipeOutAll();
    int countConsume() const;

private:
    void sweepAll(int agreed);

    engine::Ref<PointGrid> m_grid;
    int m_foot = 0;
};
