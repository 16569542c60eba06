#pragma once

#include <cstdint>

namespace client {

class ConnectFactory;
class DataAccessHandler;

// Registers the library's own ports and lets connections be made. Called once, before the game registers its ports.
void init();

// The network pump, called once a frame: dispatches what has arrived, fires the timers that are due and tells
// what other threads have queued. Never waits.
void run(std::int64_t now);

// Both live as long as the process.
ConnectFactory* getConnectFactory();
DataAccessHandler* dataAccessHandler(); // for requests that show no busy sign

} // namespace client
