# Sourced by play, check and bench: installs what they need and the machine lacks.

# file or command to look for | Debian package | what it is for
needs='
libEGL.so.1|libegl1|drawing
libGL.so.1|libgl1|drawing
swrast_dri.so|libgl1-mesa-dri|drawing
wqy-microhei.ttc|fonts-wqy-microhei|Chinese texts
libluajit-5.1.so.2|libluajit-5.1-2|the game scripts
lpeg.so|lua-lpeg|the game scripts
ffmpeg|ffmpeg|the movies
'
test_needs='
Xvfb|xvfb|the tour in a real window, which gets a screen of its own
xdotool|xdotool|the mouse and the keys of that screen
'

is_there() {
  command -v "$1" >/dev/null && return
  local place
  for place in /usr/lib/*-linux-gnu /usr/lib/*-linux-gnu/dri /usr/lib/*-linux-gnu/lua/5.1 /usr/share/fonts/truetype/wqy; do
    [ -e "$place/$1" ] && return
  done
  return 1
}

# "set_up tests" brings what only the tests need, too.
set_up() {
  if ! command -v dotnet >/dev/null || ! dotnet --list-sdks | grep -q '^10\.'; then
    echo "The .NET 10 SDK is missing: install it from your system's packages (dotnet-sdk-10.0) and start again." >&2
    exit 1
  fi
  local wanted=$needs missing=() file package purpose as_root=
  [ "${1:-}" != tests ] || wanted+=$test_needs
  while IFS='|' read -r file package purpose; do
    [ -z "$file" ] || is_there "$file" || { missing+=("$package"); echo "Missing: $package, for $purpose."; }
  done <<<"$wanted"
  if [ ${#missing[@]} -gt 0 ]; then
    if [ "$(id -u)" != 0 ]; then
      as_root=sudo
      echo "Installing these needs the administrator's rights."
    fi
    $as_root apt-get update -qq
    DEBIAN_FRONTEND=noninteractive $as_root apt-get install -y -qq --no-install-recommends "${missing[@]}" >/dev/null
  fi
}
