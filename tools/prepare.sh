# Sourced by ./play and ./test: installs what is missing, so that a fresh machine needs nothing else.
set -euo pipefail
cd "$(dirname "${BASH_SOURCE[0]}")/.."

missing_packages() {
  local wanted
  wanted=$(grep -v '^#' tools/packages.txt)
  comm -23 <(sort -u <<<"$wanted") \
    <(dpkg-query -W -f '${Package} ${db:Status-Status}\n' $wanted 2>/dev/null | sed -n 's/ installed$//p' | sort -u)
}

if ! command -v dpkg-query >/dev/null; then
  echo "This is not a Debian-like system, so nothing is installed by itself. Needed (Debian's names):" >&2
  grep -v '^#' tools/packages.txt | paste -sd' ' >&2
else
  missing=$(missing_packages)
  if [ -n "$missing" ]; then
    echo "Installing:" $missing
    if [ "$(id -u)" = 0 ]; then
      as_root=""
    elif command -v sudo >/dev/null && { sudo -n true 2>/dev/null || [ -t 0 ]; }; then
      as_root="sudo"
    else
      echo "Installing needs root. Run this once as root, then start again:" >&2
      echo "  apt-get install" $missing >&2
      exit 1
    fi
    log=$(mktemp)
    install() { $as_root env DEBIAN_FRONTEND=noninteractive apt-get install -y --no-install-recommends $missing; }
    if ! install >"$log" 2>&1 && ! { $as_root apt-get update >>"$log" 2>&1 && install >>"$log" 2>&1; }; then
      tail -n 20 "$log" >&2
      echo "Could not install the packages above. Is the network up, and do the package sources have them?" >&2
      exit 1
    fi
    rm -f "$log"
  fi
fi

configure_and_build() {  # build folder, cmake options…
  local build=$1
  shift
  # The compiler spends a fifth less time with large pages, and with memory that it asks for all at once.
  local -x GLIBC_TUNABLES=glibc.malloc.hugetlb=1:glibc.malloc.top_pad=67108864
  # The build configures itself anew when something in it asks for that; only other options or another place do not.
  local plan="$PWD $*"
  if [ -f "$build/build.ninja" ] && [ "$(cat "$build.plan" 2>/dev/null)" = "$plan" ]; then
    cmake --build "$build"
    return
  fi
  cmake -G Ninja -S . -B "$build" -DCMAKE_CXX_COMPILER=clang++-16 "$@" > "$build.log" 2>&1 || {
    cat "$build.log" >&2
    return 1
  }
  printf %s "$plan" > "$build.plan"
  cmake --build "$build"
}
mkdir -p build
