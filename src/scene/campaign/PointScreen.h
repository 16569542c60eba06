#pragma once

#include "game/campaign/CampaignHandler.h"
#include "scene/SlidingScreen.h"
#include "scene/campaign/PointGrid.h"

// A chapter's page: its points, the player's stars and his energy. What lies below the points is each kind's own.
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
        std::string rank; // a picture
    };
    // The foot is the part of the layout below the points.
    bool build(const Heading& heading, int footTag);
    void flush();
    engine::Node* foot() const { return m_root->getChildByTag(m_foot); }

    virtual std::vector<PointGrid::Point> points() const = 0;
    virtual void emigrated(int point) = 0; // the player has tapped it
    virtual void flushFoot() = 0;
    virtual bool isOwn(const SweepResult&) const { return false; }
    virtual int chapter() const = 0;

    // For the rift and the ruins: every point with three stars that can still be fought
    void wipeOutAll();
    int countConsume() const;

private:
    engine::Ref<engine::Node> m_root;
    engine::Ref<PointGrid> m_grid;
    int m_foot = 0;
};
