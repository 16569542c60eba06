#pragma once

namespace client {

class ActionEvent;

class ActionListener {
public:
    virtual ~ActionListener() = default;
    virtual void action(ActionEvent& event) = 0;
};

// Sends requests and receives their results in action().
class DataAccessCallBack : public ActionListener {
public:
    // Drops this object's pending requests: their results won't reach it any more.
    virtual void clear() = 0;
};

} // namespace client
