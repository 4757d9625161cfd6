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
  "${sudo[@]}" apt-get update -q >&2 &&
    "${sudo[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -qy --no-install-recommends "${missing[@]}" >&2 ||
    { echo "As root, run: apt-get install ${missing[*]}" >&2; return 1; }
}

# build PRESET TARGET...
# STRICT=ON makes warnings errors, from then on.
build() {
  local preset=$1; shift
  install_packages $(cat packages.txt)
  if [ ! -f "build/$preset/build.ninja" ] || [ -n "${STRICT:-}" ]; then
    cmake --preset "$preset" ${STRICT:+-DSTRICT="$STRICT"} >&2
  fi
  cmake --build "build/$preset" -j "${JOBS:-$(nproc)}" --target "$@" >&2
}
