#!/usr/bin/python3
"""Makes every sound of the game: ./make.sh [target folder] [part of a name ...]

Levels every group, trims, encodes to OGG Vorbis, writes sheet.csv, and stops when a file breaks a rule.
"""
import csv
import subprocess
import sys
import tempfile
from concurrent.futures import ProcessPoolExecutor
from pathlib import Path
import numpy as np
import soundfile
from scipy.signal import lfilter
import effects
import instruments
import music
import voices

SR = instruments.SR
# Loudness of each group (LUFS; music over its whole length, the rest in its loudest 0.2 s),
# the longest a sound may last, its closing fade, and the Vorbis quality.
GROUPS = {
    "music": (-28, 120, 0, 2),
    "voice": (-18, 0.9, 0.05, 4),
    "phrase": (-18, 1.6, 0.05, 4),
    "ui": (-27, 0.3, 0.03, 3),
    "touch": (-31, 0.25, 0.03, 3),
    "tile": (-24, 2.6, 0.05, 4),
    "cue": (-22, 2.2, 0.4, 3),
    "coin": (-25, 2.2, 0.3, 3),
    "win": (-20, 2.8, 0.7, 3),
    "weather": (-25, 2.6, 0.2, 2),
}
LONGER = {
    "eff_shibaluohan": 4.0,
    "eff_shierjinchai": 3.2,
    "eff_wuxingbagua": 3.2,
    "eff_kaima_new": 3.4,
    "prayXiShou": 3.2,
    "prayShaoXiang": 3.2,
}


def loudness(sound, window=None):
    """ITU-R BS.1770 weighting; the mean, or the loudest `window` seconds."""
    power = np.zeros(sound.shape[-1])
    for channel in np.atleast_2d(sound):
        shelf = lfilter((1.53090959, -2.65116903, 1.16916686), (1, -1.66363794, 0.71238065), channel)
        power += lfilter((1, -2, 1), (1, -1.98916967, 0.98919916), shelf) ** 2
    if window:
        size = int(window * SR)
        total = np.cumsum(np.pad(power, (1, size)))
        return -0.691 + 10 * np.log10((total[size:] - total[:-size]).max() / size + 1e-12)
    blocks = power[: len(power) // 17640 * 17640].reshape(-1, 17640).mean(1)
    loud = blocks[blocks > 10**-6.93]
    return -0.691 + 10 * np.log10(loud[loud > 0.1 * loud.mean()].mean())


def finish(sound, longest, fade):
    """Start at once, end softly, no rumble."""
    sound = instruments.band(sound, low=45)
    heard = np.flatnonzero(abs(sound) > 0.001 * abs(sound).max())
    first = np.flatnonzero(abs(sound) > 0.04 * abs(sound).max())[0]
    sound = sound[max(first - int(0.003 * SR), 0) : heard[-1]][: int(longest * SR) - 90]
    sound = np.pad(sound, (90, 0))  # room for the codec before a hard attack
    sound[90:120] *= np.linspace(0, 1, 30)
    tail = min(int(max(fade, 0.01) * SR), len(sound) // 2)
    sound[-tail:] *= np.cos(np.linspace(0, np.pi / 2, tail)) ** 2
    window = np.hanning(len(sound))
    return sound - sound.mean() * window / window.mean()


def soften(sound, ceiling=0.84, knee=0.6):
    """Round off the few peaks above the knee instead of turning everything down."""
    over = abs(sound) > knee
    rounded = knee + (ceiling - knee) * np.tanh((abs(sound[over]) - knee) / (ceiling - knee))
    sound[over] = np.sign(sound[over]) * rounded
    return sound


def make(job):
    path, group, maker, arguments, target = job
    level, longest, fade, quality = GROUPS[group]
    sound = maker(*arguments)
    if group != "music":
        sound = finish(sound, LONGER.get(Path(path).name, longest), fade)
    window = None if group == "music" else 0.2
    for _ in range(2):  # the second round makes up for rounded peaks
        sound = soften(sound * 10 ** ((level - loudness(sound, window)) / 20))
    file = Path(target, path + ".ogg")
    file.parent.mkdir(parents=True, exist_ok=True)
    with tempfile.NamedTemporaryFile(suffix=".wav") as raw:
        soundfile.write(raw.name, sound.T, SR, "PCM_16")
        subprocess.run(["oggenc", "-Q", "-q", str(quality), "-s", "1", "-o", file, raw.name], check=True)
    return check(file, group, level, longest)


def check(file, group, level, longest):
    """Checks the encoded file, which is what the player hears."""
    sound, rate = soundfile.read(file, always_2d=True)
    sound = sound.T
    channels, length = sound.shape
    seconds, peak = length / rate, abs(sound).max()
    measured = loudness(sound, None if group == "music" else 0.2)
    faults = []
    if rate != SR or channels != (2 if group == "music" else 1):
        faults.append("format")
    if peak > 0.97 or abs(sound.mean()) > 0.002:
        faults.append(f"peak {peak:.2f} or offset {sound.mean():.4f}")
    if abs(measured - level) > 1.5:
        faults.append(f"loudness {measured:.1f} instead of {level}")
    if group == "music":
        step = abs(sound[:, 0] - sound[:, -1]).max()
        if step > 4 * abs(np.diff(sound)).mean() + 0.004 or not 60 <= seconds <= 120:
            faults.append(f"seam {step:.4f}, {seconds:.0f} s")
    else:
        onset = np.flatnonzero(abs(sound[0]) > 0.1 * peak)[0] / rate
        if onset > (0.07 if group in ("voice", "phrase") else 0.25) or seconds > LONGER.get(file.stem, longest) + 0.01:
            faults.append(f"starts after {onset:.3f} s, lasts {seconds:.2f} s")
        if max(abs(sound[0, 0]), abs(sound[0, -1])) > 0.02:
            faults.append("click at an edge")
    return seconds, peak, measured, faults


def jobs(target):
    for name in music.TRACKS:
        yield (name, "music", music.track, (name,), target), music.TRACKS[name][0]
    for name, (group, use, *_) in effects.EFFECTS.items():
        yield (name, group, effects.play, (name,), target), use
    for name, text, sex, manner in voices.spoken():
        yield (name, "phrase" if name.startswith("Chat/") else "voice", voices.voice, (text, sex, manner), target), f"{sex}: {text}"


def main(target="../../assets/audio", *wanted):
    todo = [(job, use) for job, use in jobs(target) if not wanted or any(part in job[0] for part in wanted)]
    with ProcessPoolExecutor() as workers:
        results = list(workers.map(make, [job for job, _ in todo]))
    rows = [
        (job[0], job[1], use, f"{seconds:.2f}", f"{loud:.1f}", f"{20 * np.log10(peak):.1f}")
        for (job, use), (seconds, peak, loud, _) in zip(todo, results)
    ]
    if not wanted:
        with open("sheet.csv", "w", newline="") as sheet:
            csv.writer(sheet).writerows([("name", "group", "use", "seconds", "loudness", "peak"), *rows])
    size = sum(file.stat().st_size for file in Path(target).rglob("*.ogg")) / 1e6
    faults = [f"{job[0]}: {', '.join(result[3])}" for (job, _), result in zip(todo, results) if result[3]]
    print(*faults, f"{len(todo)} sounds, {size:.1f} MB, {len(faults)} faults", sep="\n")
    return bool(faults) or size > 10


if __name__ == "__main__":
    sys.exit(main(*sys.argv[1:]))
