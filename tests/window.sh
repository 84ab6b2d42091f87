#!/usr/bin/env bash
# Plays on with a life in a real window, as on a desktop: minimises and covers it, makes it larger and closes it.
# Its workshops get ready meanwhile, and the desktop hears of that. Takes the game's program.
set -euo pipefail
game=$(realpath "$1")
here=$(mktemp -d)
life=$here/life
unset SDL_VIDEODRIVER
export SDL_AUDIODRIVER=dummy TZ=UTC LANG=en_US.UTF-8 LANGUAGE=en PATH=$here:$PATH

end() {
  local status=$?
  ((status)) && cat "$here"/*.log >&2
  kill -KILL ${played-} ${second-} 2>/dev/null || true # a game that hangs ignores other signals
  kill $(jobs -p) 2>/dev/null || true
  wait
  rm -rf "$here"
}
trap end EXIT

# Waits without a limit, which is up to whoever runs this script.
await() {
  echo "awaits $*" >&2
  until "$@" >/dev/null 2>&1; do
    kill -0 "$played" || return 1
    sleep 0.2
  done
}
# While the game rests, the notifications that it will show lie on the disk.
rests() { grep -q Title "$life/notifications.json"; }
plays() { ! rests; }
minimize() { xdotool windowminimize "$window" && rests; }
return_to_it() { xdotool windowmap "$window" windowactivate "$window" && plays; }
is_covered() { cover=$(xdotool getactivewindow) && [[ $cover != "$window" ]] && rests; }
answer() { ! kill -0 "$second" || { xdotool key --window "$cover" Return && false; }; }

# Whether the game is seen in the middle of this row of the screen: whatever else is there has few colours.
shows_game() {
  local colors
  colors=$(tail -c $((4 * (1920 * (1200 - $1) - 800))) "$here/Xvfb_screen0" | od -An -v -tx4 -w4 -N1280 | sort -u | wc -l)
  ((colors > 30))
}
hides_game() { ! shows_game "$1"; }
seconds_of_work() { ps -o cputimes= -p "$played"; }

cat >"$here/notify-send" <<END
#!/bin/sh
echo "\$*" >>"$here/notes"
END
chmod +x "$here/notify-send"

# Tomorrow's work begins anew when the clock is set back, so all these begin when the window opens. The first takes
# twenty seconds and the last ten minutes: however long the game loads, one of them is ready soon afterwards.
workshops=(Campfire Sawmill ArmsWorkbench Stove EngineerTable)
tomorrow=$(($(date +%s) / 3600 + 24 - $(date -d '2026-05-05 09:00 UTC' +%s) / 3600))
cat >"$here/life.play" <<END
scene Game
wait 1
taught 1
hungry 36000 100
$(printf 'build %s 0 3\n' "${workshops[@]}")
wait 1
clock $tomorrow
wait 1
$(printf 'produce %s\n' "${workshops[@]}")
wait 1
END
"$game" --offscreen --data "$life" --script "$here/life.play" >"$here/life.log" 2>&1

rm "$life/log.txt" "$life/notifications.json"

mkfifo "$here/display"
Xvfb -displayfd 3 -screen 0 1920x1200x24 -fbdir "$here" 3<>"$here/display" >"$here/server.log" 2>&1 &
read -r number <"$here/display"
export DISPLAY=:$number
# A window that opens while the window manager still starts may never appear, and its program waits for ever.
openbox --startup "touch '$here/managed'" >"$here/manager.log" 2>&1 &
until [[ -e $here/managed ]]; do sleep 0.1; done

# Without a graphics driver the game names the package that is missing.
LIBGL_DRIVERS_PATH=/nonexistent "$game" --data "$here/blind" >"$here/blind.log" 2>&1 &
played=$!
await grep -q libgl1-mesa-dri "$here/blind.log"
kill "$played"
wait "$played" || true

"$game" --data "$life" --scene Game >"$here/game.log" 2>&1 &
played=$!
await xdotool search --onlyvisible --name '^Poldra$'
window=$(xdotool search --onlyvisible --name '^Poldra$')
await grep -q "Video preload OK" "$life/log.txt"

await minimize
begun=$SECONDS work=$(seconds_of_work)
await grep -q -E "Campfire|Sawmill|Workbench|Stove|Table" "$here/notes"
(($(seconds_of_work) - work <= 5 + (SECONDS - begun) / 2)) # a game that went on playing would use much more
await return_to_it

# A second game shows a window that tells that one is running already. The first game draws again what that window has
# covered, and later what a larger window adds.
"$game" --data "$life" >"$here/second.log" 2>&1 &
second=$!
await is_covered
await hides_game 612
xdotool windowmove "$cover" 0 0
await shows_game 612
await hides_game 1125
xdotool windowsize "$window" 1600 1000
await shows_game 1125
rests
await answer
await plays

while kill -0 "$played" 2>/dev/null; do
  xdotool key --clearmodifiers alt+F4
  sleep 1
done
wait "$played"
grep -q '"Width": *1600' "$life/window.json"
! grep -q -i -e "exception" "$here/game.log"
