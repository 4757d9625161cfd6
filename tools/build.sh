# Sourced by play, test and drive: installs what is missing, then builds.
# The caller stands in the project's folder.

install_packages() {
  local known missing=()
  known=$(dpkg-query -W -f='${Package}:${db:Status-Status}\n' $(cat packages.txt) 2>/dev/null || true)
  for package in $(cat packages.txt); do
    [[ $'\n'$known$'\n' == *$'\n'$package:installed$'\n'* ]] || missing+=("$package")
  done
  [ ${#missing[@]} -eq 0 ] && return
  echo "Installing: ${missing[*]}" >&2
  local sudo=
  [ "$(id -u)" -eq 0 ] || sudo=sudo
  $sudo apt-get update -q >&2
  $sudo env DEBIAN_FRONTEND=noninteractive apt-get install -qy --no-install-recommends "${missing[@]}" >&2
}

# build PRESET TARGET...
build() {
  local preset=$1; shift
  [ -f "build/$preset/build.ninja" ] || cmake --preset "$preset" >&2
  local jobs=${JOBS:-$(nproc)}
  cmake --build "build/$preset" -j "$jobs" --target "$@" >&2
}

sources() { find src tests bench -name '*.cpp' -o -name '*.h'; }

check_format() {
  sources | xargs -P "$(nproc)" -n 40 clang-format --dry-run --Werror >&2 && return
  echo "Not formatted: run tools/format" >&2
  return 1
}
