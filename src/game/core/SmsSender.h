#pragma once

#include "extHelper/exthelper.h"

// Opens the device's program for text messages with one to send.
class SmsSender {
public:
    // False where the device has no such program.
    static bool sendSms(const std::string& text) { return exthelper::send_telephone_message(text) == 1; }
};
