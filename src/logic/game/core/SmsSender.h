#pragma once

#include "extHelper/exthelper.h"

// Opens the device's program for text messages with a prepared text.
class SmsSender {
public:
    // Returns false if the device has no program for text messages.
    static bool sendSms(const std::string& text) { return exthelper::send_telephone_message(text) == 1; }
};
