#pragma once

#include "scene/PopupScreen.h"
#include "scene/PromptDialogLayer_NEW.h"
#include "scene/alliance/DonationRow.h"

#include "engine/draw/ProgressBar.h"

#include <map>

// Donations to the alliance or to one of its skills: step by step, or one step of every kind at once.
class DonateBorder : public PopupScreen {
public:
    static engine::Ref<DonateBorder> create(int sid) { return engine::createNode<DonateBorder>(sid); } // 0 is the alliance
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

    void yijianDonate() const; // of every kind; asks for the price in gems first
    void offerChoice(int price);
    void yijianDonate_resource();
    void yijianDonate_gem(int price);
    void closepmt(); // the choice

    int m_sid = 0;
    std::map<int, engine::Ref<DonationRow>> m_rows; // by kind
    engine::Ref<engine::ProgressBar> m_bar;
    engine::Weak<PromptDialogLayer_NEW> m_choice;
};
