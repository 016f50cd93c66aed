#!/usr/bin/python3
"""Makes the game's pictures and sounds:

    make_content.py [--only MODULE]... OUT

OUT has the layout of content/. The makers are tools/pictures/make_*.py and tools/sounds/make_*.py, each with
two functions:

    def jobs():                     # {name: argument}, the argument anything that JSON can hold
    def make(out, name, argument):  # writes the job's files below the folder `out`

Each job runs alone, in a process of its own. What it wrote is kept in a cache that all checkouts share, under
a hash of the argument and of every module of tools/ that the maker imports. So a drawing that depends on a
table gets it through its argument. What no job makes any longer is taken away.
"""
import argparse
import ast
import ctypes
import fcntl
import hashlib
import importlib
import json
import multiprocessing
import multiprocessing.connection
import os
import pathlib
import shutil
import sys
import time
import traceback

TOOLS = pathlib.Path(__file__).resolve().parent
FOLDERS = (TOOLS / "pictures", TOOLS / "sounds")
CACHE = pathlib.Path(os.environ.get("XDG_CACHE_HOME") or pathlib.Path.home() / ".cache") / "korvath-made"
KEPT_DAYS = 14  # an unused result


def source_of(module):
    """The file of a module of tools/; nothing for those of Python."""
    return next((file for folder in FOLDERS if (file := folder / f"{module}.py").is_file()), None)


def sources(module, found=None):
    """The module's text and that of all it imports here, by name."""
    found = {} if found is None else found
    file = source_of(module)
    if file is None or module in found:
        return found
    found[module] = file.read_text()
    for node in ast.walk(ast.parse(found[module], str(file))):
        if isinstance(node, ast.Import):
            for name in node.names:
                sources(name.name, found)
        elif isinstance(node, ast.ImportFrom):
            sources(node.module, found)
    return found


def digest(value):
    return hashlib.sha256(json.dumps(value, sort_keys=True).encode()).hexdigest()[:32]


class Job:
    def __init__(self, module, name, argument):
        self.module, self.name, self.argument = module, name, argument

    def __str__(self):
        return f"{self.module}, job \"{self.name}\""

    def find_place(self, source):
        self.place = CACHE / digest([self.module, self.name, self.argument, source])

    def run(self):
        """In its own process. The result appears in the cache whole or not at all."""
        part = CACHE / f"part-{os.getpid()}-{self.place.name}"
        try:
            part.mkdir(parents=True)
            importlib.import_module(self.module).make(part, self.name, self.argument)
            try:
                part.rename(self.place)
            except OSError:  # another build was faster
                if not self.place.is_dir():
                    raise
        except BaseException:
            traceback.print_exc()
            sys.stderr.flush()
            os._exit(1)
        finally:
            shutil.rmtree(part, ignore_errors=True)

    def files(self):
        return [file.relative_to(self.place) for file in sorted(self.place.rglob("*")) if file.is_file()]


def find_jobs(only):
    modules = sorted(file.stem for folder in FOLDERS for file in folder.glob("make_*.py"))
    if unknown := set(only) - set(modules):
        sys.exit(f"There is no maker {', '.join(sorted(unknown))}; there are {', '.join(modules)}.")
    found = []
    for module in only or modules:
        source = digest(sources(module))
        for name, argument in importlib.import_module(module).jobs().items():
            job = Job(module, name, json.loads(json.dumps(argument)))
            job.find_place(source)
            found.append(job)
    return found


def run_all(jobs):
    """As many at a time as there are cores, and memory: a tune takes 1.4 GB. Gives those that failed."""
    memory = os.sysconf("SC_PHYS_PAGES") * os.sysconf("SC_PAGE_SIZE")
    abreast = max(1, min(len(os.sched_getaffinity(0)), memory // (1600 << 20)))
    waiting, running, failed = list(reversed(jobs)), {}, []
    start = multiprocessing.get_context("fork").Process
    while waiting or running:
        while waiting and len(running) < abreast:
            job = waiting.pop()
            process = start(target=job.run)
            process.start()
            running[process.sentinel] = process, job
        for sentinel in multiprocessing.connection.wait(list(running)):
            process, job = running.pop(sentinel)
            process.join()
            if process.exitcode != 0:
                failed.append(job)
    return failed


def put(source, target):
    """A link costs no room and no time; elsewhere a copy."""
    part = target.with_name(f".{target.name}.part")
    part.unlink(missing_ok=True)
    try:
        os.link(source, part)
    except OSError:
        shutil.copyfile(source, part)
    part.replace(target)
    part.unlink(missing_ok=True)  # it stays where both are links to the same file


def deliver(jobs, out, only):
    """The stamp lists every made file, who made it and from what. It changes only when something else does,
    so that nothing later in the build runs in vain."""
    stamp = out / "stamp"
    before = json.loads(stamp.read_text()) if stamp.is_file() else {}
    made = {file: origin for file, origin in before.items() if only and origin[0] not in only}
    for job in jobs:
        origin = [job.module, job.name, job.place.name]
        for path in job.files():
            file, target = str(path), out / path
            if file in made:
                sys.exit(f"{file} is made twice: by {made[file][0]}, job \"{made[file][1]}\", and by {job}.")
            made[file] = origin
            if before.get(file) != origin or not target.is_file():
                target.parent.mkdir(parents=True, exist_ok=True)
                put(job.place / path, target)
    for file in before.keys() - made.keys():
        (out / file).unlink(missing_ok=True)
    if before != made:
        put_text(stamp, json.dumps(made, indent=0, sort_keys=True))


def put_text(file, text):
    part = file.with_name(f".{file.name}.part")
    part.write_text(text)
    part.replace(file)


def keep_memory():
    """Large arrays come and go all the time. Asking the system for each anew takes most of the time."""
    c = ctypes.CDLL(None)
    trim_threshold, mmap_threshold = -1, -3
    c.mallopt(mmap_threshold, 1 << 30)
    c.mallopt(trim_threshold, 2**31 - 1)


def clean_cache():
    for place in CACHE.iterdir():
        try:
            if time.time() - place.stat().st_mtime > KEPT_DAYS * 86400:
                shutil.rmtree(place)
        except FileNotFoundError:  # by another build
            pass


def main():
    parser = argparse.ArgumentParser(description="Makes the game's pictures and sounds.")
    parser.add_argument("--only", action="append", default=[], metavar="MODULE")
    parser.add_argument("out", type=pathlib.Path)
    arguments = parser.parse_args()
    sys.dont_write_bytecode = True
    os.environ["OPENBLAS_NUM_THREADS"] = "1"  # the jobs fill the machine
    keep_memory()
    sys.path[:0] = [str(folder) for folder in FOLDERS]

    arguments.out.mkdir(parents=True, exist_ok=True)
    CACHE.mkdir(parents=True, exist_ok=True)
    with open(arguments.out / ".lock", "w") as lock:
        fcntl.flock(lock, fcntl.LOCK_EX)  # several build folders of a checkout share OUT
        jobs = find_jobs(arguments.only)
        missing = [job for job in jobs if not job.place.is_dir()]
        if missing:
            print(f"Making pictures and sounds: {len(missing)} of {len(jobs)} jobs", flush=True)
        if failed := run_all(missing):
            sys.exit("\n".join(f"Could not make {job}." for job in failed))
        for job in jobs:
            os.utime(job.place)
        deliver(jobs, arguments.out, arguments.only)
        clean_cache()


if __name__ == "__main__":
    main()
