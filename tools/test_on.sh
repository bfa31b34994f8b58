#!/usr/bin/env bash
# tools/test_on.sh VERSION: runs ./test on the last commit in another version of Debian, such as `testing`, the next one.
# It is installed in /var/tmp for that, and removed afterwards.
set -euo pipefail
source "$(dirname "$0")/debian.sh"

run_on_debian "$1" ./test
