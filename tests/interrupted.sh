#!/bin/sh
# The host program ends at once when it is told to, also once it has used the database engine, which catches signals
# itself: interrupted.sh HOST FILE.print
set -e
folder=$(mktemp -d)
trap 'rm -r "$folder"' EXIT
export TMPDIR="$folder"
mkfifo "$folder/next.print"
for signal in 2 15; do
  "$1" check "$2" "$folder/next.print" &
  exec 3> "$folder/next.print"  # waits until the host has printed the first file and reads this one
  kill -$signal $!
  code=0
  wait $! || code=$?
  exec 3>&-
  [ $code -eq $((128 + signal)) ]
  [ "$(ls "$folder")" = next.print ]
done
