/*
 * Asks the server whether there is a bulletin and, if so, has the device show its web page at a
 * place worked out from a layout. request posts version, country and language, and answered reads
 * a code from the reply, followed by an address if the code is codeShow. The outcome stays in
 * Global's fields, and eventDemanded is fired after show has used the address.
 */
#include "game/core/Bulletin.h"

#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "decor/TransMaker.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/file/Settings.h"
#include "engine/host/Device.h"
#include "engine/layout/LayoutReader.h"
#include "engine/scene/Director.h"
#include "extHelper/User.h"
#include "extHelper/exthelper.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"

using namespace engine;

namespace {
constexpr int codeShow = 100;
enum Part { WebPage = 2 }; // nodes of system_bulletin_node.ccbi
} // namespace

void Bulletin::request()
{
    auto bulletin = make<Bulletin>(); // stays alive until the reply comes, as the request holds it
    std::string body = formatText("port=2&type=13&ver=%d&local=%s&language=%s", Global::Version, host::Device::getCountry(),
        Settings::instance().getText(TransMaker::languageKey));
    client::http::NBPost(Global::theGameCenterAddress, body, { bulletin.get(), &Bulletin::answered });
}

void Bulletin::answered(const HttpResponse& response)
{
    // Set before the check, so that a failed request counts as answered too.
    Global::hasGotBulletinViewSettingFromServer = true;
    if (!response.succeeded)
        return;
    client::IoBuffer answer { std::string_view(response.body) };
    int code = answer.readInt();
    logInfo("showBulletinCode=%d", code);
    const std::string address = code == codeShow ? answer.readUtf() : "";
    // An address that isPublicAddress turns down is treated as if there were no bulletin.
    Global::needToShowBulletinView = code == codeShow && exthelper::isPublicAddress(address);
    if (!Global::needToShowBulletinView)
        return;
    Global::theBulletingAddress = address;
    show();
    fire(eventDemanded, this);
}

// Has the device show the bulletin's web page, as large as the node WebPage of the layout.
void Bulletin::show()
{
    const Director& director = Director::instance();
    Ref<Node> panel = LayoutReader::read("system_bulletin_node.ccbi").root;
    Node* page = panel->getChildByTag(WebPage);
    // A layout without the node WebPage gives the page the size of the whole panel.
    Size size = page ? page->getContentSize() : panel->getContentSize();
    // Centres the panel and moves in from its corner. With a visible width of 960, a panel 800
    // wide and a scale of 2, x is 80 + 25 = 105 and is passed on as 210.
    float x = (director.getVisibleSize().width - panel->getContentSize().width) / 2 + 25;
    float y = (director.getVisibleSize().height - panel->getContentSize().height) / 2 + 100;
    float scaleX = director.getViewScaleX();
    float scaleY = director.getViewScaleY();
    User::loadSystemBulletinWebViewWithFrameInJava(
        Global::theBulletingAddress, x * scaleX, y * scaleY, size.width * scaleX, size.height * scaleY);
}
