#pragma once

#include "dialogs/PromptDialogLayer.h"
#include "scene/PopupScreen.h"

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

    // Lets the player leave his alliance, after he has been asked whether he is sure.
    static void exitAlliance();

private:
    using Order = std::function<void(const std::string& name)>;

    MemberInfo* member() const; // null once the member has left the alliance
    bool isSelf() const;
    void fill();
    void showOffices(int own, int office);
    void addReason(int item);
    const char* whyNot(int item) const; // key of the text that says why a button is grey; null if there is nothing to say
    void enable(int item, bool isEnabled);
    // Asks the player `question`. If he agrees, the order gets the name that the member has by then.
    void ask(const char* question, Order order);
    void askForOffice(int office);
    void removeMember();

    int m_memberId = 0;
    engine::Weak<PromptDialogLayer> m_question;
};
