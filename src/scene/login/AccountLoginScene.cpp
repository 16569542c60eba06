#include "scene/login/AccountLoginScene.h"

#include "classLoad/ClassLoader.h"
#include "decor/BalancedLines.h"
#include "decor/CCScrollMenu.h"
#include "decor/TypedName.h"
#include "dialogs/PromptDialogLayer.h"
#include "dialogs/ZOrder.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/login/AccountRecords.h"
#include "game/login/Certify.h"
#include "game/login/LoginTarget.h"
#include "game/login/ServerInfo.h"
#include "kit/str_kit.h"
#include "scene/login/RealLoginScene.h"
#include "scene/login/RetrievePasswordScene.h"
#include "scene/settings/UserProtocolHandle.h"
#include "ui/KeepFresh.h"

#include <numeric>

using namespace engine;

namespace {

Delegating<AccountLoginScene> accountLoginScene("AccountLoginScene");

// Nodes of newAccountLogin.ccbi
constexpr int serverLabel = 2;
constexpr int menu = 9;
constexpr int guestItem = 11;
constexpr int socialItem = 12;
constexpr int recordsItem = 15;
constexpr int guestLabel = 7;
constexpr int socialLabel = 10;
constexpr int idBox = 14;
constexpr int passwordBox = 15;
constexpr int boxGround = 0; // tag of the picture behind the text
constexpr Size recordsSize { 464, 266 }; // large enough to cover the login button
constexpr float recordHeight = 50;

// Before it gets too small to read, a name loses its middle: accounts are told apart by both their ends.
void fitName(Label& label, const std::string& name, float room)
{
    constexpr float smallest = 0.7f;
    std::vector<std::string> characters = str_kit::get_utf8_array(name);
    while (label.getContentSize().width * smallest > room && characters.size() > 2) {
        auto middle = characters.begin() + static_cast<std::ptrdiff_t>(characters.size() / 2);
        middle = characters.erase(middle);
        label.setString(
            std::accumulate(characters.begin(), middle, std::string()) + "..." + std::accumulate(middle, characters.end(), std::string()));
    }
    fit(label, room);
}

} // namespace

void AccountLoginScene::open(Object* serverInfo)
{
    if (!check(dynamic_cast<ServerInfo*>(serverInfo), "the account panel needs to know the server")
        || !FormScreen::init("newAccountLogin.ccbi"))
        return;
    m_loginScreen = serverInfo;
    if (!Global::isAuthLogin)
        hideSocialLogin();
    m_account = addBox({ idBox }, 50, false);
    m_password = addBox({ passwordBox }, 50, true);
    if (auto* screen = as<RealLoginScene>(serverInfo)) {
        m_account->setInputText(screen->typed().account);
        m_password->setInputText(screen->typed().password);
    }
    keepFresh(&root(), [this](Node&) {
        setText({ serverLabel }, Global::translate("server_name", server().name));
        showRecordsItem(!earlierAccounts().empty());
    });
    show(ZOrder::pages);
}

void AccountLoginScene::hideSocialLogin()
{
    setShown({ menu, socialItem }, false);
    setShown({ socialLabel }, false);
    float middle = root().getContentSize().width / 2;
    root().getChildByPath({ menu, guestItem })->setPositionX(middle);
    root().getChildByTag(guestLabel)->setPositionX(middle);
}

void AccountLoginScene::onExit()
{
    if (Ref<Object> screen = m_loginScreen.lock(); auto* login = as<RealLoginScene>(screen.get()))
        login->typed() = { m_account->getInputText(), m_password->getInputText() };
    FormScreen::onExit();
}

MenuItem::Handler AccountLoginScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "close", { this, &AccountLoginScene::close } }, { "idLogin", { this, &AccountLoginScene::idLogin } },
            { "guestLogin", { this, &AccountLoginScene::guestLogin } }, { "facebookLogin", { this, &AccountLoginScene::facebookLogin } },
            { "retrievePassword", { this, &AccountLoginScene::retrievePassword } },
            { "changeServer", { this, &AccountLoginScene::changeServer } }, { "pullDown", { this, &AccountLoginScene::pullDown } } });
}

void AccountLoginScene::change(Object*, int code)
{
    if (code == eventIdLogin)
        idLogin();
    else if (code == eventGuestLogin)
        guestLogin();
}

ServerEntry AccountLoginScene::server() const
{
    Ref<Object> screen = m_loginScreen.lock();
    auto* login = dynamic_cast<ServerInfo*>(screen.get());
    return login ? login->getServerInfo() : ServerEntry();
}

bool AccountLoginScene::hasServer() const
{
    if (!server().address.empty())
        return true;
    showDialog("cannotConnect");
    return false;
}

void AccountLoginScene::logIn(const std::string& account, const std::string& password)
{
    String id(account);
    String secret(password);
    Global::globalListenerList->changeOO(this, RealLoginScene::eventLogin, &id, &secret);
}

void AccountLoginScene::idLogin()
{
    if (UserProtocolHandle::showProtocol(eventIdLogin) || !hasServer())
        return;
    std::string account = typedName(*m_account);
    std::string password = m_password->getInputText();
    if (account.empty() || password.empty())
        return showDialog(account.empty() ? "inputId" : "inputPw");
    logIn(account, password);
}

void AccountLoginScene::guestLogin()
{
    if (UserProtocolHandle::showProtocol(eventGuestLogin) || !hasServer())
        return;
    logIn(client::Certify::DEFAULT_ID, Global::OS_UDID);
    close();
}

void AccountLoginScene::facebookLogin()
{
    if (hasServer())
        ::Shared::instance()->signIn(::Shared::LogIn);
}

void AccountLoginScene::retrievePassword() { RetrievePasswordScene::create()->show(ZOrder::pages + 1); }

// The list of servers opens over this panel, which then shows the chosen one.
void AccountLoginScene::changeServer() { fire(RealLoginScene::eventChooseServer, this); }

// The button that opens the list of earlier accounts takes the end of the account's box. Without the button, the box is
// as long as the password's.
void AccountLoginScene::showRecordsItem(bool isShown)
{
    constexpr float room = 68;
    setShown({ menu, recordsItem }, isShown);
    Size size = root().getChildByTag(idBox)->getContentSize();
    size.width -= isShown ? room : 0;
    if (m_account->getViewSize().width == size.width)
        return;
    m_account->setViewSize(size);
    m_account->getChildByTag(boxGround)->setContentSize(size);
}

// All accounts that have logged in on this device, but for the one that is typed already
std::vector<std::string> AccountLoginScene::earlierAccounts() const
{
    std::vector<std::string> names = AccountRecords::get();
    std::erase(names, m_account->getInputText());
    std::erase(names, std::string());
    return names;
}

void AccountLoginScene::pullDown()
{
    std::vector<std::string> names = earlierAccounts();
    if (m_records || names.empty())
        return closePullDown();
    Node* place = root().getChildByTag(idBox);
    auto list = Node::create();
    list->setContentSize(recordsSize);
    list->setPosition(place->getPositionX(), place->getPositionY() - recordsSize.height - 4);
    auto ground = NineSlice::createWithSpriteFrameName("ty_82.png");
    ground->setContentSize(recordsSize);
    ground->setAnchorPoint(0, 0);
    list->addChild(ground);
    list->addChild(makeSurroundings(), -100);
    m_password->setVisible(false); // the password's box lies below the list and would take taps on the names
    root().getChildByPath({ menu, recordsItem })->setRotation(180);

    float height = std::max(recordsSize.height, recordHeight * static_cast<float>(names.size()));
    auto content = Node::create();
    content->setContentSize(recordsSize.width, height);
    for (const std::string& name : names)
        content->addChild(makeRecord(name, height -= recordHeight));
    auto view = ScrollView::create(recordsSize, content);
    view->setDirection(ScrollDirection::Vertical);
    view->setContentOffset(view->getMinContainerOffset());
    view->registerMenuRecursively(content.get());
    list->addChild(view);
    root().addChild(list, 10);
    m_records = list;
}

void AccountLoginScene::closePullDown()
{
    m_password->setVisible(true);
    root().getChildByPath({ menu, recordsItem })->setRotation(0);
    if (m_records)
        m_records->removeFromParent();
}

// A tap anywhere outside the list of earlier accounts closes the list.
Ref<Node> AccountLoginScene::makeSurroundings()
{
    auto area = Node::create();
    area->setContentSize(getContentSize().width * 3, getContentSize().height * 3);
    return Menu::create({ MenuItemSprite::create(area, nullptr, nullptr, { this, &AccountLoginScene::closePullDown }) });
}

Ref<Node> AccountLoginScene::makeRecord(const std::string& name, float y)
{
    auto row = Node::create();
    row->setPosition(0, y);
    auto label = Label::create(name, "Helvetica", 26);
    label->setAnchorPoint(0, 0.5f);
    label->setPosition(18, recordHeight / 2);
    fitName(*label, name, recordsSize.width - 90);
    row->addChild(label);
    auto line = NineSlice::createWithSpriteFrameName("ty_45.png");
    line->setContentSize(recordsSize.width - 36, 4);
    line->setPosition(recordsSize.width / 2, 0);
    row->addChild(line);
    auto area = Node::create();
    area->setContentSize(recordsSize.width - 70, recordHeight);
    auto choose = MenuItemSprite::create(area, nullptr, nullptr, [this, name](Object*) {
        m_account->setInputText(name);
        m_password->clearInput();
        closePullDown();
    });
    choose->setPosition((recordsSize.width - 70) / 2, recordHeight / 2);
    auto forget = MenuItemSprite::create(
        Sprite::createWithSpriteFrameName("ty_01.png"), nullptr, nullptr, [this, name](Object*) { deleteAccountRecord(name); });
    forget->setPosition(recordsSize.width - 36, recordHeight / 2);
    auto buttons = CCScrollMenu::create({ choose, forget });
    row->addChild(buttons);
    return row;
}

void AccountLoginScene::deleteAccountRecord(const std::string& name)
{
    auto sure = [name, close = Callback<>(this, &AccountLoginScene::closePullDown)](Object*) {
        AccountRecords::remove(name); // removed even if this screen has closed since the player was asked
        close();
    };
    PromptDialogLayer::ask(Global::translate("deleteAccountInfo"), "confirm", sure);
}
