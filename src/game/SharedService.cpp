/*
 * Runs a service of its own on the service.db in the given folder and hands out its address; the
 * service lives exactly as long as this object.
 */
#include "game/SharedService.h"

#include "engine/device/Settings.h"
#include "service/Service.h"

using engine::Settings;

SharedService::SharedService(const std::filesystem::path& dataFolder)
    : service_(std::make_unique<service::Service>(service::Service::Options{.path = Settings::text("service.path"),
                                                                            .data = dataFolder / "service.db",
                                                                            .codes = Settings::accessCodes(),
                                                                            .home = ""})) {}

// Defined here because the header only declares Service, and unique_ptr needs the complete type to
// delete it.
SharedService::~SharedService() = default;

std::string SharedService::url() const { return service_->url(); }
