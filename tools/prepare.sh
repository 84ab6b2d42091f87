# What ./play and ./check share: install what is missing, then build.
set -euo pipefail
cd "$(dirname "${BASH_SOURCE[0]}")/.."

say() { echo "poldra: $*" >&2; }

missing_packages() {
  local installed package command
  installed=$(dpkg-query --show --showformat '${db:Status-Status} ${Package}\n' | sed -n 's/^installed //p')
  while read -r package command; do
    [[ -z $package || $package == \#* ]] && continue
    [[ -n $command ]] && command -v "$command" >/dev/null && continue
    grep -qxF "$package" <<<"$installed" || echo "$package"
  done <tools/packages.txt
}

install_packages() {
  local packages as_root=()
  mapfile -t packages < <(missing_packages)
  ((${#packages[@]})) || return 0
  local install="apt-get update -qq && apt-get install -qq -y --no-install-recommends ${packages[*]}"
  if ((EUID)); then
    if ! sudo -n true 2>/dev/null; then
      say "some Debian packages are missing. Please run this once, then try again:"
      echo "  $(command -v sudo >/dev/null && echo sudo sh || echo su) -c '$install'" >&2
      exit 1
    fi
    as_root=(sudo -n)
  fi
  say "installing ${packages[*]}"
  mkdir -p build
  "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive sh -c "$install" >build/install.log 2>&1 ||
    { tail -n 20 build/install.log >&2; say "the packages could not be installed"; exit 1; }
}

# A sanitized file takes more than a gigabyte to compile, so the memory decides as much as the cores.
jobs_that_fit() {
  local free fit cores
  free=$(awk '/MemAvailable/ { print int($2 / 1500000) }' /proc/meminfo)
  cores=$(nproc)
  fit=$((free < cores ? free : cores))
  echo $((fit > 1 ? fit : 1))
}

# Builds the targets of a preset: build_game play poldra
build_game() {
  local preset=$1 log=build/$1.log
  shift
  install_packages
  mkdir -p build
  if [[ ! build/$preset/build.ninja -nt CMakePresets.json ]]; then
    say "preparing the build"
    cmake --preset "$preset" >"$log" 2>&1 || { cat "$log" >&2; exit 1; }
  fi
  export NINJA_STATUS="building %f/%t " CMAKE_BUILD_PARALLEL_LEVEL=${CMAKE_BUILD_PARALLEL_LEVEL:-$(jobs_that_fit)}
  # On a terminal Ninja keeps its progress in one line; elsewhere only errors are worth lines.
  if [[ -t 2 ]]; then
    cmake --build --preset "$preset" --target "$@" >&2
  else
    cmake --build --preset "$preset" --target "$@" -- --quiet 2>&1 | sed '/^-- /d; /^env CCACHE/d; /^ninja: no work/d' >&2
  fi || { say "the build failed"; exit 1; }
}
