# Sourced by `play` and `test`. `top` is the project's folder.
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

# take_turn: waits until no other `play` or `test` is installing packages or building. All build folders share
# build/content, so two builds at the same time would damage it. Call it in a subshell, which ends the turn when it exits.
take_turn() {
  mkdir -p "$top/build"
  exec 9>"$top/build/lock"
  flock --nonblock 9 && return
  echo "Waiting until another ./play or ./test has finished building ..."
  flock 9
}

# install_packages MORE...: installs the packages in tools/packages.txt and those given, if they are missing. Only asks
# for root rights if there is something to install. Systems without Debian's package tools only get a list.
install_packages() (
  take_turn
  needed=$(printf '%s\n' "$@" | sort -u "$top/tools/packages.txt" -)
  if ! { command -v dpkg-query && command -v apt-get; } >/dev/null; then
    echo "Can't install packages without apt-get. The build needs the equivalents of these Debian packages:" $needed >&2
    exit
  fi
  missing=$(comm -13 <(dpkg-query -W -f '${db:Status-Status} ${Package}\n' | sed -n 's/^installed //p' | sort -u) \
    <(echo "$needed"))
  [ -n "$missing" ] || exit 0
  echo "Installing:" $missing
  as_root apt-get update -q
  as_root env DEBIAN_FRONTEND=noninteractive apt-get install -y -q --no-install-recommends $missing
)

# Prints how many compilers or tests may run in parallel. Some need 1.1 GB, which not every machine has for each core.
parallel_jobs() {
  local fitting cores
  fitting=$(awk '/^MemAvailable/ {print int($2 / 1.2e6)}' /proc/meminfo)
  cores=$(nproc)
  echo $((fitting < 1 ? 1 : fitting < cores ? fitting : cores))
}

# build CONFIGURATION TARGET...: configures again if the project was copied or moved, because the build folder contains
# the old path.
build() (
  take_turn
  folder=$top/build/$1
  source=$(sed -n 's/^CMAKE_HOME_DIRECTORY:INTERNAL=//p' "$folder/CMakeCache.txt" 2>/dev/null) || true
  [ -f "$folder/build.ninja" ] && [ "$source" -ef "$top" ] || (cd "$top" && cmake --fresh --preset "$1" >/dev/null)
  cd "$folder"
  ninja -j "$(parallel_jobs)" "${@:2}"
)
