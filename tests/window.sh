#!/usr/bin/env bash
# Plays on with a life in a real window, as on a desktop: minimises and covers it, makes it larger and closes it.
# Its furnace is ready meanwhile, and the desktop hears of that. Takes the game's program.
set -euo pipefail
game=$(realpath "$1")
here=$(mktemp -d)
life=$here/life
unset SDL_VIDEODRIVER
export SDL_AUDIODRIVER=dummy TZ=UTC PATH=$here:$PATH

end() {
  local status=$?
  ((status)) && cat "$here"/*.log >&2
  kill $(jobs -p) 2>/dev/null || true
  wait
  rm -rf "$here"
}
trap end EXIT

# However long it takes: whoever runs this has an end to his patience.
await() {
  echo "awaits $*" >&2
  until "$@" >/dev/null 2>&1; do
    kill -0 "$played" || return 1
    sleep 0.2
  done
}
rests() { grep -q Title "$life/notifications.json"; }
plays() { ! rests; }
minimize() { xdotool windowminimize "$window" && rests; }
return_to_it() { xdotool windowmap "$window" windowactivate "$window" && plays; }
has_size() { xdotool getwindowgeometry "$window" | grep -q "Geometry: $1"; }

cat >"$here/notify-send" <<END
#!/bin/sh
echo "\$*" >>"$here/notes"
END
chmod +x "$here/notify-send"

# Tomorrow's work begins anew when the clock is set back, so the furnace takes its two minutes from the start on.
tomorrow=$(($(date +%s) / 3600 + 24 - $(date -d '2026-05-05 09:00 UTC' +%s) / 3600))
cat >"$here/life.play" <<END
scene Game
wait 1
taught 1
hungry 36000 100
build Furnace 0 3
wait 1
clock $tomorrow
wait 1
produce Furnace
wait 1
END
"$game" --offscreen --data "$life" --script "$here/life.play" >"$here/life.log" 2>&1

rm "$life/log.txt" "$life/notifications.json"

mkfifo "$here/display"
Xvfb -displayfd 3 -screen 0 1920x1200x24 3<>"$here/display" >"$here/server.log" 2>&1 &
read -r number <"$here/display"
export DISPLAY=:$number
openbox >"$here/manager.log" 2>&1 &

"$game" --data "$life" --scene Game >"$here/game.log" 2>&1 &
played=$!
await xdotool search --onlyvisible --name '^Poldra$'
window=$(xdotool search --onlyvisible --name '^Poldra$')
await grep -q "Video preload OK" "$life/log.txt"

# What it will tell the desktop lies on the disk as long as it rests.
await minimize
await grep -q Furnace "$here/notes"
await return_to_it

# A second game tells that there is one already, in front of it.
"$game" --data "$life" >"$here/second.log" 2>&1 &
await rests
xdotool key Return
await plays

xdotool windowsize "$window" 900 600
await has_size 900x600
xdotool key --clearmodifiers alt+F4
wait "$played"
grep -q '"Width": *900' "$life/window.json"
! grep -q -i -e "exception" "$here/game.log"
