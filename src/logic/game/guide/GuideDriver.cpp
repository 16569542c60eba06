/*
 * Brings a tutorial's step to the screen and moves on after the tap. show() first lets bringView()
 * open the port or the island and scroll there, then hands the step to the display. The display's
 * tap comes back through finishGuide(), which calls the derived class's nextGuide() at once or
 * after the step's lock time. The steps come from one parsed XML context that the drivers share.
 */
#include "game/guide/GuideDriver.h"

#include "decor/TransMaker.h"
#include "engine/action/Actions.h"
#include "engine/scene/Director.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/main/MainRequests.h"
#include "sample/island/Island.h"

using namespace engine;

namespace {

constexpr std::string_view siteName = "#site_";

// Returns the map's offset that brings the site into the middle of the view.
Point offsetOf(int site)
{
    // With a view of 640 by 670 and a site at (300, 400), the offset is (20, -65). The site must
    // be an index of this table.
    const std::vector<int>& place = Island::getIndexArrayForPosition()[static_cast<std::size_t>(site)];
    Size view = TransMaker::transSize(640, 670);
    return { view.width / 2 - static_cast<float>(place[0]), view.height / 2 - static_cast<float>(place[1]) };
}

void scroll(int event, Point offset)
{
    Global::globalListenerList->changeII(nullptr, event, static_cast<int>(offset.x), static_cast<int>(offset.y));
}

} // namespace

Ref<XmlContext> GuideDriver::context;

GuideDriver::GuideDriver()
    : m_display(GuideDisplay::create({ { this, &GuideDriver::finishGuide }, { this, &GuideDriver::corner }, { this, &GuideDriver::lost },
        { this, &GuideDriver::found } }))
{
}

GuideDriver::~GuideDriver()
{
    m_display->clear();
    m_display->removeFromParent();
}

XmlContext& GuideDriver::data()
{
    // Parsed on first use, and again on the first use after clearXml().
    if (!context) {
        context = make<XmlContext>();
        context->parse("config/guide.xml");
    }
    return *context;
}

int GuideDriver::numberOf(std::string_view id)
{
    const std::string* text = data().getText(id);
    return text ? std::atoi(text->c_str()) : 0;
}

void GuideDriver::clearXml() { context = nullptr; }

void GuideDriver::beginSoon()
{
    constexpr float untilOpen = 1;
    setStep(nullptr);
    m_display->attach();
    m_display->clear();
    m_display->runAction(sequence(delay(untilOpen), call(this, &GuideDriver::nextGuide)));
}

void GuideDriver::show()
{
    if (const GuideEvent* step = getStep())
        bringView(*step);
    m_display->attach();
    m_display->show(*m_step);
}

void GuideDriver::bringView(const GuideEvent& step)
{
    int scene = step.getSceneId();
    // The scene is remembered even if it opens nothing, as one above 2 does. Scenes 1, 1, 2 thus
    // fire the port once and then the island, and a step with scene 0 leaves the memory as it is.
    if (scene != 0 && std::exchange(m_sceneId, scene) != scene && scene <= 2)
        fire(scene == 1 ? eventShowPort : MainRequests::eventIsland, this);
    const std::string& target = step.getTarget();
    // A focus point goes before the target. Without one, "#site_17" scrolls to site 17.
    if (!(step.getFocusPoint() == Point {}))
        scroll(eventScrollView, step.getFocusPoint());
    else if (target.starts_with(siteName))
        scroll(eventScrollView, offsetOf(std::atoi(target.c_str() + siteName.size())));
    if (step.getFocusMenuPoint().x != 0)
        scroll(eventScrollMenu, step.getFocusMenuPoint());
}

void GuideDriver::finishGuide()
{
    const GuideEvent* step = getStep();
    // A step that is no GuideEvent counts as having no lock time.
    int lockTime = step ? step->getLockTime() : 0;
    if (lockTime == 0)
        return nextGuide();
    m_display->runAction(sequence(delay(static_cast<float>(lockTime) / 1000), call(this, &GuideDriver::nextGuide)));
}
