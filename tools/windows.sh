#!/bin/bash
# Plays a round with the program for Windows, under Wine, logs out, and visits a friend's game on Linux. Run it as ./tool windows; its
# pictures go to out/windows. It builds the last commit as a player might have it: with CRLF line ends, in a folder with such a name.
set -e
cd "$(dirname "$0")/.."
. tools/find-dotnet.sh

missing=()
for package in wine wine64 xvfb xauth libgl1 libgl1-mesa-dri; do
    dpkg -s "$package" >/dev/null 2>&1 || missing+=("$package")
done
if [ ${#missing[@]} -gt 0 ]; then
    [ "$(id -u)" = 0 ] || { echo "This needs: sudo apt-get install ${missing[*]}"; exit 1; }
    tools/install-packages.sh "${missing[@]}"
fi

out=$PWD/out/windows
game="$out/游戏 (2)"
[ -d "$game" ] || git clone -q --no-checkout . "$game"
sed 's/eol=lf/eol=crlf/' .gitattributes >"$game/.git/info/attributes"
git -C "$game" fetch -q "$PWD" HEAD
git -C "$game" checkout -q --force FETCH_HEAD
grep -q $'\r' "$game/src/Protocol/patterns.txt" || { echo "The checkout has no CRLF line ends."; exit 1; }

echo "Building the game for Windows…"
for project in src/Desktop tools/Tool; do
    "$dotnet" publish "$game/$project" -c Release -r win-x64 --self-contained -p:PublishDir=bin/windows/ -v q --nologo -clp:ErrorsOnly
done

# Outside the repository, since it links to the whole disk, which tools that search the repository would follow.
export WINEPREFIX=$(mktemp -d)
trap 'wineserver -k || true; rm -rf "$WINEPREFIX"' EXIT
export WINEDEBUG=-all LIBGL_ALWAYS_SOFTWARE=1 LC_ALL=C.UTF-8
# No questions about a browser engine, no window for a crash, and no gamepads: their library crashes when it is unloaded.
export WINEDLLOVERRIDES="mshtml=;winedbg.exe=d;xinput1_4="
export DOTNET_EnableWriteXorExecute=0 # Wine cannot map memory twice
# No sound. The display has no window manager that would tell Wine which window has the focus.
xvfb-run -a sh -c '
    wineboot -i && winecfg -v win10 &&
        wine reg add "HKCU\Software\Wine\Drivers" /v Audio /d "" && wine reg add "HKCU\Software\Wine\X11 Driver" /v UseTakeFocus /d N
' >/dev/null 2>&1

export program="$game/src/Desktop/bin/windows/Lumora.Desktop.exe"
export local_data="$WINEPREFIX/drive_c/users/$(id -un)/AppData/Local/Lumora"
windows_path() { echo "Z:${1//\//\\}"; }
DOTNET_STARTUP_HOOKS=$(windows_path "$game/tools/Tool/bin/windows/Lumora.Tool.dll") \
    xvfb-run -a -s "-screen 0 1920x1080x24" \
    wine "$program" plain-win --window --draw-every 1 --out "$(windows_path "$out/pictures")"

# Windows kills the game once it has answered the log-out. A database that was closed in time leaves no write-ahead log.
echo "Logging out…"
xvfb-run -a -s "-screen 0 1920x1080x24" bash -c '
    wine "$program" --profile log-out &
    profile=$local_data/log-out
    for _ in {1..60}; do [ -f "$profile/preferences.json" ] && break; sleep 1; done
    wineboot --end-session
    wait
    [ -f "$profile/server/players.db" ] && [ ! -e "$profile/server/players.db-wal" ]
' || { echo "The log-out killed the game before it had stored its state."; exit 1; }
echo "The game stored its state."

# Wine's command line stands for .NET, and ends as a game that has crashed.
mkdir -p "$game/.dotnet"
cp "$WINEPREFIX/drive_c/windows/system32/cmd.exe" "$game/.dotnet/dotnet.exe"
play() (cd "$game" && xvfb-run -a wine cmd /c play.cmd /c exit "$1" </dev/null >/dev/null 2>&1)
play 0 && ! play -1073741819 || { echo "play.cmd does not tell a crash from a success."; exit 1; }

# The same test in which two friends meet, but the guest's program is the one for Windows.
echo "Visiting a friend's game…"
cat >"$WINEPREFIX/guest" <<'END'
#!/bin/bash
rm -rf "$local_data"
ln -s "$XDG_DATA_HOME/Lumora" "$local_data"
export DOTNET_STARTUP_HOOKS=Z:${DOTNET_STARTUP_HOOKS//\//\\}
exec wine "$program" "${@:2}" # the first word is the program for Linux
END
chmod +x "$WINEPREFIX/guest"
GUEST_PROGRAM=$WINEPREFIX/guest ./test Friends_meet_by_a_copied_message
