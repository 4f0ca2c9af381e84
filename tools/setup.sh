#!/bin/bash
# Installs what building and playing need, on Debian 12 or 13, as root or with sudo. Quick when all is there.
# Arguments are further packages.
set -euo pipefail

packages=(
  # tools
  g++ cmake ninja-build pkg-config ccache mold ca-certificates clang-format-19 python3 elfutils
  # libraries
  libsdl2-dev libepoxy-dev libglm-dev libfreetype-dev libbullet-dev librecast-dev libpugixml-dev
  nlohmann-json3-dev libcurl4-openssl-dev zlib1g-dev liblzma-dev nettle-dev libpng-dev libgtest-dev libbenchmark-dev
  libminizip-dev libsndfile1-dev
  # drawing without a graphics card, and fonts
  libgl1-mesa-dri libegl1 fonts-wqy-microhei fonts-materialdesignicons-webfont
  # a frame round the window on a Wayland desktop
  libdecor-0-plugin-1-cairo
  "$@"
)

missing=()
installed=$(dpkg-query -W -f='${db:Status-Status} ${Package}\n' "${packages[@]}" 2>/dev/null | sed -n 's/^installed //p' || true)
for package in "${packages[@]}"; do
  grep -qxF "$package" <<<"$installed" || missing+=("$package")
done

if [ ${#missing[@]} -gt 0 ]; then
  echo "Installing: ${missing[*]}" >&2
  as_root=()
  if [ "$(id -u)" -ne 0 ]; then
    command -v sudo >/dev/null || { echo "Run this as root, or install by hand: apt-get install ${missing[*]}" >&2; exit 1; }
    as_root=(sudo)
  fi
  "${as_root[@]}" apt-get update -q >&2
  "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -qy --no-install-recommends -o Dpkg::Options::=--force-unsafe-io "${missing[@]}" >&2
fi
