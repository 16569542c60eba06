#pragma once

#include "extHelper/exthelper.h"

// Opens the device's mail program with a mail to send.
class MailSender {
public:
    // The attachment is a picture of the game, or null. False where the device has no such program.
    static bool sendMail(const std::string& to, const std::string& subject, const std::string& body, const char* attachment)
    {
        return exthelper::SendEmail("", to, subject, body, attachment ? attachment : "") == 1;
    }
};
