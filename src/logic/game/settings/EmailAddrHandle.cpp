/*
 * Posts one request with the game's version and the device's country to the game centre, and
 * stores the address from the answer. An address that is already known stops the request. A failed
 * answer stores nothing, so a later call of getAddress can ask again.
 */
#include "game/settings/EmailAddrHandle.h"

#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "engine/base/Format.h"
#include "engine/host/Device.h"
#include "engine/net/HttpClient.h"
#include "game/core/Global.h"

using namespace engine;

void EmailAddrHandle::getAddress()
{
    if (!Global::reportAddress.empty())
        return;
    auto handle = make<EmailAddrHandle>(); // the request keeps the handle alive until the answer
    client::http::NBPost(Global::theGameCenterAddress,
        formatText("port=2&type=5&ver=%d&local=%s", Global::Version, host::Device::getCountry()),
        { handle.get(), &EmailAddrHandle::answered });
}

void EmailAddrHandle::answered(const HttpResponse& response)
{
    if (response.succeeded)
        Global::initReportAddress(client::IoBuffer(std::string_view(response.body)).readUtf());
}
