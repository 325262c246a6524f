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
    elif command -v wget >/dev/null; then wget -nv -O "$script" https://dot.net/v1/dotnet-install.sh
    else
        echo "Please install the .NET 10 SDK, or curl so that this script can." >&2
        exit 1
    fi && bash "$script" --channel 10.0 --install-dir "$PWD/.dotnet" --no-path && has_sdk "$PWD/.dotnet/dotnet" || {
        echo "The .NET 10 SDK could not be fetched. Please try again once dot.net can be reached, or install it by hand." >&2
        exit 1
    }
    rm -f "$script"
    dotnet=$PWD/.dotnet/dotnet
}

find_dotnet
# Without the system's languages, for which the SDK would need a library (ICU) that a fresh system may lack.
export DOTNET_CLI_TELEMETRY_OPTOUT=1 DOTNET_NOLOGO=1 DOTNET_SYSTEM_GLOBALIZATION_INVARIANT=1
# The SDK keeps files there, and says in a hundred lines when it cannot.
mkdir -p "$HOME/.nuget/NuGet" || exit 1
