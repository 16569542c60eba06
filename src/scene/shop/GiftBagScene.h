#pragma once

#include "game/core/Openable.h"
#include "scene/login/FormScreen.h"

// Lets the player type a gift code, and shows what it has brought.
class GiftBagScene : public FormScreen, public Openable {
public:
    void open(engine::Object*) override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;

protected:
    // The keys of the form's texts, the length of a code, and the name of the form for the other kind of codes
    struct Kind {
        const char* title;
        const char* request;
        int length;
        const char* otherTitle;
        const char* other;
    };
    virtual Kind getKind() const { return { "mainGiftBag", "cd_key", 14, "award_redemption_title", "AwardRedemptionScene" }; }
    virtual void send(const std::string& code);

private:
    void openOther();
    void leave() { removeFromParent(); }

    engine::Ref<TextInputBox> m_box;
};
