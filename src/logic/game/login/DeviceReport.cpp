#include "game/login/DeviceReport.h"

#include "client/DataAccessHandler.h"
#include "common/Requests.h"
#include "common/ServerPort.h"
#include "decor/TransMaker.h"
#include "engine/host/Device.h"
#include "extHelper/exthelper.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Notice.h"

namespace {

constexpr int actionReport = 4001;
constexpr int platform = 26;
constexpr int repetitionDelay = 30000;

} // namespace

void DeviceReport::start()
{
    stop();
    sendDeviceData();
}

void DeviceReport::stop()
{
    clear();
    client::getTimer()->remove(this);
}

void DeviceReport::sendDeviceData()
{
    const std::string pushAddress(1, '\0'); // a desktop has none
    Command report = command(PlayerRequest::ReportDevice).text(pushAddress).byte(TransMaker::getDeviceLanguage());
    report.text(Global::OS_UDID).text(getDeviceInfo()).text("version=" + getSystemVer()).text(Global::OS_IDFA);
    report.text(std::to_string(Global::Version)).byte(platform).text(engine::host::Device::getCountry());
    report.text(exthelper::getPackageName()).number(0).text("0");
    askQuietly(ServerPort::player, report, actionReport);
}

void DeviceReport::action(client::ActionEvent& event)
{
    if (!event.reply())
        client::getTimer()->add(client::TimerEvent::once(this, 0, repetitionDelay));
}

void DeviceReport::onTimer(client::TimerEvent&) { sendDeviceData(); }
