#!/bin/sh
# Renders the photographs and compresses them. Needs blender and ffmpeg; takes an hour or two.
set -eu
cd "$(dirname "$0")"
raw=${1:-/tmp/photographs}
mkdir -p "$raw" ../photographs
export PYTHONDONTWRITEBYTECODE=1
blender -b -P heaps.py -- "$raw"
blender -b -P scenes.py -- "$raw" square
blender -b -P scenes.py -- "$raw" wide loader-1 truck-1 mine-1 yard-2 fire-1 heap-1
for picture in "$raw"/*.png; do
  name=$(basename "$picture" .png)
  # Quick rendering leaves noise. Coal hides it, but painted steel and concrete show it, so those pictures are smoothed.
  case $name in
    lump* | seed* | raw* | powder* | coking* | slime* | gangue* | semicoke* | *heap*) smooth=null ;;
    *) smooth=nlmeans=s=2.5:p=5:r=11 ;;
  esac
  small="../photographs/$name.webp"
  ffmpeg -v error -y -i "$picture" -vf "$smooth" -c:v libwebp -quality 48 -compression_level 6 "$small"
  # Pictures of fine coal become large files, and lose little at a lower resolution.
  if [ "$(wc -c < "$small")" -gt 38000 ]; then
    ffmpeg -v error -y -i "$picture" -vf "scale=400:-1:flags=area" -c:v libwebp -quality 26 -compression_level 6 "$small"
  fi
done
