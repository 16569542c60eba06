#pragma once

#include "game/core/Openable.h"
#include "game/officer/OfficerHandler.h"
#include "scene/PagedScreen.h"
#include "scene/fleet/TouchMoveLayer.h"

// Which officers sail with the fleet, and at which of its six places. Whoever is chosen or called off is told to the server
// at once; those who have only changed their places go with the next order, at the latest as the screen closes.
class OfficerDeployScene : public PagedScreen, public Openable, public TouchMoveDelegate {
public:
    static engine::Ref<OfficerDeployScene> create() { return engine::createNode<OfficerDeployScene>(); }
    bool init() override;
    void open(engine::Object* parameter) override;
    void close() override;
    void change(engine::Object* source, int code) override;

    void tapPlace(int location) override;
    bool isMovable(int location) const override { return getOfficerByLocation(location); }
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

    std::vector<OfficerHandler::Place> m_places; // who has joined last comes last
    bool m_isMoved = false; // differently from what the server knows
    int m_location = 1; // the one that is shown above
    int m_shown = 0; // the officer above; 0: none
    int m_joining = 0; // the officer who was chosen last
    engine::Ref<engine::Node> m_content;
    engine::Ref<engine::Node> m_skills;
};
