#include "online/ServicePost.h"

#include <algorithm>

#include "engine/Engine.h"
#include "engine/device/Secure.h"
#include "engine/net/Records.h"
#include "online/Refusal.h"
#include "online/RequestBase.h"

namespace {

/// A post that may have done its work.
struct Unanswered {
  std::string address;
  Form content;
  std::string number, newId;
};

/// One for each folder: after another change there, the same content means something new.
std::vector<Unanswered>& unanswered() {
  static std::vector<Unanswered> all;
  return all;
}

/// What the player asked for, without the fields that change from one try to the next.
Form contentOf(const ServicePost& post) {
  Form content = post.form;
  std::erase_if(content, [&](const auto& field) {
    const auto is = [&](const std::string& name) { return field.first == name; };
    return is(post.newId) || is("create_dt") || is("resu_no") || is("kakikomi_num");
  });
  return content;
}

std::string* find(Form& form, const std::string& key) {
  const auto found = std::ranges::find(form, key, &Form::value_type::first);
  return found == form.end() ? nullptr : &found->second;
}

std::string folderOf(const std::string& address) { return address.substr(0, address.rfind('/')); }

/// It changes nothing, so it has no say in what is still open. The names of the endpoints tell them apart.
bool isQuestion(const std::string& address) {
  constexpr std::string_view asking[] = {"Select", "Find", "Load", "Get", "Check"};
  const std::string_view name = std::string_view(address).substr(folderOf(address).size());
  return std::ranges::any_of(asking, [&](std::string_view verb) { return name.find(verb) != name.npos; });
}

/// The beginning of the word for what is done.
bool isCutOff(const std::string& reply) {
  constexpr std::string_view done = "success";
  return reply != done && done.starts_with(reply);
}

/// Whatever stands between the game and the service may answer with a page, with nothing, or with a part of the answer.
/// A list that was asked for is checked by its reader.
bool isAnswer(const std::string& reply, bool toQuestion) {
  const auto start = reply.find_first_not_of(" \t\r\n\xEF\xBB\xBF");
  if (start == std::string::npos) return toQuestion && reply.empty();
  return reply[start] != '<' && (toQuestion || !isCutOff(reply));
}

/// A change that has been made, or may have been.
void forgetFolderOf(const std::string& address) {
  std::erase_if(unanswered(), [&](const Unanswered& one) { return folderOf(one.address) == folderOf(address); });
}

void remember(const Unanswered& post) {
  if (isQuestion(post.address)) return;
  forgetFolderOf(post.address);
  unanswered().push_back(post);
}

}  // namespace

bool ServicePost::mayHaveArrived(const std::string& endpoint) {
  return std::ranges::any_of(unanswered(), [&](const Unanswered& one) { return one.address.ends_with(endpoint); });
}

void ServicePost::send(Http::Success success, Http::Failure failure) {
  const std::string* const given = find(form, "request_number");
  Unanswered sent{address, contentOf(*this), given ? *given : secure::text(24), ""};
  if (std::string* const id = find(form, newId)) sent.newId = *id;
  const auto isSame = [&](const Unanswered& one) { return one.address == address && one.content == sent.content; };
  if (const auto first = std::ranges::find_if(unanswered(), isSame); first != unanswered().end()) {
    sent = *first;
    if (std::string* const id = find(form, newId)) *id = sent.newId;
  }
  if (!given) form.emplace_back("request_number", sent.number);

  const auto failed = [sent, failure = std::move(failure)](const Http::Error& error) {
    // Also something in between may refuse it, after an earlier try has arrived.
    if (!error.isRefusal()) remember(sent);
    if (failure) failure(error);
  };
  const auto answered = [sent, failed, success = std::move(success)](const std::string& reply) {
    const bool asks = isQuestion(sent.address);
    if (!isAnswer(reply, asks) || RequestBase::failsAll)
      return failed({.text = "no answer of the service: " + reply.substr(0, 40)});
    if (!asks && reply != refusal::declined) forgetFolderOf(sent.address);
    try {
      if (success) success(reply);
    } catch (const records::BrokenReply& error) {
      failed({.text = error.what()});
    }
  };
  Http::post(owner, address, form, timeout, answered, failed);
}
