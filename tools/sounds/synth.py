"""Building blocks of every sound: waves, strings, winds, bells, drums, rooms, loudness, files.

A sound is a numpy array of samples (mono) or two rows of them (stereo), 44100 a second.
"""
import os
import re
import subprocess
import sys
import tempfile
import zlib

import numpy as np
from scipy import signal
from scipy.io import wavfile
from scipy.ndimage import maximum_filter1d, uniform_filter1d

RATE = 44100
SOUNDS = os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "..", "content", "sounds")
TAU = 2 * np.pi
chance = np.random.default_rng(0)


def reseed(name):
    """The same name always gives the same 'random' sound."""
    global chance
    chance = np.random.default_rng(zlib.crc32(name.encode()))


# ---------------------------------------------------------------- pitch, time, mixing

def midi(note):
    """'A4' -> 69, 'C#5' -> 73, 'Bb3' -> 58."""
    letter, sign, octave = re.fullmatch(r"([A-G])([#b]?)(-?\d)", note).groups()
    return "C D EF G A B".index(letter) + {"": 0, "#": 1, "b": -1}[sign] + 12 * int(octave) + 12


def hz(note):
    """Frequency of a note name or MIDI number; plain frequencies are given as floats."""
    if isinstance(note, float):
        return note
    return 440.0 * 2 ** (((midi(note) if isinstance(note, str) else note) - 69) / 12)


def samples(d):
    return round(d * RATE)


def clock(d):
    return np.arange(samples(d)) / RATE


def curve(d, *points):
    """A frequency or strength gliding evenly (in ratio) through the given values."""
    return np.exp(np.interp(clock(d), np.linspace(0, d, len(points)), np.log(points)))


def fade(x, attack=.002, release=.01):
    """Soft ends, so that nothing clicks."""
    x = np.array(x, float)
    a, r = samples(attack), min(samples(release), x.shape[-1])
    x[..., :a] *= .5 - .5 * np.cos(np.pi * np.arange(a) / max(a, 1))[:x.shape[-1]]
    x[..., -r:] *= .5 + .5 * np.cos(np.pi * np.arange(r) / max(r, 1))
    return x


def decay(x, halves_in, attack=.002):
    """Struck: a quick start, then half as strong after every `halves_in` seconds."""
    return fade(x * .5 ** (np.arange(len(x)) / RATE / halves_in), attack, .015)


def mix(*layers):
    """Each layer is (start in seconds, strength, sound)."""
    out = np.zeros(max(samples(at) + len(x) for at, _, x in layers))
    for at, strength, x in layers:
        i = samples(at)
        out[i:i + len(x)] += strength * x
    return out


def run(play, notes, step, last=None):
    """Notes one after another: run(pluck, "D4 A4 D5", .1); `last` plays the final one."""
    notes = notes.split()
    return mix(*[(i * step, 1, (last if last and i == len(notes) - 1 else play)(n)) for i, n in enumerate(notes)])


def chord(play, notes, strum=0.0):
    notes = notes.split()
    return mix(*[(i * strum, len(notes) ** -.6, play(n)) for i, n in enumerate(notes)])


# ---------------------------------------------------------------- raw material

def sine(freq, d):
    """A sine wave; freq may be a curve()."""
    return np.sin(TAU * np.cumsum(np.broadcast_to(freq, samples(d))) / RATE)


def noise(d):
    return chance.standard_normal(samples(d)) * .3


def band(x, low, high, order=2):
    """Keep what lies between two frequencies (either may be None)."""
    kind = "lowpass" if low is None else "highpass" if high is None else "bandpass"
    edge = [f for f in (low, high) if f]
    return signal.sosfilt(signal.butter(order, edge, kind, fs=RATE, output="sos"), x)


def wind(freq, width, d):
    """Noise around a moving pitch: swishes, gusts, flames."""
    return sine(freq, d) * band(noise(d), None, width) * (2000 / width) ** .5 * 2


def crackle(d, per_second, low=700, high=4000):
    """Sparse little snaps: fire, ice, gravel."""
    n = samples(d)
    snaps = (chance.random(n) < per_second / RATE) * chance.uniform(.3, 1, n) * chance.choice([-1, 1], n)
    return band(np.convolve(snaps, .5 ** (np.arange(220) / 30))[:n], low, high) * 2


def flutter(d, speed=14, depth=.4):
    """An unsteady strength around 1: flames, wings."""
    x = band(noise(d), None, speed)
    return np.clip(1 + depth * x / x.std(), 0, 2.5)


def swell(d, peak=.5, power=2):
    """A gust of strength: 0 at both ends, 1 at `peak` (a share of the length)."""
    t = np.linspace(0, 1, samples(d))
    return np.sin(np.pi / 2 * np.where(t < peak, t / peak, (1 - t) / (1 - peak))) ** power


# ---------------------------------------------------------------- instruments

def pluck(note, d=1.5, bright=.5, ring=.996, position=.18):
    """A plucked string after Karplus and Strong, tuned by an all-pass filter."""
    f = hz(note)
    period = RATE / f - .5
    whole = int(period - .3)
    part = period - whole
    c = (1 - part) / (1 + part)
    burst = band(chance.uniform(-1, 1, whole), None, 900 + 7000 * bright)
    burst = burst - np.roll(burst, int(whole * position))
    x = np.zeros(samples(d))
    x[:whole] = (burst - burst.mean())[:len(x)] / (np.abs(burst).max() + 1e-9)
    keep = ring ** (220 / f) if f > 220 else ring
    loop = np.zeros(whole + 3)
    loop[:2] = 1, c
    loop[whole:] -= keep * np.convolve([.5, .5], [c, 1])
    x = signal.lfilter([1, c], loop, x)
    body = band(x, 90, 260) * .5 + band(x, 350, 600) * .25
    return fade(x + body, .001, min(.08, d / 4)) * .8


def struck(note, d, partials, halves_in=.25, attack=.001):
    """Bars, bells, glass, blades: each partial is (ratio to the note, strength); high ones die sooner."""
    f, t, out = hz(note), clock(d), 0
    for ratio, strength in partials:
        if f * ratio < 9000:
            out = out + strength * np.sin(TAU * f * ratio * t) * .5 ** (t / halves_in * (.4 + .6 * ratio ** .8))
    return fade(out, attack, min(.05, d / 4))


BELL = [(.5, .25), (1, 1), (1.19, .25), (2, .5), (2.74, .3), (3.76, .15)]
GLOCK = [(1, 1), (2.76, .25), (5.4, .08)]
CELESTA = [(1, 1), (2, .12), (4, .14)]
MARIMBA = [(1, 1), (3.95, .22), (9.2, .05)]
BLADE = [(1, .8), (1.47, .7), (2.09, .6), (2.56, .45), (3.39, .3)]
WOOD = [(1, 1), (2.42, .5), (4.1, .2)]


def peaks(f, *hills):
    """How strongly a body or throat passes frequency f: hills of (centre, width, height)."""
    return sum(h * np.exp(-((f - c) / w) ** 2) for c, w, h in hills)


COLOURS = {  # strength of harmonic n of a note of frequency f
    "flute": lambda n, f: np.array([1, .4, .16, .05, .025, .01])[np.minimum(n, 6) - 1] * (n < 7),
    "brass": lambda n, f: n ** -.7 / (1 + (n * f / 2700) ** 3),
    "horn": lambda n, f: n ** -1.1 / (1 + (n * f / 1100) ** 3),
    "strings": lambda n, f: n ** -.95 / (1 + (n * f / 3400) ** 2),
    "reed": lambda n, f: (n ** -.9 + peaks(n * f, (1150, 450, .7), (2700, 500, .15))) / (1 + (n * f / 3300) ** 4),
    "clarinet": lambda n, f: np.where(n % 2, 1, .12) * n ** -1.0 / (1 + (n * f / 2200) ** 3),
    "choir": lambda n, f: n ** -.5 * (peaks(n * f, (700, 220, 1), (1150, 200, .6), (2700, 400, .12)) + .12 / n),
    "organ": lambda n, f: np.isin(n, (1, 2, 3, 4, 6, 8)) * n ** -.8 / (1 + (n * f / 2600) ** 3),
    "saw": lambda n, f: n ** -1.0 / (1 + (n * f / 4000) ** 4),
}


def held(note, d, colour="strings", attack=.05, release=.12, vibrato=.004, players=1, breath=0, scoop=0, freq=None):
    """A blown, bowed or sung note; it grows brighter as it grows louder. freq: a curve() to glide along."""
    f = hz(note)
    t = clock(d + release)
    rise, fall = np.clip(t / attack, 0, 1), np.clip((t - d) / release, 0, 1)
    level = np.sin(np.pi / 2 * rise) ** 2 * np.cos(np.pi / 2 * fall) ** 2
    level *= .85 + .15 * np.exp(-t * 5)
    pitch = np.full(len(t), f) if freq is None else np.interp(np.arange(len(t)), np.arange(len(freq)), freq)
    pitch = pitch * (1 - scoop * np.exp(-t / .03))
    n = np.arange(1, int(max(2, min(8000 / pitch.max(), 60))) + 1)
    strength = COLOURS[colour](n, f)
    grid = np.arange(2049) / 2048
    shift = TAU * (n * n * .13)
    bright, dark = (np.sin(TAU * np.outer(grid, n) + shift) @ s for s in (strength, strength / n ** .7))
    size = np.sqrt((strength ** 2).sum())
    out = 0
    for i in range(players):
        off = 1 + .0022 * (i - (players - 1) / 2)
        wobble = vibrato * np.clip(t / .35 - .3, 0, 1) * np.sin(TAU * (5.1 + .35 * i) * t + 2 * i)
        phase = (np.cumsum(pitch * off * (1 + wobble)) / RATE + chance.random() * (players > 1)) % 1
        out = out + level * np.interp(phase, grid, bright) + (1 - level) * np.interp(phase, grid, dark)
    out = out / size / players ** .5
    if breath:
        out = out + breath * band(noise(d + release), f * .9, min(f * 3, 6000))[:len(t)]
    return fade(out * level * .8, .002, .01)


def bass(note, d=.5):
    """A round plucked bass."""
    f = hz(note)
    t = clock(d + .06)
    tone = sum(s * np.sin(TAU * n * f * t) * np.exp(-t * fall) for n, s, fall in ((1, 1, 0), (2, .45, 5), (3, .2, 9)))
    return fade((tone * np.exp(-t * 1.6) + .35 * pluck(note, d + .06, .25, .99)[:len(t)]) * .7, .004, .06)


# ---------------------------------------------------------------- drums

def thump(top=130, low=48, d=.35, halves_in=.06, click=.25):
    """Bass drum, fist, falling rock: a pitch that drops at once."""
    t = clock(d)
    body = np.tanh(1.8 * sine(low + (top - low) * np.exp(-t * 38), d))  # overtones, for small loudspeakers
    return decay(body + click * band(noise(d), 300, 2500) * np.exp(-t * 130) * 3, halves_in, .0015)


def tom(f=110, d=.5):
    return mix((0, 1, thump(f * 1.6, f, d, .08, .3)), (0, .3, struck(f * 1.59, d, [(1, 1), (1.35, .6)], .06)))


def snare(d=.22):
    return mix((0, .6, decay(band(noise(d), 900, 5200), .035) * 2), (0, .6, thump(300, 185, d, .03, .2)))


def shaker(d=.09):
    return fade(band(noise(d), 3000, 6500) * swell(d, .25), .004, .02) * 2


def hat(d=.06):
    return decay(band(noise(d), 4200, 7500), .012) * 2


def cymbal(d=1.6):
    return decay(band(noise(d), 1800, 6500) + .3 * struck(520., d, BLADE, .5), .3, .004)


def jingle(d=.22):
    """A tambourine."""
    bells = sum(struck(f, d, [(1, 1), (1.31, .7)], .12) for f in (2600., 3350., 3900.))
    return mix((0, .35, decay(band(noise(d), 2500, 6000), .03)), (.004, .11, bells))


def block(f=820., d=.09):
    """A wooden block; the tick of a clock."""
    return mix((0, .8, struck(f, d, WOOD, .018)), (0, .25, decay(band(noise(.02), 900, 3500), .004)))


# ---------------------------------------------------------------- room, loudness, files

def room(d, stereo=False, dull=1.0):
    """The echo of a room that takes d seconds to fall silent; treble fades first."""
    rows = []
    for _ in range(2 if stereo else 1):
        tail = sum(share * band(noise(d), low, high) * 10 ** (-3 * clock(d) / (d * life)) for low, high, life,
                   share in
                   ((180, 900, 1, 1), (900, 2600, .75, .8), (2600, 5500, .45, .5 / dull)))
        tail = fade(tail, .012, .05)
        rows.append(tail / np.sqrt((tail ** 2).sum()))
    return np.array(rows) if stereo else rows[0]


def echo(x, d=.5, strength=.25):
    """A mono sound with a little room around it."""
    wet = signal.fftconvolve(x, room(d))
    return mix((0, 1, x), (.008, strength, wet))


def weigh(x):
    """The K filter of ITU-R BS.1770: how strongly the ear takes each frequency."""
    for f0, gain, q, high in ((1681.97, 3.99984, .70718, False), (38.1355, 0, .50033, True)):
        k = np.tan(np.pi * f0 / RATE)
        a = [1 + k / q + k * k, 2 * (k * k - 1), 1 - k / q + k * k]
        v = 10 ** (gain / 20)
        b = [1, -2, 1] if high else [v + v ** .49967 * k / q + k * k, 2 * (k * k - v),
                                     v - v ** .49967 * k / q + k * k]
        x = signal.lfilter(np.array(b) / (1 if high else a[0]), np.array(a) / a[0], x)
    return x


def loudness(x):
    """Integrated loudness in LUFS (gated)."""
    power = (weigh(np.atleast_2d(x)) ** 2).sum(0)
    total = np.concatenate([[0], np.cumsum(power)])
    size, step = samples(.4), samples(.1)
    starts = np.arange(0, max(1, len(power) - size), step)
    blocks = (total[np.minimum(starts + size, len(power))] - total[starts]) / size + 1e-12
    blocks = blocks[blocks > 10 ** (-6.931)]
    return -.691 + 10 * np.log10(blocks[blocks > blocks.mean() / 10].mean()) if len(blocks) else -99.0


def punch(x):
    """Loudness of a short effect: its strongest 200 ms, K-weighted, in dB."""
    power = np.pad(weigh(x) ** 2, samples(.2))
    return 10 * np.log10(uniform_filter1d(power, samples(.2)).max() + 1e-12)


def level(x, target, ceiling=.708):
    """Peak at -3 dBFS and the wanted loudness at once: hold the peaks down or sharpen the attacks."""
    x = x / np.abs(x).max()
    now = uniform_filter1d(maximum_filter1d(np.abs(x), 200), 200) + 1e-3
    before = np.maximum(signal.lfilter([.0003], [1, -.9997], now), .4 * now.max())
    attack = uniform_filter1d(np.clip(now / before, .5, 4), 90)

    def shaped(k):
        y = x * attack ** k if k > 0 else limit(x[None] * 4 ** -k, 1)[0]
        return y * ceiling / np.abs(y).max()
    low, high = -1, 1
    for _ in range(12):
        middle = (low + high) / 2
        low, high = (middle, high) if punch(shaped(middle)) > target else (low, middle)
    return shaped(high)


def trim(x, longest):
    """Start at once, stop when the echo is no longer heard, never last too long."""
    heard = np.flatnonzero(np.abs(x) > .006 * np.abs(x).max())
    x = x[max(0, heard[0] - 88):heard[-1]][:samples(longest - .005)]
    return np.pad(fade(x, .001, min(.35, len(x) / RATE / 3)), 88)


def limit(x, ceiling):
    """Hold stereo peaks under the ceiling; works round the loop point."""
    size = 883
    tops = maximum_filter1d(np.abs(x).max(0), size, mode="wrap")
    return x * uniform_filter1d(np.minimum(1, ceiling / (tops + 1e-9)), size, mode="wrap")


def save(x, path, quality=4):
    os.makedirs(os.path.dirname(path), exist_ok=True)
    rows = np.atleast_2d(x)
    data = np.round(np.clip(rows.T, -1, 1) * 32767).astype("<i2").tobytes()
    subprocess.run(["oggenc", "-Q", "-r", "-B16", f"-C{len(rows)}", f"-R{RATE}", f"-q{quality}", "--serial", "1",
                    "-o", path, "-"], input=data, check=True)


def load(path):
    with tempfile.NamedTemporaryFile(suffix=".wav") as wav:
        subprocess.run(["oggdec", "-Q", "-o", wav.name, path], check=True)
        return np.atleast_2d(wavfile.read(wav.name)[1].T / 32768)


def make(folder, functions, longest, targets=None):
    """Write one file for every capitalised function of a module, or only for those named on the command line."""
    wanted = sys.argv[1:]
    for name, play in functions.items():
        if name[0].isupper() and callable(play) and (not wanted or name in wanted):
            reseed(name)
            path = f"{SOUNDS}/{folder}/{name}.ogg"
            x = level(trim(play(), longest), (targets or {}).get(name, -14))
            for _ in range(12):  # packing moves the peak a little
                save(x, path)
                off = .708 / np.abs(load(path)).max()
                if .975 < off < 1.025:
                    break
                x = x * off
