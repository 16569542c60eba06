#pragma once

#include <cstdint>

namespace client {

class ConnectFactory;
class DataAccessHandler;

// Registers the library's own client ports and allows connections. Called once, before any other port is registered.
void init();

// Called once a frame: reads what the servers have sent, fires the timers that are due, and then the events that other
// threads have queued. Never waits for the network.
void run(std::int64_t now);

// The connection factory and the request handler live as long as the process.
ConnectFactory* getConnectFactory();
DataAccessHandler* dataAccessHandler(); // sends requests without showing the user that one is pending

} // namespace client
