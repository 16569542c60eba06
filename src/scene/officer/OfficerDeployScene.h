#pragma once

#include "game/core/Openable.h"
#include "game/officer/OfficerHandler.h"
#include "scene/PagedScreen.h"
#include "scene/fleet/TouchMoveLayer.h"

// The screen on which the player chooses the officers who sail with the fleet, and their places, of which there are six. The
// server is told at once when an officer joins or leaves. If the player only swaps places, the server is told with the next such
// order, or when the screen closes.
class OfficerDeployScene : public PagedScreen, public Openable, public TouchMoveDelegate {
public:
    static engine::Ref<OfficerDeployScene> create() { return engine::createNode<OfficerDeployScene>(); }
    bool init() override;
    void open(engine::Object* parameter) override;
    void close() override;
    void change(engine::Object* source, int code) override;

    void tapPlace(int location) override;
    bool isMovable(int location) const override { return getOfficerByLocation(location); }
    void pickUp() override;
    void exchangeNode(int target, int dragged) override;

private:
    OfficerInfo* getOfficerByLocation(int location) const;
    void takePlaces();
    void sendPlaces();
    void choiceOfficer();
    void takeOfficer(int location, int id);
    void clearChoicedOfficerInfo(int location);

    void flush();
    void flushChoicedOfficerLocationNode(int location) const;
    void flushOfficerInfoNode();

    std::vector<OfficerHandler::Place> m_places; // the officers in the fleet and their places, in the order in which they joined
    bool m_isMoved = false; // whether m_places differs from what the server knows
    int m_location = 1; // the place whose officer the upper part of the screen shows, 1 to 6
    int m_joining = 0; // id of the officer whom the player has just put into the fleet; 0 once the server has answered
    engine::Ref<engine::Node> m_content;
    engine::Ref<engine::Node> m_skills;
};
