#pragma once

namespace client {

class ActionEvent;

class ActionListener {
public:
    virtual ~ActionListener() = default;
    virtual void action(ActionEvent& event) = 0;
};

// Receives the results of its requests.
class DataAccessCallBack : public ActionListener {
public:
    // Drops its pending requests: no result reaches it any more.
    virtual void clear() = 0;
};

} // namespace client
