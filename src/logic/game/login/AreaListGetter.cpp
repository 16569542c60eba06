#include "game/login/AreaListGetter.h"

#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "decor/TransMaker.h"
#include "engine/base/Format.h"
#include "engine/file/Settings.h"
#include "engine/host/Device.h"
#include "engine/net/HttpClient.h"

using namespace engine;

namespace {
constexpr int typeAreas = 3;
constexpr const char* AREA_LIST_REQUEST = "port=2&type=3&ver=%d&local=%s&language=%s";
} // namespace

void AreaListGetter::ask()
{
    if (m_asks)
        return;
    m_asks.emplace();
    client::http::NBPost(Global::theGameCenterAddress,
        formatText(AREA_LIST_REQUEST, Global::Version, host::Device::getCountry(), Settings::instance().getText(TransMaker::languageKey)),
        { this, &AreaListGetter::arrived });
}

void AreaListGetter::arrived(const HttpResponse& response)
{
    m_asks.reset();
    client::IoBuffer reply { std::string_view(response.body) };
    bool isList = response.succeeded && reply.readUnsignedByte() == typeAreas;
    std::vector<ServerArea> areas;
    for (int left = isList ? reply.limitCount(reply.readUnsignedByte(), 3) : 0; left > 0; --left) {
        ServerArea area;
        area.flag = reply.readUtf();
        area.name = reply.readUtf();
        area.code = reply.readUtf();
        areas.push_back(area);
    }
    if (isList && !reply.hasFailed())
        m_areas = std::move(areas);
    m_answered();
}
