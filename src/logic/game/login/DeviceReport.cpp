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
    client::IoBuffer report = command(PlayerRequest::ReportDevice);
    report.writeUtf(std::string(1, '\0')); // the address for push messages: a desktop has none
    report.writeByte(TransMaker::getDeviceLanguage());
    report.writeUtf(Global::OS_UDID);
    report.writeUtf(getDeviceInfo());
    report.writeUtf("version=" + getSystemVer());
    report.writeUtf(Global::OS_IDFA);
    report.writeUtf(std::to_string(Global::Version));
    report.writeByte(platform);
    report.writeUtf(engine::host::Device::getCountry());
    report.writeUtf(exthelper::getPackageName());
    report.writeInt(0);
    report.writeUtf("0");
    askQuietly(ServerPort::player, report, actionReport);
}

void DeviceReport::action(client::ActionEvent& event)
{
    if (!event.reply())
        client::getTimer()->add(client::TimerEvent::once(this, 0, repetitionDelay));
}

void DeviceReport::onTimer(client::TimerEvent&) { sendDeviceData(); }
