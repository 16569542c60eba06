#pragma once

#include "engine/base/Values.h"

#include <string>
#include <vector>

class PayHelper;

// What the store says of a completed purchase.
class PayReturnData : public engine::Object {
public:
    std::string first;
    std::string second;
    std::string third;
};

class OnPayCompate {
public:
    virtual ~OnPayCompate() = default;
    virtual void Invok(PayHelper* sender, PayReturnData* data) = 0;
    virtual void SetError(int code, const char* message) = 0;
};

class OnModifyComplate {
public:
    virtual ~OnModifyComplate() = default;
    // Three texts a product: its id, its price and an empty one. Both are null where the store's answer is
    // unusable.
    virtual void Invok(PayHelper* sender, engine::Array* data) = 0;
    virtual void SetError(int code, const char* message) = 0;
};

class OnPaySelected {
public:
    virtual ~OnPaySelected() = default;
    virtual void onSelect(int method) = 0;
    virtual void unSelect() = 0;
};

// The device's store. Listeners aren't owned; each request replaces the one of its kind, which then also
// hears of later results.
class PayHelper {
public:
    static PayHelper& Services();

    int RequestModifyProductesInfo(const std::vector<std::string>& ids, OnModifyComplate& listener);
    int RequestPay(const std::string& product, OnPayCompate& listener);
    int selectPay(OnPaySelected* listener);
    // The store hands over again what was paid and not yet delivered.
    int ComplateOrder();
    int SetcheckReceiptComplate(const std::string& order, bool ok);

    engine::Weak<OnPayCompate> payListener;
    engine::Weak<OnModifyComplate> productListener;
    engine::Weak<OnPaySelected> paySelectListener;
};
