#!/bin/sh
# Tools to see and drive the game; without a word it says which there are. They are built when a source file has changed.
set -e
here=$PWD
cd "$(dirname "$0")"

program=$PWD/tools/Tool/bin/Release/net10.0/Lumora.Tool.dll

. tools/find-dotnet.sh
if [ ! -f "$program" ] || [ -n "$(find src tools/Tool Directory.Build.props Directory.Packages.props \( -name bin -o -name obj \) -prune -o -newer "$program" -print | head -n 1)" ]; then
    "$dotnet" build tools/Tool -c Release -v q --nologo -clp:ErrorsOnly >&2
    touch "$program"
fi
cd "$here"
exec "$dotnet" "$program" "$@"
