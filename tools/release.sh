#!/usr/bin/env bash
# tools/release.sh DIR: tests the last commit and installs it in the folder DIR, ready to be handed out. All of this
# happens in a Debian 12 of its own. Games that are built on Debian 13 don't start on 12, because they need a newer C
# library.
set -euo pipefail
source "$(dirname "$0")/debian.sh"

mkdir -p "$1"
run_on_debian bookworm '.ci/run && cmake --install build/release --prefix /tmp/copy'
cp -r "$system/tmp/copy/." "$1"
