# Shared by ./play, ./test and ./tool: installs what is missing and builds. Source it from the project's folder.

install_packages() {
  local missing
  missing=$(comm -23 <(printf '%s\n' "$@" | sort) <(dpkg-query -W -f '${db:Status-Abbrev}${Package}\n' 2>/dev/null | sed -n 's/^ii //p' | sort))
  [ -z "$missing" ] && return
  local root=()
  [ "$(id -u)" = 0 ] || root=(sudo)
  echo "Installing the Debian packages this needs:" $missing >&2
  "${root[@]}" apt-get update -qq
  DEBIAN_FRONTEND=noninteractive "${root[@]}" apt-get install -y -qq --no-install-recommends $missing >&2
}

# build PRESET TARGET...
build() {
  local preset=$1
  shift
  install_packages $(< packages.txt)
  [ -f "build/$preset/build.ninja" ] || cmake --preset "$preset" >&2
  cmake --build --preset "$preset" --target "$@" >&2
}
