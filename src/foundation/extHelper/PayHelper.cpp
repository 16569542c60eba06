/*
 * Sends store requests to the Java activity and remembers who wants the results. The returned
 * status, 1 or -2, tells only whether the call got through, not how the purchase went.
 */
#include "extHelper/PayHelper.h"

#include "engine/java/Java.h"
#include "extHelper/JavaClasses.h"

#include <fmt/ranges.h>

using engine::callJava;
using namespace javaClass;

namespace {
int status(bool done) { return done ? 1 : -2; }
} // namespace

PayHelper& PayHelper::Services()
{
    static auto* services = new PayHelper;
    return *services;
}

int PayHelper::RequestModifyProductesInfo(const std::vector<std::string>& ids, OnModifyComplate& listener)
{
    // Set before the call, so that a result arriving during it finds the new listener.
    productListener = &listener;
    // The ids "a" and "b" are sent as "a,b". An answer of false still gives 1.
    return status(callJava<bool>(activity, "ModifyProductInfos", fmt::format("{}", fmt::join(ids, ","))).has_value());
}

int PayHelper::RequestPay(const std::string& product, OnPayCompate& listener)
{
    payListener = &listener;
    return status(callJava(activity, "Pay", product));
}

int PayHelper::selectPay(OnPaySelected* listener)
{
    paySelectListener = listener;
    return status(callJava(activity, "selectPay"));
}

int PayHelper::ComplateOrder() { return status(callJava<std::string>(activity, "GetOrdersByCacheWithoutComplate").has_value()); }

int PayHelper::SetcheckReceiptComplate(const std::string& order, bool ok)
{
    return status(callJava(activity, "SetOrderChechState", order, ok));
}
