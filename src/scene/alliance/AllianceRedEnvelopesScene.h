#pragma once

#include "game/core/Openable.h"
#include "scene/PagedScreen.h"
#include "ui/DropDown.h"

// Members fill red envelopes with gems for the first who take a share. Here the player sends envelopes, takes his
// share, and reads who found how much in earlier ones.
class AllianceRedEnvelopesScene : public PagedScreen, public Openable, public ScrollViewContentProducer {
public:
    // Chooses the envelope whose sid is the parameter, if there is one.
    void open(engine::Object* parameter) override;
    bool init() override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
    void keyBackSingleClicked() override; // closes an open list of choices before the screen
    void change(engine::Object* source, int code) override;
    void changeOO(engine::Object* source, int code, engine::Object* first, engine::Object* second) override;

private:
    static DropDown::Choices getRedEnvelopesType();
    static DropDown::Choices getRedEnvelopesNum();

    engine::Ref<DropDown> addBox(int place, const char* hint, DropDown::Choices (*choices)(), const std::string& emptyText = {}) const;
    void flushRedEnvelopesInfo() const;
    void flushRedEnvelopesRecord();
    void sendRedEnvelopes();
    static void showRedEnvelopesInfo();

    engine::Ref<engine::Node> m_content;
    engine::Ref<DropDown> m_type;
    engine::Ref<DropDown> m_num;
    engine::Ref<BuildScrollView> m_records;
};
