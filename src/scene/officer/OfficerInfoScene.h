#pragma once

#include "game/core/Openable.h"
#include "sample/officer/OfficerInfo.h"
#include "scene/PopupScreen.h"
#include "scene/officer/OfficerCard.h"

// A popup about one officer, the player's own or anybody else's: his card, his attributes and his skills
class OfficerInfoScene : public PopupScreen, public Openable {
public:
    static engine::Ref<OfficerInfoScene> create(const OfficerInfo& officer) { return engine::createNode<OfficerInfoScene>(officer); }
    using PopupScreen::init;
    bool init(const OfficerInfo& officer);
    // The parameter is an OfficerInfo.
    void open(engine::Object* parameter) override;

protected:
    // Nodes of officerInfoScene.ccbi
    enum Part { Top = 2, Foot = 8, Ground = 100 };
    enum TopPart { Title = 1, Detail = 3 };

    // Makes the panel as high as the officer's skills need, with this much room below them. A kind of officer has his story on
    // the card, but no level and rank.
    void flushScene(const OfficerInfo& officer, float footHeight, bool isKind);
    engine::Node& card() const { return *part({ Top, Detail, OfficerCard::DetailCard }); }

private:
    engine::Ref<engine::Node> m_skills;
};
