#pragma once

// The whole JSON library. It doubles the compile time of a small file, so common headers only declare it.

#include <nlohmann/json.hpp>

#include "engine/Describe.h"

namespace engine::detail {

template <class F>
void JsonCodec<F>::encode(const F& value, json& out) {
  out = value;
}
template <class F>
void JsonCodec<F>::decode(const json& in, F& value) {
  value = in.get<F>();
}

}  // namespace engine::detail
