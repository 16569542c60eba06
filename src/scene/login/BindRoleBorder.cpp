#include "scene/login/BindRoleBorder.h"

#include "classLoad/ClassLoader.h"
#include "dialogs/ZOrder.h"
#include "engine/draw/Sprite.h"
#include "game/core/Global.h"
#include "game/login/AccountHandler.h"
#include "game/login/LoginRoad.h"

using namespace engine;

namespace {
Delegating<BindRoleBorder> bindRoleBorder("BindRoleBorder");

enum Part { Title = 1, Tip, Face, RoleName, Level, Question, BindCaption = 8, CreateCaption }; // nodes of bindRoleBorder.ccbi

} // namespace

void BindRoleBorder::open(Object* role)
{
    auto* description = as<Array>(role);
    if (!description || !FormScreen::init("bindRoleBorder.ccbi"))
        return;
    initInfo(*description);
    show(ZOrder::panes);
}

void BindRoleBorder::initInfo(const Array& role)
{
    setText({ Title }, Global::translate("bind_role_title"));
    setText({ Tip }, Global::translate("bind_role_tip"));
    if (auto* head = root().getChildByTag<Sprite>(Face))
        head->setSpriteFrame(textOf(role.at(1)));
    setText({ RoleName }, textOf(role.at(3)));
    setText({ Level }, "Lv." + textOf(role.at(2)));
    setText({ Question }, Global::translate("bind_role_confirm"));
    setText({ BindCaption }, Global::translate("bind_role_confirm_bind"));
    setText({ CreateCaption }, Global::translate("bind_role_new"));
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
