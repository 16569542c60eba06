#pragma once

#include "game/core/Openable.h"
#include "scene/login/FormScreen.h"

// Takes a code and shows what it has brought.
class GiftBagScene : public FormScreen, public Openable {
public:
    void open(engine::Object*) override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;

protected:
    // Keys of its texts, and how many characters a code has
    struct Kind {
        const char* title;
        const char* request;
        int length;
    };
    virtual Kind getKind() const { return { "mainGiftBag", "cd_key", 14 }; }
    virtual void send(const std::string& code);

private:
    engine::Ref<TextInputBox> m_box;
};
