# Sourced by ./play and ./test: what a fresh machine lacks is installed, then built.

packages=(
  build-essential cmake ninja-build pkg-config ccache mold clang-format ca-certificates
  libsdl2-dev libsdl2-mixer-dev libgles-dev libegl-dev libgl1-mesa-dri libcurl4-openssl-dev
  libfreetype-dev libpng-dev libjpeg-dev libturbojpeg0-dev zlib1g-dev libzstd-dev
  libtinyxml2-dev nlohmann-json3-dev libssl-dev libsecret-1-dev librsvg2-dev libgtest-dev
  libbenchmark-dev
  fonts-lxgw-wenkai fonts-smiley-sans fonts-noto-color-emoji woff2 xdg-utils python3
)
command -v npm >/dev/null || packages+=(npm)

say() { printf '\033[1m%s\033[0m\n' "$*"; }
give_up() {
  printf '%s\n' "$*" >&2
  exit 1
}

install_packages() {
  local missing=()
  local installed
  installed=$(dpkg-query -W -f '${Package} ${db:Status-Abbrev}\n' 2>/dev/null |
    sed -n 's/^\(.*\) ii *$/\1/p') || give_up "This needs Debian's dpkg to see what is installed."
  for package in "${packages[@]}"; do
    grep -qxF "$package" <<<"$installed" || missing+=("$package")
  done
  [ ${#missing[@]} -eq 0 ] && return
  local install="apt-get install --no-install-recommends ${missing[*]}"
  local as_root=()
  if [ "$(id -u)" -ne 0 ]; then
    command -v sudo >/dev/null ||
      give_up "Some packages are missing, and there is no sudo. As root: apt-get update && $install"
    as_root=(sudo)
  fi
  say "Installing ${#missing[@]} packages: ${missing[*]}"
  { "${as_root[@]}" apt-get update -qq &&
    "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive $install -y -qq >/dev/null; } ||
    give_up "The packages could not be installed. As root: apt-get update && $install"
}

# build PRESET [TARGET...]
build() {
  local preset=$1
  shift
  local folder=build
  [ "$preset" = release ] || folder=build/$preset
  # After the project was moved or copied, everything in there still points to its old place.
  local place
  place=$(sed -n 's/^CMAKE_HOME_DIRECTORY:INTERNAL=//p' "$folder/CMakeCache.txt" 2>/dev/null || true)
  [ -z "$place" ] || [ "$place" -ef . ] || rm -rf "$folder"
  if [ ! -f "$folder/build.ninja" ]; then
    mkdir -p build
    cmake --preset "$preset" >build/configure.log 2>&1 || { cat build/configure.log >&2; exit 1; }
  fi
  cmake --build --preset "$preset" ${1:+--target "$@"}
}
