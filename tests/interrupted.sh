#!/bin/sh
# The host program leaves nothing behind when it is told to end, also once it has used the database engine, which catches
# signals itself, and when nobody takes its pages: interrupted.sh HOST FILE.print
set -e
folder=$(mktemp -d)
trap 'rm -r "$folder"' EXIT
export TMPDIR="$folder"
mkfifo "$folder/next.print"
for signal in 1 2 15; do
  env --default-signal=HUP "$1" check "$2" "$folder/next.print" &
  exec 3> "$folder/next.print"  # waits until the host has printed the first file and reads this one
  kill -$signal $!
  code=0
  wait $! || code=$?
  exec 3>&-
  [ $code -eq $((128 + signal)) ]
  [ "$(ls "$folder")" = next.print ]
done
code=0
"$1" print "$2" > /dev/full 2> "$folder/said" || code=$?
[ $code -eq 1 ]
grep -q "can't be written" "$folder/said"
rm "$folder/said"
[ "$(ls "$folder")" = next.print ]
