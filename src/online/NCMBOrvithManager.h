#pragma once

#include "engine/net/BackendRecord.h"

/// Reads columns of backend records. One that is missing or of another type gives the default.
namespace NCMBOrvithManager {

std::string getStringValue(const engine::BackendRecord& record, const std::string& columnName);
bool getBoolValue(const engine::BackendRecord& record, const std::string& columnName);
int64_t getLongValue(const engine::BackendRecord& record, const std::string& columnName, int64_t defValue = 0);

}  // namespace NCMBOrvithManager
