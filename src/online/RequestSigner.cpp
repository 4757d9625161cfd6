/*
 * Hooks the signing of posts into the HTTP layer: sign dates each header by the device's clock
 * plus a correction, and refused learns that correction from the service's reply.
 */
#include "online/RequestSigner.h"

#include "engine/net/Http.h"
#include "online/RequestSignature.h"

void signRequests() {
  // If the device reads 1000 and the service answers 1300, this becomes 300, and a post at 1002 is
  // signed with 1302.
  static int64_t serviceClockAhead = 0;  // seconds
  engine::Http::signer = {.sign =
                              [](const std::string& path, const std::string& body) {
                                return RequestSignature::make(engine::Identity::device(),
                                                              RequestSignature::now() + serviceClockAhead, path, body);
                              },
                          // The signature was used up, or the device's clock is wrong and learns the service's time.
                          .refused =
                              [](const std::string& reply) {
                                const auto serviceTime = engine::numbers::readLong(reply);
                                // The upper bound keeps the later sum with the device's time from
                                // overflowing.
                                if (!serviceTime || *serviceTime < 0 || *serviceTime > INT64_MAX / 2) return false;
                                serviceClockAhead = *serviceTime - RequestSignature::now();
                                return true;
                              }};
}
