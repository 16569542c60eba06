#pragma once

#include "scene/officer/OfficerInfoScene.h"

// A kind of officer in the field guide, as he is when he comes aboard. The player can turn to the others of his quality.
class OfficerPictrueInfoScene : public OfficerInfoScene {
public:
    static engine::Ref<OfficerPictrueInfoScene> create(int sid) { return engine::createNode<OfficerPictrueInfoScene>(sid); }
    using OfficerInfoScene::init;
    bool init(int sid);
    // With an OfficerInfo of that kind
    void open(engine::Object* parameter) override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;

private:
    void flush();
    int neighbour(int step) const; // 0: there is none
    void turn(int step);
    void officerGetFunc();

    engine::Ref<OfficerInfo> m_officer;
};
