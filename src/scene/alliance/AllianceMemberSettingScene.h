#pragma once

#include "scene/PopupScreen.h"
#include "scene/PromptDialogLayer.h"

class MemberInfo;

// What the player can do about a member of his alliance, and about his own membership.
class AllianceMemberSettingScene : public PopupScreen {
public:
    static engine::Ref<AllianceMemberSettingScene> create(int memberId) { return engine::createNode<AllianceMemberSettingScene>(memberId); }
    bool init(int memberId);
    void onExit() override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;

    // Asks first whether the player is sure.
    static void exitAlliance();

private:
    using Order = std::function<void(const std::string& name)>;

    MemberInfo* member() const; // null once he has left
    bool isSelf() const;
    void fill();
    void showOffices(int own, int office);
    void addReason(int item);
    const char* whyNot(int item) const; // null where there is nothing to say
    void enable(int item, bool isEnabled);
    // The order is about the same man, however he is called by then.
    void ask(const char* question, Order order);
    void askForOffice(int office);
    void removeMember();

    int m_memberId = 0;
    engine::Weak<PromptDialogLayer> m_question;
};
