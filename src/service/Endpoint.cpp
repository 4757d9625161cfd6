/*
 * Keeps three registries, of endpoints, downloads and transfer statements, and reads checked
 * values out of a call's fields. The constructors of Endpoints, Download and Transfer fill the
 * registries; find, get and run read them. No lock guards them, so registration has to be over
 * before several threads read.
 */
#include "service/Endpoint.h"

#include "engine/Numbers.h"

namespace service {
namespace {

// Built at the first call, so a static object of another source file can register before this
// file's own globals would exist.
std::map<std::string, Endpoint>& endpoints() {
  static std::map<std::string, Endpoint> all;
  return all;
}

std::map<std::string, std::string (*)()>& downloads() {
  static std::map<std::string, std::string (*)()> all;
  return all;
}

std::vector<const char*>& transfers() {
  static std::vector<const char*> all;
  return all;
}

}  // namespace

std::string Call::text(const std::string& field) const {
  const auto found = fields.find(field);
  return found == fields.end() ? "" : found->second;
}

int64_t Call::number(const std::string& field) const {
  const auto number = engine::numbers::readLong(text(field));
  if (!number) throw BadRequest(field + " is no number");
  return *number;
}

int64_t Call::count(const std::string& field) const {
  const int64_t value = number(field);
  if (value < 0) throw BadRequest(field + " is negative");
  return std::min<int64_t>(value, INT32_MAX);
}

Call::Window Call::window() const {
  const int64_t start = count("start_row");
  // An end before the start gives no rows instead of a negative limit, which SQLite takes for no
  // limit. Rows 20 to 50 give limit 30, offset 20.
  return {std::clamp<int64_t>(count("end_row") - start, 0, 1000), start};
}

Database::Row Call::take(std::initializer_list<const char*> names) const {
  Database::Row row;
  for (const char* name : names) row[name] = text(name);
  return row;
}

// Bytes that are not UTF-8 become replacement characters; by default dump would throw on them.
std::string Answer::printJson(const json& rows) { return rows.dump(-1, ' ', false, json::error_handler_t::replace); }

Endpoints::Endpoints(std::initializer_list<Endpoint> list) {
  for (const Endpoint& one : list)
    if (!endpoints().emplace(one.path, one).second) throw std::logic_error("two endpoints for " + one.path);
}

const Endpoint* Endpoints::find(const std::string& path) {
  const auto found = endpoints().find(path);
  return found == endpoints().end() ? nullptr : &found->second;
}

void Endpoints::checkCodes(const std::multimap<std::string, std::string>& codes) {
  for (const auto& [path, endpoint] : endpoints())
    if (!codes.contains(endpoint.code))
      throw std::logic_error(
          fmt::format("nobody can call {}: add the length of its access code {} to "
                      "assets/settings.json",
                      path, endpoint.code));
}

Download::Download(std::string path, std::string (*content)()) { downloads().emplace(std::move(path), content); }

std::optional<std::string> Download::get(const std::string& path) {
  const auto found = downloads().find(path);
  if (found == downloads().end()) return {};
  return found->second();
}

Transfer::Transfer(const char* sql) { transfers().push_back(sql); }

// Runs in the order of registration, which between source files is not fixed, so no statement may
// rely on another file's.
void Transfer::run(Database& db, const std::string& oldPlayer, const std::string& newPlayer) {
  for (const char* sql : transfers()) db.run(sql, oldPlayer, newPlayer);
}

}  // namespace service
