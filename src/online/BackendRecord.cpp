/*
 * Finds, saves and removes records of the service's tables over HTTP. The three requests go
 * through post, which puts the app code into the form, and their callbacks check the replies.
 * Those of save hold the shared Data, so it outlives the BackendRecord until the reply.
 */
#include "online/BackendRecord.h"

#include "engine/Numbers.h"
#include "engine/device/Settings.h"
#include "engine/net/Records.h"
#include "online/ServicePost.h"

namespace {

void post(Owner owner, const char* endpoint, Form fields, Http::Success success, BackendRecord::Failure failure) {
  const std::string address = Settings::text("service.address") + Settings::text("service.path") + endpoint;
  fields.insert(fields.begin(), {"app_code", Settings::accessCode("backend")});
  ServicePost{std::move(owner), address, std::move(fields)}.send(std::move(success), std::move(failure));
}

}  // namespace

BackendRecord::BackendRecord(std::string table) : data_(std::make_shared<Data>()) { data_->table = std::move(table); }

void BackendRecord::find(Owner owner, const Query& query, Found found, Failure failure) {
  const Form fields{{"table", query.table},
                    {"column", query.column},
                    {"value", query.value},
                    {"newest", query.newest},
                    {"limit", std::to_string(query.limit)}};
  // The table's name is copied because query is a reference that may be gone when the reply comes.
  const auto read = [table = query.table, found = std::move(found), failure](const std::string& body) {
    std::vector<BackendRecord> result;
    try {
      for (const auto& row : records::parseList(body)) {
        Data& data = *result.emplace_back(table).data_;
        data.id = row.at("id");
        data.columns = row.at("columns");
        data.created = DateTime::parse(row.at("created").get<std::string>()).value();
        data.updated = DateTime::parse(row.at("updated").get<std::string>()).value();
      }
    } catch (const std::exception& error) {
      // One unreadable row fails the whole search; found gets no partial list.
      if (failure) failure({.text = error.what()});
      return;
    }
    // Outside the try, so an exception from the caller's own callback isn't reported as an
    // unreadable reply.
    found(result);
  };
  post(std::move(owner), "Backend/Find", fields, read, failure);
}

void BackendRecord::save(Owner owner, Done done, Failure failure) {
  // Emptied before sending, so columns set while the request is under way wait for the next save.
  const auto sent = std::exchange(data_->changes, nlohmann::json::object());
  const Form fields{{"table", data_->table}, {"id", std::to_string(data_->id)}, {"columns", sent.dump()}};
  const auto failed = [data = data_, sent, failure = std::move(failure)](const Http::Error& error) {
    // emplace leaves an existing key alone: if 5 was sent and 7 set meanwhile, 7 stays.
    for (const auto& [column, value] : sent.items()) data->changes.emplace(column, value);  // for the next try
    if (failure) failure(error);
  };
  const auto saved = [data = data_, done = std::move(done)](const std::string& body) {
    const auto id = numbers::readLong(body);
    if (!id) throw records::BrokenReply("no record's id: " + body.substr(0, 40));
    // A new record goes out with id 0; later saves send the id stored here.
    data->id = *id;
    if (done) done();
  };
  post(std::move(owner), "Backend/Save", fields, saved, failed);
}

void BackendRecord::remove(Owner owner, Done done, Failure failure) {
  const Form fields{{"table", data_->table}, {"id", std::to_string(data_->id)}};
  const auto removed = [done = std::move(done)](const std::string& body) {
    if (body != "success") throw records::BrokenReply("not removed: " + body.substr(0, 40));
    if (done) done();
  };
  post(std::move(owner), "Backend/Delete", fields, removed, failure);
}
