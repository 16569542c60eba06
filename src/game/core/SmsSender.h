#pragma once

#include "extHelper/exthelper.h"

// Opens the device's program for text messages with one to send.
class SmsSender {
public:
    static void sendSms(const std::string& text) { exthelper::send_telephone_message(text); }
};
