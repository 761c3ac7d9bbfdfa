# Sourced by ./play, ./test and .ci/run, on Linux: installs the Debian packages that are missing, and says so.
# On other distributions, and where everything is there, it does nothing.

say() { printf '%s\n' "$*" >&2; }

need_dotnet() {
    dotnet --list-sdks 2>/dev/null | grep -qE '^(1[0-9]|[2-9][0-9])\.' && return
    say "The .NET 10 SDK is missing: https://dot.net"
    exit 1
}

# The letters of all five languages, and what reads them.
need_fonts() {
    fc-list 2>/dev/null | grep -q 'Noto Sans CJK' || need_packages libfontconfig1 fonts-noto-cjk
}

# need_packages PACKAGE...: asks for rights only when something is missing, and goes on without it when refused.
need_packages() {
    command -v apt-get >/dev/null 2>&1 || return 0
    local missing=() package
    for package in "$@"; do
        [ "$(dpkg-query -W -f '${db:Status-Status}' "$package" 2>/dev/null)" = installed ] || missing+=("$package")
    done
    [ ${#missing[@]} -eq 0 ] && return 0

    local apt=(env DEBIAN_FRONTEND=noninteractive apt-get -qq -o DPkg::Lock::Timeout=300)
    if [ "$(id -u)" -ne 0 ]; then
        if ! command -v sudo >/dev/null 2>&1; then
            say "Please install: ${missing[*]}"
            return 0
        fi
        apt=(sudo "${apt[@]}")
    fi
    say "Installing ${missing[*]}"
    local install=("${apt[@]}" install -y --no-install-recommends "${missing[@]}")
    "${install[@]}" >/dev/null 2>&1 || { "${apt[@]}" update && "${install[@]}"; } >/dev/null ||
        say "Please install: ${missing[*]}"
}

has_screen() {
    [ -n "${DISPLAY:-}" ] || [ -n "${WAYLAND_DISPLAY:-}" ]
}

# A screen that nobody sees, for DISPLAY; it lasts until "close_screen", also when Ctrl+C ends what is shown there.
open_screen() {
    need_packages xvfb
    local number
    number=$(mktemp)
    setsid Xvfb -displayfd 3 -screen 0 1280x720x24 3>"$number" >/dev/null 2>&1 &
    screen=$!
    until [ -s "$number" ]; do
        if ! kill -0 "$screen" 2>/dev/null; then
            say "There is no virtual screen either"
            rm -f "$number"
            return 1
        fi
        sleep 0.1
    done
    DISPLAY=:$(cat "$number")
    export DISPLAY
    unset WAYLAND_DISPLAY
    rm -f "$number"
}

close_screen() { kill "$screen" 2>/dev/null || true; }
