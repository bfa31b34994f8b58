#!/usr/bin/env bash
# tools/release.sh DIR: tests the last commit and installs it in the folder DIR, ready to be handed out. All of this
# happens in a Debian 12 of its own, which is removed afterwards. Games that are built on Debian 13 don't start on 12,
# because they need a newer C library.
set -euo pipefail
source "$(dirname "$0")/build.sh"
export PATH=$PATH:/usr/sbin  # `su` keeps the user's, which lacks `debootstrap` and `chroot`
mkdir -p "$1"

install_packages debootstrap git
system=$(mktemp -d -p /var/tmp)
chmod 755 "$system"  # apt-get downloads packages as another user
trap 'as_root rm -rf "$system"' EXIT
as_root debootstrap --variant=minbase --include=ca-certificates,git bookworm "$system"
git clone --quiet "$top" "$system/tmp/game"

# The mounts disappear together with the shell that `unshare` starts.
as_root unshare --mount bash -euc '
  mount -t proc proc "$0/proc"
  mount --rbind /dev "$0/dev"
  exec chroot "$0" bash -euc "
    chown -R root /tmp/game  # otherwise, git refuses to name the commit
    cd /tmp/game
    .ci/run
    cmake --install build/release --prefix /tmp/copy"' "$system"
cp -r "$system/tmp/copy/." "$1"
