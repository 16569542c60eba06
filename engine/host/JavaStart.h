#pragma once

#include <string>

namespace engine::host {

// Starts a Java machine in this process, once, with the classes of the jar, which lies beside the program's
// library unless the path is absolute. Java finds the library itself by name and a folder for files of its own
// in the property "host.data". False, and a log line, where it can't start.
bool startJava(const std::string& jar);

} // namespace engine::host
