# Shared by ./run and ./test: installs the required system packages, except the .NET SDK.

# install_missing NAME... : installs missing Debian packages, or prints their names if that is not permitted.
install_missing() {
  local missing=() name
  command -v dpkg-query >/dev/null || return 0
  for name in "$@"; do
    dpkg-query -W -f='${Status}' "$name" 2>/dev/null | grep -q 'ok installed' || missing+=("$name")
  done
  [ ${#missing[@]} -eq 0 ] && return 0

  local sudo=()
  if [ "$(id -u)" -ne 0 ]; then
    if ! command -v sudo >/dev/null || ! sudo -n true 2>/dev/null; then
      echo "Missing system packages. Please run: sudo apt-get install ${missing[*]}" >&2
      return 1
    fi
    sudo=(sudo -n)
  fi
  echo "Installing system packages: ${missing[*]}" >&2
  local log
  log=$(mktemp)
  if ! { "${sudo[@]}" apt-get update && DEBIAN_FRONTEND=noninteractive "${sudo[@]}" apt-get install -y --no-install-recommends "${missing[@]}"; } >"$log" 2>&1; then
    tail -n 5 "$log" >&2
    echo "Could not install: ${missing[*]}" >&2
    rm -f "$log"
    return 1
  fi
  rm -f "$log"
}

need_dotnet() {
  if ! command -v dotnet >/dev/null; then
    echo "The .NET 10 SDK is missing: https://dotnet.microsoft.com/download" >&2
    exit 1
  fi
  # The first build downloads fonts with npm.
  [ -f artifacts/fonts/stamp ] || command -v npm >/dev/null || install_missing npm || true
}

graphics_packages=(libegl1 libegl-mesa0 libgl1 libglx-mesa0 libgl1-mesa-dri libx11-6 libxext6 libxrandr2 libxcursor1 libxfixes3 libxi6 libxss1)
font_packages=(fonts-noto-core fonts-droid-fallback)
