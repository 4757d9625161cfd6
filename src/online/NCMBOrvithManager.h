#pragma once

#include "online/BackendRecord.h"

/// Reads columns of backend records. One that is missing or of another type gives the default.
namespace NCMBOrvithManager {

std::string getStringValue(const BackendRecord& record, const std::string& columnName);
bool getBoolValue(const BackendRecord& record, const std::string& columnName);
int64_t getLongValue(const BackendRecord& record, const std::string& columnName, int64_t defValue = 0);

}  // namespace NCMBOrvithManager
