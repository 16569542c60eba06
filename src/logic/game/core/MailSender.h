#pragma once

#include "extHelper/exthelper.h"

// Opens the device's mail program with a mail to send.
class MailSender {
public:
    // Attaches the picture at that path, unless it is null. Returns false if the device has no mail program.
    static bool sendMail(const std::string& to, const std::string& subject, const std::string& body, const char* attachment)
    {
        return exthelper::SendEmail("", to, subject, body, attachment ? attachment : "") == 1;
    }
};
