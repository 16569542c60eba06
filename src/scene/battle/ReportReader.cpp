/*
 * The common frame of all reports, which subclasses fill with a title, a body and buttons. open()
 * runs init() and puts the reader on the running scene. If the mail isn't complete yet, only the
 * frame appears, and changeO() fills it when the content arrives. The same events also decide when
 * the reader closes: when its mail is gone, or when the content can't come any more.
 */
#include "scene/battle/ReportReader.h"

#include "decor/CCBlockMenu.h"
#include "decor/GraySprite.h"
#include "dialogs/NodeTranslator.h"
#include "dialogs/ZOrder.h"
#include "engine/layout/LayoutReader.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/text/Label.h"
#include "engine/touch/TapSeries.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "game/mail/EmailHandler.h"
#include "game/mail/EmailPort.h"
#include "scene/GreyReason.h"
#include "scene/battle/FightScene.h"
#include "ui/PressedPicture.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr int titleLabel = 1; // tag in fight_report.ccbi

constexpr float bottom = 92;
constexpr float head = 72;

std::string captionOf(std::string_view picture)
{
    constexpr std::pair<std::string_view, const char*> captions[] { { "ty_101.png", "report_watch" }, { "ty_102.png", "attackGo" },
        { "ty_103.png", "report_write" }, { "ty_104.png", "read_email_report_share" }, { "ty_105.png", "email_delete" } };
    const auto* found = std::ranges::find(captions, picture, &std::pair<std::string_view, const char*>::first);
    // A picture that isn't in the table gets an empty caption.
    return found == std::end(captions) ? "" : Global::translate(found->second);
}

const char* whyGrey(std::string_view picture, const Email& mail)
{
    // Tested before the shared mark, because the first button stays usable in a shared report. If
    // the replay is grey, the reason is thus the missing battle and not the sharing.
    if (picture == "ty_101.png")
        return "fight_content_result_no_play";
    if (mail.getIsShared())
        return "report_of_another";
    if (picture != "ty_103.png")
        return "report_unshared";
    return mail.getType() == Email::TorpedoReport ? "report_torpedo_no_letter" : "report_no_reader";
}

} // namespace

void ReportReader::open(Object* report)
{
    // For an object that isn't a mail, or if init() fails, nothing is added to the scene.
    if (!as<Email>(report) || !init(as<Email>(report)))
        return;
    Director::instance().getRunningScene()->addChild(Ref<Node>(this), ZOrder::pages);
    NodeTranslator::transUp(this);
}

bool ReportReader::init(const Ref<Email>& report)
{
    if (!GameScreen::init())
        return false;
    m_mail = report;
    // Remembers whether the mail was in the port at the start. A report that never was there can't
    // be found later either, and change() must not take that for a deletion.
    m_isKept = EmailPort::getEmailById(report->getId()) != nullptr;
    addChild(CCBlockMenu::create(), -100);
    m_root = LayoutReader::read("fight_report.ccbi", this).root;
    addChild(m_root);
    setLabel(*m_root, titleLabel, getTitle());
    Size size = getContentSize();
    // Leaves room for the buttons below and the title above: of a height of 960, 796 remain.
    m_scrollView = ScrollView::create({ size.width, size.height - bottom - head });
    m_scrollView->setPosition(0, bottom);
    m_scrollView->setDirection(ScrollDirection::Vertical);
    m_root->addChild(m_scrollView);
    showContent();
    return true;
}

void ReportReader::showContent()
{
    // Leaves both body and buttons out until the details are there.
    if (!isComplete())
        return;
    Ref<Node> body = makeBody();
    // A short body stands at the top of the room for it.
    float spare = m_scrollView->getViewSize().height - body->getContentSize().height;
    // The page gets the full height of the view. With a view of 796 and a body of 500, the body is
    // raised by 296 and so touches the top.
    if (spare > 0) {
        auto page = Node::create();
        page->setContentSize(m_scrollView->getViewSize());
        body->setPosition(0, spare);
        page->addChild(body);
        body = page;
    }
    // The menus of the old body must be taken out while it is still the container, and those of
    // the new one are registered after the change.
    m_scrollView->unregisterMenuRecursively(m_scrollView->getContainer());
    m_scrollView->setContainer(body);
    m_scrollView->registerMenuRecursively(body.get());
    // As y grows upwards, the smallest offset shows the top of the page.
    m_scrollView->setContentOffset(m_scrollView->getMinContainerOffset());
    showButtons();
}

void ReportReader::showAnew()
{
    // Saved first, because showContent() scrolls back to the top.
    const Point offset = m_scrollView->getContentOffset();
    showContent();
    m_scrollView->setContentOffset(offset);
}

void ReportReader::showButtons()
{
    constexpr int menuTag = 1000;
    constexpr float distance = 120;
    // showContent() can run several times for one reader. Without this, each run would lay another
    // menu over the last one.
    m_root->removeChildByTag(menuTag);
    auto menu = Menu::create();
    m_root->addChild(menu, 1, menuTag);
    std::vector<Button> buttons = getButtons();
    // Centres the row: with a width of 640 and two buttons, they stand at 260 and 380.
    float x = getContentSize().width / 2 - distance * static_cast<float>(buttons.size() - 1) / 2;
    for (const Button& button : buttons) {
        auto item = MenuItemSprite::create(Sprite::createWithSpriteFrameName(button.picture), pressedPicture(button.picture),
            GraySprite::createWithSpriteFrameName(button.picture), button.handler);
        // Of a shared report, only the first button works: the replay.
        item->setEnabled(button.isEnabled && (!m_mail->getIsShared() || &button == &buttons.front()));
        item->setPosition(x, bottom / 2 + 11);
        menu->addChild(item);
        // The caption's item passes its tap on to the icon, so both share one handler. It holds
        // the icon as a plain pointer and relies on both being in the same menu. A grey button has
        // no such item and gives its reason instead.
        if (item->isEnabled()) {
            // a tap on the button's caption works, too
            auto below = MenuItem::create([icon = item.get()](Object*) { icon->activate(false); });
            below->setContentSize(distance, 40);
            below->setPosition(x, 17);
            menu->addChild(below);
        } else {
            addGreyReason(*item, [why = whyGrey(button.picture, *m_mail)](Object*) { toast(why); });
        }
        auto caption = Label::create(captionOf(button.picture), "Helvetica", 17);
        caption->setColor({ 143, 176, 194 });
        caption->setPosition(x, 17);
        menu->addChild(caption);
        x += distance;
    }
}

// "Skip" stood here during the battle, and whoever taps on it until the end goes on for a moment.
void ReportReader::deleteReport()
{
    // Doesn't close the reader itself. That happens in change(), once the mail is gone from the
    // port.
    if (TapSeries::instance().isMeant("delete"))
        make<EmailHandler>()->deleteEmail(m_mail);
}

void ReportReader::change(Object*, int code)
{
    if (code == FightScene::eventReportLeft)
        return close();
    if (code == LoginHandle::eventLoaded && !isComplete()) // after a new login, the details of the report won't come any more
        return close();
    if (code == EmailPort::eventRemoved && m_isKept && !EmailPort::getEmailById(m_mail->getId()))
        close();
}

void ReportReader::changeI(Object*, int code, int id)
{
    // A report that is already shown in full stays open.
    if (code == EmailPort::eventNoContent && id == m_mail->getId() && !isComplete())
        close();
}

void ReportReader::changeO(Object*, int code, Object* object)
{
    auto* report = as<Email>(object);
    // Content for other mails arrives here as well, so the id must match before the mail is
    // replaced.
    if (code != EmailPort::eventContent || !report || report->getId() != m_mail->getId())
        return;
    m_mail = report;
    showContent();
}

MenuItem::Handler ReportReader::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name, { { "close", { this, &ReportReader::close } } });
}

void ReportReader::close()
{
    constexpr int eventPopupClosed = 1167;
    // Stops a second call, as several events can ask for closing. The event and the movement thus
    // happen once.
    if (!beginClosing())
        return;
    fire(eventPopupClosed, this);
    // The weak reference doesn't keep the reader alive, should it be removed before the movement
    // ends. lock() then holds it while it leaves its parent.
    NodeTranslator::transDown(this, [held = Weak<ReportReader>(this)](Node*) {
        if (Ref<ReportReader> reader = held.lock())
            reader->removeFromParent();
    });
}
