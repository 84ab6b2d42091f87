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

# Lists the missing packages that players need, and for "check" those of the tests, too.
missing_packages() {
  local installed package command number=
  [[ $(</etc/debian_version) == 12* ]] && number=-19
  installed=$(dpkg-query --show --showformat '${db:Status-Status} ${Package}\n' | sed -n 's/^installed //p')
  while read -r package command; do
    [[ $package == "[check]" && $1 != check ]] && break
    [[ -z $package || $package == [#[]* ]] && continue
    [[ -n $command ]] && command -v "$command" >/dev/null && continue
    package=${package/-19/$number}
    grep -qxF "$package" <<<"$installed" || echo "$package"
  done <tools/packages.txt
}

install_packages() {
  local packages as_root=() waits=
  if ! command -v dpkg-query >/dev/null; then
    say "this is no Debian, so you have to install what tools/packages.txt lists yourself. Then build and start with" \
      "это не Debian, поэтому всё из списка tools/packages.txt придётся установить самостоятельно. Затем соберите и запустите игру:"
    echo "  env -u CXX -u CXXFLAGS cmake --preset play && cmake --build --preset play --target poldra made && build/play/poldra" >&2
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
  # A new Debian installs packages of its own after its first start, and apt-get doesn't wait for all of its locks.
  until "${as_root[@]}" env LC_ALL=C DEBIAN_FRONTEND=noninteractive sh -c "$install" >build/install.log 2>&1; do
    if grep -q 'Could not get lock' build/install.log; then
      [[ -n $waits ]] || say "another program is installing packages, and this one waits for it" \
        "другая программа устанавливает пакеты, этот запуск ждёт"
      waits=yes
      sleep 3
      continue
    fi
    tail -n 20 build/install.log >&2
    say "the packages could not be installed. They are those of Debian 12 and 13, and this is $(. /etc/os-release && echo "$PRETTY_NAME")" \
      "пакеты не удалось установить. Они из Debian 12 и 13, а это $(. /etc/os-release && echo "$PRETTY_NAME")"
    exit 1
  done
}

# A sanitized file takes more than a gigabyte to compile, so the memory decides as much as the cores.
jobs_that_fit() {
  local free fit cores
  free=$(awk '/MemAvailable/ { print int($2 / 1500000) }' /proc/meminfo)
  cores=$(nproc)
  fit=$((free < cores ? free : cores))
  echo $((fit > 1 ? fit : 1))
}

# Configures a preset from scratch, so that nothing stays of another compiler or of other packages. build.ninja is
# deleted first: without it the next start configures again, should this be interrupted. The compiler
# that the environment names isn't taken: it may be one that can't build the game.
configure() {
  rm -rf "build/$1/build.ninja" "build/$1"/CMake*
  env -u CXX -u CXXFLAGS cmake --preset "$1" >"build/$1.log" 2>&1 || { cat "build/$1.log" >&2; exit 1; }
}

# Whether this folder was moved or copied since it was configured. Ninja would go on in the old one.
is_elsewhere() { [[ ! $(sed -n 's/^CMAKE_HOME_DIRECTORY:INTERNAL=//p' "build/$1/CMakeCache.txt") -ef . ]]; }

# On a terminal Ninja keeps its progress in one line; elsewhere only errors are worth lines.
run_build() {
  if [[ -t 2 ]]; then
    cmake --build --preset "$1" --target "${@:2}" >&2
  else
    cmake --build --preset "$1" --target "${@:2}" -- --quiet 2>&1 | sed '/^-- /d; /^env CCACHE/d; /^ninja: no work/d' >&2
  fi
}

# Gives what root has built, such as after a sudo, to the owner of the folder, and lets the next start build.
hand_over() {
  ((EUID)) || [[ -O . ]] || chown -Rf --reference=. build/ || true
  exec 9<&-
}

# Builds the targets of a preset: build_game play poldra
build_game() {
  local preset=$1
  trap hand_over EXIT  # also when it fails or is interrupted
  mkdir -p "build/$preset" 2>/dev/null || true
  if [[ -r build/$preset ]]; then
    exec 9<"build/$preset"  # locked until hand_over, so that one start builds at a time
    if flock -n 9 2>/dev/null; (($? == 1)); then  # not every disk can lock
      say "another start is building the game, and this one waits for it" "игра уже собирается, этот запуск ждёт"
      flock -w 1800 9 || true
    fi
  fi
  # Root's own, after an installation for all. Whoever may not delete it may not build either, as told below.
  rm -f "build/$preset/install_manifest.txt" 2>/dev/null || true
  # The player's own files may be read-only, as ccache can make them: they are replaced, not written to.
  if [[ ! -w build/$preset ||
    -n $(find "build/$preset" ! -writable \( -type d -o ! -user "$EUID" \) -print -quit) ]]; then
    if [[ $preset == play && -x build/play/poldra ]]; then
      say "you can't write to all of $PWD/build, so the game isn't built anew and starts as it is" \
        "у вас нет права записи ко всем файлам в $PWD/build, поэтому игра не собирается заново и запускается как есть"
      hand_over
      return
    fi
    say "you can't write to $PWD/build, so only its owner can build the game" \
      "у вас нет права записи в $PWD/build, поэтому собрать игру может только владелец папки"
    exit 1
  fi
  install_packages "$preset"
  if [[ ! build/$preset/build.ninja -nt CMakePresets.json ]] || is_elsewhere "$preset"; then
    say "preparing the build" "подготовка к сборке"
    configure "$preset"
  fi
  [[ -s build/$preset/poldra ]] || rm -f "build/$preset/poldra"  # a power cut can leave it empty
  export NINJA_STATUS="building %f/%t " CMAKE_BUILD_PARALLEL_LEVEL=${CMAKE_BUILD_PARALLEL_LEVEL:-$(jobs_that_fit)}
  run_build "$@" && hand_over && return
  # The headers of new packages have old dates, so Ninja doesn't notice them.
  if [[ -e build/$preset.log && /var/lib/dpkg/status -nt build/$preset.log ]]; then
    say "packages have changed since the game was built, so all of it is built again" \
      "с прошлой сборки изменились пакеты, поэтому игра собирается заново"
    configure "$preset"
    run_build "$@" && hand_over && return
  fi
  say "the build failed. If you have changed nothing here, delete the folder build/ and try again" \
    "собрать игру не удалось. Если вы ничего здесь не меняли, удалите папку build/ и попробуйте снова"
  exit 1
}
