#!/bin/sh
# Fetches the role-playing icons (npm package rpg-awesome) into build/fonts, where the program finds them. Run it from
# anywhere; it does nothing when they are there. Needs npm.
set -eu
cd "$(dirname "$0")/.."
to=build/fonts
[ -s "$to/rpgawesome-webfont.ttf" ] && [ -s "$to/rpg-awesome.css" ] && exit 0
command -v npm >/dev/null || { echo "tools/fonts.sh: npm is missing, so there are no role-playing icons" >&2; exit 1; }
mkdir -p "$to"
work=$(mktemp -d "$to/fetch.XXXXXX")
trap 'rm -rf "$work"' EXIT
(cd "$work" && npm pack --silent rpg-awesome@0.2.0 >/dev/null && tar xzf rpg-awesome-*.tgz) ||
    { echo "tools/fonts.sh: can't fetch the npm package rpg-awesome" >&2; exit 1; }
cp "$work/package/LICENSE.md" "$to/rpg-awesome.LICENSE.md"
cp "$work/package/css/rpg-awesome.css" "$to/"
mv "$work/package/fonts/rpgawesome-webfont.ttf" "$to/"
