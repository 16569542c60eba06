#include "scene/reward/GiftCodePage.h"

#include "decor/TypedName.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/shop/CodeHandler.h"

using namespace engine;

bool GiftCodePage::init(Size size)
{
    constexpr int frame = 1, longestCode = 14;
    if (!RewardPage::init(size))
        return false;
    Ref<Node> root = LayoutReader::read("comradesRecruit_GiftCode.ccbi").root;
    root->setPosition(0, size.height - root->getContentSize().height);
    addChild(root);
    Node* place = root->getChildByTag(frame);
    auto ground = NineSlice::createWithSpriteFrameName("orange_edit.png");
    auto box = TextInputBox::create(static_cast<int>(place->getContentSize().width), static_cast<int>(place->getContentSize().height),
        TextInputBox::singleLine, ground, "Helvetica", 28, true, 4);
    box->setMaxNum(longestCode);
    box->setFontColor(Global::globalGreen);
    place->addChild(box);
    root->getChildByPath<MenuItem>({ 3, 1 })->setHandler([box](Object*) { make<CodeHandler>()->sendCode(typedName(*box)); });
    return true;
}
