#include "scene/login/BindRoleBorder.h"

#include "classLoad/ClassLoader.h"
#include "engine/draw/Sprite.h"
#include "game/core/Global.h"
#include "game/login/AccountHandler.h"
#include "game/login/LoginRoad.h"

using namespace engine;

namespace {
Delegating<BindRoleBorder> bindRoleBorder("BindRoleBorder");
}

void BindRoleBorder::open(Object* role)
{
    auto* description = as<Array>(role);
    if (!description || !FormScreen::init("bindRoleBorder.ccbi"))
        return;
    initInfo(*description);
    show(9999);
}

void BindRoleBorder::initInfo(const Array& role)
{
    setText({ 1 }, Global::translate("bind_role_title"));
    setText({ 2 }, Global::translate("bind_role_tip"));
    if (auto* head = root().getChildByTag<Sprite>(3))
        head->setSpriteFrame(textOf(role.at(1)));
    setText({ 4 }, textOf(role.at(3)));
    setText({ 5 }, "Lv." + textOf(role.at(2)));
    setText({ 6 }, Global::translate("bind_role_confirm"));
    setText({ 8 }, Global::translate("bind_role_confirm_bind"));
    setText({ 9 }, Global::translate("bind_role_new"));
}

MenuItem::Handler BindRoleBorder::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "bind", { this, &BindRoleBorder::bind } }, { "create", { this, &BindRoleBorder::create } },
            { "close", { this, &BindRoleBorder::leave } } });
}

void BindRoleBorder::bind() { make<AccountHandler>()->bindRole(); }

void BindRoleBorder::create() { openScreen("CreateRoleScene"); }

void BindRoleBorder::leave() { LoginRoad::returnLoginScene(); }

void BindRoleBorder::change(Object*, int code)
{
    if (code != AccountHandler::eventBound)
        return;
    removeFromParent();
    LoginRoad::logInAgain();
}
