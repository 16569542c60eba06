/*
 * Shows a form for a new name and passes what is typed to the handle that opened it. The handle's
 * card decides whom the name is for: the alliance charter means the alliance, and other cards mean
 * the player. go() makes its checks in turn, and one that fails leaves the form open for another
 * try.
 */
#include "scene/shop/ChangeNameScene.h"

#include "classLoad/ClassLoader.h"
#include "common/ItemSid.h"
#include "decor/TypedName.h"
#include "dialogs/OnTop.h"
#include "game/alliance/Alliance.h"
#include "game/core/Tell.h"
#include "sample/Factories.h"
#include "sample/prop/Prop.h"

using namespace engine;

namespace {

enum Part { Title = 1, Description, Hint, NameBox = 5, SureCaption }; // nodes of changeNameNode.ccbi
constexpr int longestName = 15;

Delegating<ChangeNameScene> changeNameScene("ChangeNameScene");

// Whether the player can rename his alliance. If not, a toast tells him why.
bool mayRenameAlliance()
{
    const Alliance* alliance = Alliance::own();
    bool isLeader = alliance && alliance->getOwnMilitaryRank() == MemberInfo::Leader;
    if (!isLeader)
        toast(alliance ? "alliance_name_master" : "Not_have_Alliance");
    // The && stops at the first false, so alliance is not null when its war limit is checked.
    return isLeader && !alliance->checkDeclareWarLimit();
}

} // namespace

void ChangeNameScene::open(Object* handle)
{
    m_handle = Ref<ChangeNameHandle>(as<ChangeNameHandle>(handle));
    // go() uses m_handle without a check, so the form must not appear without a handle of the
    // right type.
    if (!m_handle || !init("changeNameNode.ccbi"))
        return;
    setText({ Title }, Global::translate("changeName"));
    if (const auto* card = PropFactory::instance()->getSample<Prop>(m_handle->getCard()))
        setText({ Description }, Global::translate(card->getDescription()));
    setText({ Hint }, Global::translate("defaultCreateRoleText"));
    setText({ SureCaption }, Global::translate("ok"));
    m_box = addBox({ NameBox }, longestName, false);
    show(zOnTop(), Motion::Zoom);
}

MenuItem::Handler ChangeNameScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name, { { "close", { this, &ChangeNameScene::close } }, { "go", { this, &ChangeNameScene::go } } });
}

void ChangeNameScene::go()
{
    std::string name = typedName(*m_box);
    bool isForAlliance = m_handle->getCard() == ItemSid::allianceCharter;
    if (name.empty())
        return toast(isForAlliance ? "alliance_list_scene_name_require" : "defaultCreateRoleText");
    if (isForAlliance && !mayRenameAlliance())
        return;
    // An alliance can't be named like the text for having no alliance, since the two would look
    // the same.
    if (std::string nobody = Global::translate("notAddAlliance"); isForAlliance && name == nobody)
        return toast("allianceNameCheck", nobody);
    // The handle gets the name first, because removal may destroy this form and its reference to
    // the handle.
    m_handle->rename(name);
    removeFromParent();
}
