#include "scene/login/ChoiceBindTypeBorder.h"

#include "dialogs/NodeTranslator.h"
#include "engine/draw/NineSlice.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/text/Label.h"
#include "engine/widget/Menu.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/login/AccountHandler.h"
#include "game/login/Shared.h"

using namespace engine;

namespace {
constexpr float width = 480;
constexpr float height = 260;
constexpr float gap = 24;
} // namespace

bool ChoiceBindTypeBorder::init()
{
    if (!GameScreen::init())
        return false;
    setCloseType(ZoomOut);
    SpriteFrameCache::instance().addSheet("common.plist");
    auto border = NineSlice::createWithSpriteFrameName("ty_64.png");
    border->setContentSize(width, height);
    border->setPosition(getContentSize().width / 2, getContentSize().height / 2);
    m_border = border;
    auto title = Label::create(Global::translate("choice_bind_type_title"), Global::globalDefaultFont, 24, { width - 60, 0 });
    title->setPosition(width / 2, height - 50);
    border->addChild(title);
    float top = height - 90;
    top = addBindButton(
        Global::translate("choice_bind_type_email"), "ty_38.png", "ty_39.png", top, { this, &ChoiceBindTypeBorder::Emailbind });
    addBindButton("Facebook", "ty_40.png", "ty_41.png", top, { this, &ChoiceBindTypeBorder::facebookBind });
    addChild(border);
    NodeTranslator::transZoomIn(border.get());
    return true;
}

void ChoiceBindTypeBorder::onExit()
{
    SpriteFrameCache::instance().removeSheet("common.plist");
    GameScreen::onExit();
}

// Returns the top of the next button.
float ChoiceBindTypeBorder::addBindButton(
    const std::string& text, const std::string& frame, const std::string& pressed, float top, MenuItem::Handler chosen)
{
    auto button = MenuItemSprite::create(
        Sprite::createWithSpriteFrameName(frame), Sprite::createWithSpriteFrameName(pressed), nullptr, std::move(chosen));
    Size size = button->getContentSize();
    button->setPosition(width / 2, top - size.height / 2);
    auto caption = Label::create(text, Global::globalDefaultFontBold, 22);
    caption->setPosition(size.width / 2, size.height / 2 + 2);
    button->addChild(caption, 1);
    auto menu = Menu::createWithItem(button);
    m_border->addChild(menu);
    return top - size.height - gap;
}

void ChoiceBindTypeBorder::Emailbind()
{
    close();
    fire(eventByEmail);
}

void ChoiceBindTypeBorder::facebookBind()
{
    // a new sign-in would change the name by which mustWait tells the player of a binding that has no answer yet
    if (!AccountHandler::mustWait())
        ::Shared::instance()->signIn(::Shared::Bind);
}

void ChoiceBindTypeBorder::change(Object*, int code)
{
    if (code == ::Shared::eventToBind)
        make<AccountHandler>()->bindSocially();
    else if (code == AccountHandler::eventBound)
        close();
}
