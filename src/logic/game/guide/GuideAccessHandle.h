#pragma once

#include "game/core/DataAccessAtReturnHandle.h"

// Keeps the last request instead of sending it, until returnData brings an answer. So a tutorial can lead through a screen
// that shows made-up data.
class GuideAccessHandle : public DataAccessAtReturnHandle {
public:
    using DataAccessAtReturnHandle::access;
    void access(client::DataSender* sender, int serverPort, const client::IoBuffer* payload, client::DataAccessCallBack* callback,
        engine::Ref<engine::Object> action, client::Timer* timer) override;
    void clearCallBack(const client::DataAccessCallBack* callback) override;
    // Answers the kept request, if there is one.
    void returnData(client::IoBuffer& buffer);

private:
    engine::Ref<client::DataAccessCallBack> m_callback;
    engine::Ref<client::ActionEvent> m_event;
};
