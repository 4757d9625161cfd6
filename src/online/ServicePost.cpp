#include "online/ServicePost.h"

#include <algorithm>
#include <cctype>

#include "engine/Engine.h"
#include "engine/device/Secure.h"
#include "online/RequestBase.h"

namespace {

/// A post that may have done its work.
struct Unanswered {
  std::string address;
  Form content;
  std::string number, newId;
};

/// One for each address: after another change there, the same content means something new.
std::vector<Unanswered>& unanswered() {
  static std::vector<Unanswered> all;
  return all;
}

/// What the player asked for. The time and the count of a thread's posts change from one try to the next.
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

/// A change is answered with a word. A list answers a question, which has no say in what is still open.
bool isAnswerToChange(const std::string& reply) {
  return !reply.empty() && std::isalnum(static_cast<unsigned char>(reply[0]));
}

void forget(const std::string& address) {
  std::erase_if(unanswered(), [&](const Unanswered& one) { return one.address == address; });
}

void remember(const Unanswered& post) {
  forget(post.address);
  unanswered().push_back(post);
}

}  // namespace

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
    error.isRefusal() ? forget(sent.address) : remember(sent);
    if (failure) failure(error);
  };
  const auto answered = [sent, failed, success = std::move(success)](const std::string& reply) {
    if (reply.starts_with('<') || RequestBase::failsAll)
      return failed({.text = "no answer of the service: " + reply.substr(0, 40)});
    if (isAnswerToChange(reply))
      std::erase_if(unanswered(),
                    [&](const Unanswered& one) { return folderOf(one.address) == folderOf(sent.address); });
    else
      remember(sent);
    if (success) success(reply);
  };
  Http::post(owner, address, form, timeout, answered, failed);
}
