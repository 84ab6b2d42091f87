# What ./play and ./check share: install what is missing, then build.
set -euo pipefail
cd "$(dirname "${BASH_SOURCE[0]}")/.."

# In English, and in Russian for whoever reads that.
say() {
  case ${LC_ALL:-${LC_MESSAGES:-${LANG:-}}} in
    ru* | uk* | be*) echo "poldra: $2" >&2 ;;
    *) echo "poldra: $1" >&2 ;;
  esac
}

# Those of the players, and of "check" too when that is asked for.
missing_packages() {
  local installed package command
  installed=$(dpkg-query --show --showformat '${db:Status-Status} ${Package}\n' | sed -n 's/^installed //p')
  while read -r package command; do
    [[ $package == "[check]" && $1 != check ]] && break
    [[ -z $package || $package == [#[]* ]] && continue
    [[ -n $command ]] && command -v "$command" >/dev/null && continue
    grep -qxF "$package" <<<"$installed" || echo "$package"
  done <tools/packages.txt
}

install_packages() {
  local packages as_root=()
  if ! command -v dpkg-query >/dev/null; then
    say "this is no Debian, so you have to install what tools/packages.txt lists yourself. Then build and start with" \
      "это не Debian, поэтому всё из списка tools/packages.txt придётся установить самостоятельно. Затем соберите и запустите игру:"
    echo "  cmake --preset play && cmake --build --preset play --target poldra made && build/play/poldra" >&2
    exit 1
  fi
  mapfile -t packages < <(missing_packages "$1")
  ((${#packages[@]})) || return 0
  local install="apt-get update -qq && apt-get install -qq -y --no-install-recommends ${packages[*]}"
  say "installing ${packages[*]}" "устанавливаются пакеты ${packages[*]}"
  if ((EUID)); then
    if ! sudo -n true 2>/dev/null && ! { [[ -t 0 ]] && sudo -v; }; then
      say "only the administrator can install them. Please run this once, then try again:" \
        "установить их может только администратор. Выполните один раз эту команду и попробуйте снова:"
      echo "  su -c '$install'" >&2
      exit 1
    fi
    as_root=(sudo)
  fi
  mkdir -p build
  "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive sh -c "$install" >build/install.log 2>&1 || {
    tail -n 20 build/install.log >&2
    say "the packages could not be installed. They are those of Debian 12 and 13, and this is $(. /etc/os-release && echo "$PRETTY_NAME")" \
      "пакеты не удалось установить. Они из Debian 12 и 13, а это $(. /etc/os-release && echo "$PRETTY_NAME")"
    exit 1
  }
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
  install_packages "$preset"
  mkdir -p build
  if [[ ! build/$preset/build.ninja -nt CMakePresets.json ]]; then
    say "preparing the build" "подготовка к сборке"
    cmake --fresh --preset "$preset" >"$log" 2>&1 || { cat "$log" >&2; exit 1; }
  fi
  export NINJA_STATUS="building %f/%t " CMAKE_BUILD_PARALLEL_LEVEL=${CMAKE_BUILD_PARALLEL_LEVEL:-$(jobs_that_fit)}
  # On a terminal Ninja keeps its progress in one line; elsewhere only errors are worth lines.
  if [[ -t 2 ]]; then
    cmake --build --preset "$preset" --target "$@" >&2
  else
    cmake --build --preset "$preset" --target "$@" -- --quiet 2>&1 | sed '/^-- /d; /^env CCACHE/d; /^ninja: no work/d' >&2
  fi || { say "the build failed" "собрать игру не удалось"; exit 1; }
}
