# For `play` and `test`, which source it. `top` is the project's folder.
top=$(cd "$(dirname "${BASH_SOURCE[0]}")/.." && pwd)

as_root() {
  if [ "$(id -u)" = 0 ]; then
    "$@"
  elif command -v sudo >/dev/null; then
    sudo "$@"
  else
    su -c "$(printf '%q ' "$@")"
  fi
}

# install_packages MORE...: those of tools/packages.txt and these, as far as they are missing. Without any it asks for no
# rights.
install_packages() {
  local missing
  missing=$(comm -13 <(dpkg-query -W -f '${db:Status-Status} ${Package}\n' | sed -n 's/^installed //p' | sort -u) \
    <(printf '%s\n' "$@" | sort -u "$top/tools/packages.txt" -))
  [ -n "$missing" ] || return 0
  echo "Installing:" $missing
  as_root apt-get update -q
  as_root env DEBIAN_FRONTEND=noninteractive apt-get install -y -q --no-install-recommends $missing
}

# How many compilers or tests may run at once: some take 1.1 GB, which not every machine has for each of its cores.
at_once() {
  local room cores
  room=$(awk '/^MemAvailable/ {print int($2 / 1.2e6)}' /proc/meminfo)
  cores=$(nproc)
  echo $((room < 1 ? 1 : room < cores ? room : cores))
}

# build CONFIGURATION TARGET...: anew where the project was copied or moved, for the old build knows it by its old place.
build() {
  local folder=$top/build/$1 place
  place=$(sed -n 's/^CMAKE_HOME_DIRECTORY:INTERNAL=//p' "$folder/CMakeCache.txt" 2>/dev/null) || true
  [ -f "$folder/build.ninja" ] && [ "$place" -ef "$top" ] || (cd "$top" && cmake --fresh --preset "$1" >/dev/null)
  (cd "$folder" && ninja -j "$(at_once)" "${@:2}")
}
