#!/bin/sh
# Takes the photographs and makes them small. Needs blender and ffmpeg; takes an hour or two.
set -eu
cd "$(dirname "$0")"
raw=${1:-/tmp/photographs}
mkdir -p "$raw" ../photographs
export PYTHONDONTWRITEBYTECODE=1
blender -b -P heaps.py -- "$raw"
blender -b -P scenes.py -- "$raw" square
blender -b -P scenes.py -- "$raw" wide loader-1 lorry-1 mine-1 yard-2 fire-1 heap-1
for picture in "$raw"/*.png; do
  name=$(basename "$picture" .png)
  # Coal hides the grain of a short exposure; painted steel and concrete show it.
  case $name in
    lump* | seed* | raw* | powder* | coking* | slime* | gangue* | semicoke* | *heap*) smooth=null ;;
    *) smooth=nlmeans=s=2.5:p=5:r=11 ;;
  esac
  small="../photographs/$name.webp"
  ffmpeg -v error -y -i "$picture" -vf "$smooth" -c:v libwebp -quality 48 -compression_level 6 "$small"
  # Fine grains cost many bytes and little is lost without them.
  if [ "$(wc -c < "$small")" -gt 38000 ]; then
    ffmpeg -v error -y -i "$picture" -vf "scale=400:-1:flags=area" -c:v libwebp -quality 26 -compression_level 6 "$small"
  fi
done
