#!/bin/bash
# tools/build.sh PRESET [TARGET...]: installs what is missing, then builds. JOBS limits how many files at once.
# The code is 69 when something is missing and can't be installed.
set -euo pipefail
cd "$(dirname "$0")/.."
preset=$1
shift
tools/setup.sh || exit 69
log=build/$preset.log
mkdir -p build
if [ ! -f "build/$preset/build.ninja" ] || [ CMakePresets.json -nt "build/$preset/build.ninja" ]; then
  cmake --preset "$preset" >"$log" 2>&1 || { cat "$log" >&2; exit 1; }
fi
quiet=--quiet
[ -t 2 ] && quiet=
NINJA_STATUS="building %f/%t " ninja $quiet ${JOBS:+-j "$JOBS"} -C "build/$preset" "$@" >&2
