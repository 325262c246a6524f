# Sourced by the scripts at the root: sets $dotnet to an SDK of version 10, and fetches one when there is none.

has_sdk() { "$1" --list-sdks 2>/dev/null | grep -q '^10\.'; }

find_dotnet() {
    for candidate in dotnet "$PWD/.dotnet/dotnet" "$HOME/.dotnet/dotnet"; do
        if has_sdk "$candidate"; then
            dotnet=$candidate
            return
        fi
    done
    echo "Installing the .NET 10 SDK into .dotnet (once, about 250 MB)…"
    script=$(mktemp)
    trap 'rm -f "$script"' EXIT
    if command -v curl >/dev/null; then curl -fsSL https://dot.net/v1/dotnet-install.sh -o "$script"
    elif command -v wget >/dev/null; then wget -qO "$script" https://dot.net/v1/dotnet-install.sh
    else
        echo "Please install the .NET 10 SDK, or curl so that this script can." >&2
        exit 1
    fi
    bash "$script" --channel 10.0 --install-dir "$PWD/.dotnet" --no-path
    rm -f "$script"
    dotnet=$PWD/.dotnet/dotnet
}

find_dotnet
export DOTNET_CLI_TELEMETRY_OPTOUT=1 DOTNET_NOLOGO=1
