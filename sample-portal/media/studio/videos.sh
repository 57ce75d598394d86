#!/bin/sh
# Renders the short videos that the sample videos and cameras show. Needs blender and ffmpeg; takes an hour or so.
set -eu
cd "$(dirname "$0")"
raw=${1:-/tmp/videos}
clips=../../clips
mkdir -p "$raw"
export PYTHONDONTWRITEBYTECODE=1
for name in yard road fire; do
  blender -b -P videos.py -- "$raw" "$name"
  seconds=$(($(ls "$raw/$name"-*.png | wc -l) / 8))
  # Adds frames in between: moving things are interpolated, flickering light is blended. Road and fire can be repeated without a break.
  case $name in
    yard) rounds=0 between=mci:mc_mode=aobmc:vsbmc=1 ;;
    road) rounds=1 between=mci:mc_mode=aobmc:vsbmc=1 ;;
    fire) rounds=1 between=blend ;;
  esac
  ffmpeg -v error -y -framerate 8 -stream_loop $rounds -i "$raw/$name-%03d.png" -t "$seconds" \
    -vf "nlmeans=s=2.5:p=5:r=9,minterpolate=fps=25:mi_mode=$between" \
    -c:v libx264 -profile:v main -bf 0 -crf 31 -preset veryslow -pix_fmt yuv420p -movflags +faststart "$clips/$name.mp4"
  ffmpeg -v error -y -ss 1 -i "$clips/$name.mp4" -frames:v 1 -update 1 -q:v 6 "$clips/$name.jpg"
done
ffmpeg -v error -y -i "$clips/road.mp4" -c copy -f mpegts "$clips/road.stream"
