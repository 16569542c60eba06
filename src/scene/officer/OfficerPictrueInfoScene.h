#pragma once

#include "scene/officer/OfficerInfoScene.h"

// A popup about a kind of officer from the field guide, as an officer of that kind begins. The player can turn to the other
// kinds of the same quality.
class OfficerPictrueInfoScene : public OfficerInfoScene {
public:
    static engine::Ref<OfficerPictrueInfoScene> create(int sid) { return engine::createNode<OfficerPictrueInfoScene>(sid); }
    using OfficerInfoScene::init;
    bool init(int sid);
    // The parameter is an OfficerInfo of the kind to show.
    void open(engine::Object* parameter) override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;

private:
    void flush();
    int neighbour(int step) const; // sid of the next or previous kind of officer of the same quality; 0 if there is none
    void turn(int step);
    void officerGetFunc();

    engine::Ref<OfficerInfo> m_officer;
};
