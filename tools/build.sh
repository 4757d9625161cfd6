# Sourced by play, test, drive and the tools: installs what is missing, then builds.
# The caller stands in the project's folder.

install_packages() {
  local known missing=() sudo=()
  known=$(dpkg-query -W -f='${Package}:${db:Status-Status}\n' "$@" 2>/dev/null || true)
  for package; do
    [[ $'\n'$known$'\n' == *$'\n'$package:installed$'\n'* ]] || missing+=("$package")
  done
  [ ${#missing[@]} -eq 0 ] && return
  [ "$(id -u)" -eq 0 ] || sudo=(sudo)
  echo "Installing: ${missing[*]}" >&2
  # One dead package source doesn't matter.
  "${sudo[@]}" sh -c 'apt-get update -q
    DEBIAN_FRONTEND=noninteractive apt-get install -qy --no-install-recommends "$@"' sh "${missing[@]}" >&2 ||
    { echo "As root, run: apt-get install ${missing[*]}" >&2; return 1; }
}

# build PRESET TARGET...
# STRICT=ON makes warnings errors, from then on.
build() {
  local preset=$1; shift
  if [ -n "$(find "build/$preset" -maxdepth 1 ! -writable 2>/dev/null)" ]; then
    echo "build/ belongs to another account, as after a start with sudo. As root, run: chown -R $(id -un) '$PWD'" >&2
    return 1
  fi
  install_packages $(cat packages.txt)
  # A folder that was moved or copied is built anew.
  [ "$(sed -n 's/^CMAKE_HOME_DIRECTORY:INTERNAL=//p' "build/$preset/CMakeCache.txt" 2>/dev/null)" -ef . ] ||
    rm -rf "build/$preset"
  if [ ! -f "build/$preset/build.ninja" ] || [ -n "${STRICT:-}" ]; then
    cmake --preset "$preset" ${STRICT:+-DSTRICT="$STRICT"} >&2
  fi
  cmake --build "build/$preset" -j "${JOBS:-$(nproc)}" --target "$@" >&2
}
