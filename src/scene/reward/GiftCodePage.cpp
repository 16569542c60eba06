/*
 * Offers a box for a gift code and a button that sends what was typed through CodeHandler.
 */
#include "scene/reward/GiftCodePage.h"

#include "decor/TypedName.h"
#include "engine/layout/LayoutReader.h"
#include "game/shop/CodeHandler.h"
#include "scene/login/FormScreen.h"

using namespace engine;

bool GiftCodePage::init(Size size)
{
    constexpr int frame = 1, sendMenu = 3; // nodes of comradesRecruit_GiftCode.ccbi
    constexpr int longestCode = 14;
    if (!RewardPage::init(size))
        return false;
    Ref<Node> root = LayoutReader::read("comradesRecruit_GiftCode.ccbi").root;
    root->setPosition(0, size.height - root->getContentSize().height);
    addChild(root);
    Ref<TextInputBox> box = FormScreen::addBoxTo(*root->getChildByTag(frame), longestCode);
    // The handler holds its own reference to the box, as it runs after init has ended. clearInput
    // goes to CodeHandler as a callback.
    root->getChildByPath<MenuItem>({ sendMenu, 1 })->setHandler([box](Object*) {
        make<CodeHandler>(Callback<>(box.get(), &TextInputBox::clearInput))->sendCode(typedName(*box));
    });
    return true;
}
