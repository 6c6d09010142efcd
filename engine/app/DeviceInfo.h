#pragma once

#include <string>

class Window;

// One line for the log on what the app runs on. What the system doesn't tell is "unknown".
std::string DeviceInfo(Window& window);
