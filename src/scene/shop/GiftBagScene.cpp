/*
 * Drives two forms for codes that share one layout and differ in what getKind() and send() give.
 * open() fills in the texts, the button getGiftBag passes the typed code to the virtual send(),
 * and openOther() replaces one form with the other by its registered name.
 */
#include "scene/shop/GiftBagScene.h"

#include "classLoad/ClassLoader.h"
#include "decor/TypedName.h"
#include "dialogs/OnTop.h"
#include "game/core/Tell.h"
#include "game/shop/CodeHandler.h"

using namespace engine;

namespace {

enum Part { Title = 2, Hint, ExchangeCaption, CodeBox, OtherCaption }; // nodes of gift_bag_scene.ccbi

// The form for codes whose rewards come at once. It stays open, since players often have several such codes.
class AwardRedemptionScene : public GiftBagScene {
protected:
    Kind getKind() const override { return { "award_redemption_title", "award_redemption_request", 10, "mainGiftBag", "GiftBagScene" }; }
    // Unlike the base class, this passes no callback that would remove the form, and doesn't
    // compare the code's length.
    void send(const std::string& code) override { make<CodeHandler>()->redeem(code); }
};

Delegating<GiftBagScene> giftBagScene("GiftBagScene");
Delegating<AwardRedemptionScene> awardRedemptionScene("AwardRedemptionScene");

} // namespace

void GiftBagScene::open(Object*)
{
    if (!init("gift_bag_scene.ccbi"))
        return;
    Kind kind = getKind();
    setText({ Title }, Global::translate(kind.title));
    setText({ Hint }, Global::translate(kind.request));
    setText({ ExchangeCaption }, Global::translate("exchange"));
    setText({ OtherCaption }, Global::translate(kind.otherTitle));
    m_box = addBox({ CodeBox }, kind.length, false);
    show(zOnTop(), Motion::Zoom);
}

MenuItem::Handler GiftBagScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "close", { this, &GiftBagScene::close } }, { "openOther", { this, &GiftBagScene::openOther } },
            { "getGiftBag", [this](Object*) { send(typedName(*m_box)); } } });
}

void GiftBagScene::send(const std::string& code)
{
    // The box only limits the length from above, so a code that is too short is caught here.
    if (static_cast<int>(code.size()) != getKind().length)
        return showDialog("sorry codeid is wrong");
    make<CodeHandler>(Callback<>(this, &GiftBagScene::leave))->getGiftBag(code);
}

void GiftBagScene::openOther()
{
    // The other form opens first, because leave() may destroy this object.
    openScreen(getKind().other);
    leave();
}
