/*
 * Keeps a registry of backend tables, filled by their constructors and searched by name.
 */
#include "service/BackendTable.h"

namespace service {
namespace {

std::map<std::string, const BackendTable*>& backendTables() {
  // Built on first use, so static tables in other files can register in whatever order they are
  // constructed.
  static std::map<std::string, const BackendTable*> all;
  return all;
}

}  // namespace

BackendTable::BackendTable(std::string name, Prepare prepare, Readers readers, size_t largestRecord)
    : name(std::move(name)), prepare(prepare), readers(readers), largestRecord(largestRecord) {
  backendTables().emplace(this->name, this);
}

const BackendTable& BackendTable::named(const std::string& name) {
  const auto found = backendTables().find(name);
  if (found == backendTables().end()) throw BadRequest("no such backend table");
  return *found->second;
}

}  // namespace service
