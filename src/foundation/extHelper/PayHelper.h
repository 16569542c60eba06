#pragma once

#include "engine/base/Values.h"

#include <string>
#include <vector>

class PayHelper;

// Data of a completed purchase, as the device's store returns them.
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
    // Gets three texts for each product: its id, its price and an empty text. If the store's answer can't be used, both
    // arguments are null.
    virtual void Invok(PayHelper* sender, engine::Array* data) = 0;
    virtual void SetError(int code, const char* message) = 0;
};

class OnPaySelected {
public:
    virtual ~OnPaySelected() = default;
    virtual void onSelect(int method) = 0;
    virtual void unSelect() = 0;
};

// The device's store. It holds its listeners weakly. The listener of a new request replaces the last one of its kind, and
// gets all results from then on.
class PayHelper {
public:
    static PayHelper& Services();

    int RequestModifyProductesInfo(const std::vector<std::string>& ids, OnModifyComplate& listener);
    int RequestPay(const std::string& product, OnPayCompate& listener);
    int selectPay(OnPaySelected* listener);
    // Makes the store report purchases again that are paid but not delivered yet.
    int ComplateOrder();
    int SetcheckReceiptComplate(const std::string& order, bool ok);

    engine::Weak<OnPayCompate> payListener;
    engine::Weak<OnModifyComplate> productListener;
    engine::Weak<OnPaySelected> paySelectListener;
};
