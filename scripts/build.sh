# Installs missing packages and builds, for ./play, ./test, ./tool and others. Source it from the project's folder.

install_packages() {
  # After a plain su, the PATH of root lacks the folders of the installation tools.
  local missing PATH=$PATH:/usr/sbin:/sbin
  missing=$(comm -23 <(printf '%s\n' "$@" | sort) <(dpkg-query -W -f '${db:Status-Abbrev}${Package}\n' 2>/dev/null | sed -n 's/^ii //p' | sort))
  [ -z "$missing" ] && return
  local root=()
  [ "$(id -u)" = 0 ] || root=(sudo)
  if [ "$(id -u)" = 0 ] || command -v sudo >/dev/null; then
    echo "Installing the Debian packages this needs:" $missing >&2
    # One of several sources may be missing, such as the installation disc.
    "${root[@]}" apt-get update -qq || true
    "${root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends $missing >&2 && return
  fi
  echo "Some Debian packages are missing. Run: su - -c 'apt-get install --no-install-recommends ${missing//$'\n'/ }'" >&2
  exit 1
}

# Configures a new build, and also one that was moved or copied with the project, as it still refers to the old folder.
# Warnings stop CI, but not players with a compiler that has not been tested.
configure() {
  grep -qsxF "CMAKE_HOME_DIRECTORY:INTERNAL=$PWD" "build/$1/CMakeCache.txt" && [ -f "build/$1/build.ninja" ] ||
    cmake --fresh --preset "$1" ${CI:+-DCMAKE_COMPILE_WARNING_AS_ERROR=ON} >&2
}

# build PRESET TARGET...
build() {
  local preset=$1
  shift
  # Files with a date in the future, for example after the clock was set back, would be built again and again.
  find . \( -path ./build -o -path ./.git \) -prune -o -type f -newermt now -exec touch {} + || true
  install_packages $(< packages.txt) $([ "$preset" != clang ] || echo clang)
  configure "$preset" && cmake --build --preset "$preset" --target "$@" >&2 && return
  if [ -n "$(find . ! -user "$(id -u)" ! -writable -print -quit)" ]; then
    echo "Parts of this folder belong to somebody else, as after \"sudo ./play\". Make them yours, and try again:" >&2
    echo "sudo chown -R $(id -un) ${PWD@Q}" >&2
  fi
  exit 1
}
