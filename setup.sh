#!/usr/bin/env bash
# Installs what the suite needs to build, to run and to be tested. Debian 12; does nothing when all is there.
set -euo pipefail

packages=(
  g++ cmake ninja-build
  qt6-base-dev libxcb1-dev libgtest-dev libbenchmark-dev
  fonts-ipafont-gothic fonts-ipafont-mincho
  poppler-utils
)
installed() { dpkg-query -W -f='${Status}' "$1" 2>/dev/null | grep -q 'ok installed'; }
if installed fcitx5; then packages+=(fcitx5-frontend-qt6); fi  # else no Japanese can be typed with that input method
missing=()
for package in "${packages[@]}"; do
  installed "$package" || missing+=("$package")
done
[ ${#missing[@]} -eq 0 ] && exit 0

echo "Installing: ${missing[*]}"
if ! command -v apt-get >/dev/null; then
  echo "This machine has no apt-get: please install ${missing[*]} and start again." >&2
  exit 1
fi
as_root=()
if [ "$(id -u)" -ne 0 ]; then
  command -v sudo >/dev/null || { echo "Installing needs root: please install ${missing[*]} and start again." >&2; exit 1; }
  as_root=(sudo)
fi
log=$(mktemp)
trap 'rm -f "$log"' EXIT
if ! { "${as_root[@]}" apt-get update && "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y --no-install-recommends "${missing[@]}"; } >"$log" 2>&1; then
  tail -n 5 "$log" >&2
  echo "These packages could not be installed: ${missing[*]}." >&2
  exit 1
fi
