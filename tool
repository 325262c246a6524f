#!/bin/sh
# Tools to see and drive the game; without a word it says which there are. They are built when a source file has changed.
set -e
# The players' own time, unless the caller says otherwise: elsewhere their day does not end at midnight.
export TZ=${TZ:-Asia/Shanghai}
here=$PWD
cd "$(dirname "$0")"

[ "$1" = windows ] && exec tools/windows.sh

# The build that the tests use, so that a change is compiled once. Only measurements need the optimised one.
configuration=Debug
[ "$1" = bench ] && configuration=Release
folder=$PWD/tools/Tool/bin/$configuration/net10.0
stamp=$folder/.built

# True when one of the files, or of those that find's further arguments select, is newer than the last build from here.
changed() {
    [ ! -f "$stamp" ] ||
        [ -n "$(find src tools/Tool Directory.* \( -name bin -o -name obj \) -prune -o -newer "$stamp" "$@" -print | head -n 1)" ]
}

. tools/find-dotnet.sh
[ "$1" = dotnet ] && shift && exec "$dotnet" "$@"
if changed; then
    restore=--no-restore
    changed \( -name '*.csproj' -o -name '*.props' \) && restore=
    # Stamped with the start of the build: a file saved while it runs counts as changed.
    mkdir -p "$folder"
    touch "$stamp.next"
    "$dotnet" build tools/Tool -c $configuration $restore -v q --nologo -clp:ErrorsOnly >&2
    touch -r "$stamp.next" "$stamp"
fi
cd "$here"
exec "$dotnet" "$folder/Lumora.Tool.dll" "$@"
