#!/usr/bin/env bash
# Builds and runs a program from tools/: ./tool perft "FEN" 5
set -euo pipefail
cd "$(dirname "$(realpath "$0")")"
source scripts/build.sh
name=${1:?Which tool? They stand in tools/}
shift
build release "$name"
exec "build/release/bin/$name" "$@"
