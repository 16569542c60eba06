#pragma once

#include "dialogs/PromptDialogLayer_NEW.h"
#include "scene/PopupScreen.h"
#include "scene/alliance/DonationRow.h"

#include "engine/draw/ProgressBar.h"

#include <map>

// Lets the player donate to the alliance or to one of its skills: one kind of resource at a time, or one step of every
// kind at once.
class DonateBorder : public PopupScreen {
public:
    // The skill's sid; 0 for the alliance itself.
    static engine::Ref<DonateBorder> create(int sid) { return engine::createNode<DonateBorder>(sid); }
    using PopupScreen::init;
    bool init(int sid);
    void onExit() override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;
    void changeI(engine::Object* source, int code, int price) override;

private:
    void flush();
    void showTarget();
    void donate(int kind, bool withGems) const;

    void yijianDonate() const; // begins a donation of every kind by asking for its price in gems
    void offerChoice(int price);
    void yijianDonate_resource();
    void yijianDonate_gem(int price);
    void closepmt(); // closes the choice between resources and gems

    int m_sid = 0;
    std::map<int, engine::Ref<DonationRow>> m_rows; // by kind of resource
    engine::Ref<engine::ProgressBar> m_bar;
    engine::Weak<PromptDialogLayer_NEW> m_choice;
};
