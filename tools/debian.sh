# Sourced by scripts that need a certain version of Debian, whatever the machine runs.
source "$(dirname "${BASH_SOURCE[0]}")/build.sh"
export PATH=$PATH:/usr/sbin  # `su` keeps the user's, which lacks `debootstrap` and `chroot`

# run_on_debian VERSION COMMAND: installs a Debian in /var/tmp, such as `bookworm` or `testing`, and runs the command there
# on a fresh clone of the last commit. `system` is its folder, which is removed when the script ends.
run_on_debian() {
  install_packages debootstrap git
  system=$(mktemp -d -p /var/tmp)
  chmod 755 "$system"  # apt-get downloads packages as another user
  trap 'as_root rm -rf "$system"' EXIT
  as_root debootstrap --variant=minbase --include=ca-certificates,git "$1" "$system"
  git clone --quiet "$top" "$system/tmp/game"

  # The mounts disappear together with the shell that `unshare` starts.
  as_root unshare --mount bash -euc '
    mount -t proc proc "$0/proc"
    mount --rbind /dev "$0/dev"
    exec chroot "$0" bash -euc "
      chown -R root /tmp/game  # otherwise, git refuses to name the commit
      cd /tmp/game
      $1"' "$system" "$2"
}
