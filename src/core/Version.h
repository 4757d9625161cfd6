#pragma once

// Which game this is. The service that is built with it lets it in.
inline constexpr const char* appVersion = "4.05";
inline constexpr int appBundleCode = 405;
