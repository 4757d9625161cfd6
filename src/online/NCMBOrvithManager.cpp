/*
 * Reads single columns of a backend record without letting an exception out. The three getters
 * share one template, which logs the reason and returns the default when the record can't deliver
 * the column.
 */
#include "online/NCMBOrvithManager.h"

#include "engine/Log.h"

namespace NCMBOrvithManager {
namespace {

template <class T>
T valueOr(const BackendRecord& record, const std::string& columnName, T defValue) {
  try {
    return record.get<T>(columnName);
  } catch (const std::exception& error) {
    engine::log::info("column {}: {}", columnName, error.what());
    return defValue;
  }
}

}  // namespace

std::string getStringValue(const BackendRecord& record, const std::string& columnName) {
  // The type is spelled out because the literal would otherwise make T a character pointer.
  return valueOr<std::string>(record, columnName, "");
}

bool getBoolValue(const BackendRecord& record, const std::string& columnName) {
  return valueOr(record, columnName, false);
}

int64_t getLongValue(const BackendRecord& record, const std::string& columnName, int64_t defValue) {
  return valueOr(record, columnName, defValue);
}

}  // namespace NCMBOrvithManager
