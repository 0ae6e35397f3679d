#!/usr/bin/env python3
"""Renders the scores of the game's music and sounds to MP3.

    tools/render_sounds.py [assets/sounds/scores/NAME.score ...]      all of them, without a name

How a score is written, and what this needs: assets/sounds/README.md.
"""

import math
import random
import re
import struct
import subprocess
import sys
import tempfile
from dataclasses import dataclass
from pathlib import Path

SOUNDS = Path(__file__).resolve().parent.parent / "assets" / "sounds"
FONT = "/usr/share/sounds/sf2/FluidR3_GM.sf2"

# What the sound font mixes for each: bank, program, share. The koto alone is too dry for a zheng, and
# the shakuhachi blows too hard for a xiao, whose body is a pan flute.
INSTRUMENTS = {
    "xiao": [(0, 75, 1), (0, 77, 0.42)], "zheng": [(0, 107, 1), (0, 46, 0.75)],
    "yangqin": [(0, 15, 1)], "chimes": [(0, 8, 1)], "marimba": [(0, 12, 1)], "bell": [(8, 14, 1)],
    "drum": [(0, 116, 1)], "great_drum": [(8, 116, 1)], "tom": [(0, 117, 1)],
    "woodblock": [(0, 115, 1)],
}
WINDS = {"xiao"}
UNTUNED = {"drum", "great_drum", "tom", "woodblock"}

DYNAMICS = {"ppp": 42, "pp": 50, "p": 58, "mp": 66, "mf": 75, "f": 88, "ff": 104}
SEMITONES = {"C": 0, "D": 2, "E": 4, "F": 5, "G": 7, "A": 9, "B": 11}
# The tones of each mode, in semitones above its first.
MODES = {"gong": (0, 2, 4, 7, 9), "shang": (0, 2, 5, 7, 10), "jue": (0, 3, 5, 8, 10),
         "zhi": (0, 2, 5, 7, 9), "yu": (0, 3, 5, 7, 10)}

PITCH = r"[A-G][#b]?\d"
NOTE = re.compile(rf"(r|{PITCH}(?:[+=]{PITCH})*)([~/\\',*!.]*)(?::(\d*\.?\d+))?")
BEND_RANGE = 12  # semitones


class ScoreError(Exception):
    pass


def pitch_of(name):
    sign = {"#": 1, "b": -1}.get(name[1], 0)
    return 12 * (int(name[-1]) + 1) + SEMITONES[name[0]] + sign


class Mode:
    def __init__(self, name, first):
        self.name = f"{name} on {first}"
        self.tones = {(pitch_of(first + "4") + step) % 12 for step in MODES[name]}

    def neighbour(self, pitch, direction):
        pitch += direction
        while pitch % 12 not in self.tones:
            pitch += direction
        return pitch

    def run(self, first, last):
        pitches = [first]
        while pitches[-1] != last:
            pitches.append(self.neighbour(pitches[-1], 1 if last > first else -1))
        return pitches


@dataclass
class Note:
    beat: float
    length: float
    pitches: list
    marks: str
    loudness: float
    run: bool = False
    breath_after: bool = True


class Voice:
    def __init__(self, name, instrument, *settings):
        self.name = name
        self.layers = INSTRUMENTS[instrument]
        self.tuned, self.wind = instrument not in UNTUNED, instrument in WINDS
        self.settings = {"volume": 100, "pan": 64, "room": 40, "ring": 0, "strings": 1, "loose": 8}
        for setting, value in zip(settings[::2], settings[1::2], strict=True):
            if setting not in self.settings:
                raise ScoreError(f"a voice has no '{setting}'")
            self.settings[setting] = float(value)
        self.chance = random.Random(name)  # the same score always sounds the same
        self.strings, self.plucked = [], 0
        self.loudness, self.length = DYNAMICS["mp"], 1.0
        self.begin()

    def begin(self):
        self.beat, self.notes, self.swell = 0.0, [], None

    # What rings on must not be bent with the next note, so a string has channels of its own.
    def next_string(self):
        self.plucked += 1
        return self.strings[self.plucked % len(self.strings)]

    def read(self, words, mode, bar):
        for word in unfold(words):
            match = NOTE.fullmatch(word)
            if match:
                self.add(match, mode)
            elif word == "|":
                if self.beat % bar > 1e-6:
                    raise ScoreError(f"a bar ends at beat {self.beat % bar:g} of {bar:g}")
            elif word in DYNAMICS:
                self.become(DYNAMICS[word])
            elif word == "<>":
                self.swell = len(self.notes)
            else:
                raise ScoreError(f"'{word}' is no note")

    def become(self, loudness):
        swelling = self.notes[self.swell:] if self.swell is not None else []
        for place, note in enumerate(swelling):
            note.loudness += (loudness - note.loudness) * place / len(swelling)
        self.loudness, self.swell = loudness, None

    def add(self, match, mode):
        names, marks, length = match.groups()
        self.length = float(length or self.length)
        if names != "r":
            pitches = [pitch_of(name) for name in re.findall(PITCH, names)]
            for pitch in pitches:
                if (self.tuned or "=" in names) and pitch % 12 not in mode.tones:
                    raise ScoreError(f"{names} lies outside {mode.name}")
            if self.notes and self.notes[-1].beat + self.notes[-1].length == self.beat:
                self.notes[-1].breath_after = False
            run = "=" in names
            if run:
                pitches = mode.run(*pitches)
            self.notes.append(Note(self.beat, self.length, pitches, marks, self.loudness, run))
        self.beat += self.length


def unfold(words):
    """[ a b ]3 is a b a b a b."""
    stack = [[]]
    for word in words:
        if word == "[":
            stack.append([])
        elif word[0] == "]" and len(stack) > 1:
            inner = stack.pop()
            stack[-1] += inner * int(word[1:])
        else:
            stack[-1].append(word)
    if len(stack) > 1:
        raise ScoreError("a '[' has no ']'")
    return stack[0]


class Score:
    def __init__(self, path):
        self.voices, self.tones, self.events = {}, [], []
        self.mode = Mode("gong", "C")
        self.channels = [channel for channel in range(16) if channel != 9]  # that is the drum kit
        self.end, self.tempo, self.bar = 0.0, (60.0, 60.0), 4.0
        self.loudness, self.fade, self.bitrate = -20.0, 1.0, 112.0
        for number, line in enumerate([*path.read_text().splitlines(), ""], 1):
            words = line.split()
            try:
                if not words:
                    self.play_system()
                elif words[0] in self.voices:
                    self.voices[words[0]].read(words[1:], self.mode, self.bar)
                elif words[0] != "#":
                    self.set(*words)
            except (ScoreError, KeyError, ValueError, TypeError) as error:
                sys.exit(f"{path}:{number}: {error}")

    def set(self, what, *values):
        if what == "voice":
            self.tune(Voice(*values))
        elif what == "mode":
            self.mode = Mode(*values)
        elif what == "tempo":
            self.tempo = (float(values[0]), float(values[-1]))
        elif what in ("bar", "loudness", "fade", "bitrate"):
            setattr(self, what, float(values[0]))
        else:
            raise ScoreError(f"'{what}' is neither a voice nor a setting")

    def tune(self, voice):
        self.voices[voice.name] = voice
        for _ in range(int(voice.settings["strings"])):
            string = [self.channels.pop(0) for _ in voice.layers]
            voice.strings.append(string)
            for channel, (bank, program, share) in zip(string, voice.layers):
                self.control(0, [channel], 0, bank)
                self.send(0, [channel], 0xC0, program)
                self.control(0, [channel], 7, voice.settings["volume"] * share)
            for number, value in ((10, voice.settings["pan"]), (91, voice.settings["room"]),
                                  (101, 0), (100, 0), (6, BEND_RANGE)):
                self.control(0, string, number, value)

    def send(self, time, string, kind, *data):
        for channel in string:
            self.events.append((max(0.0, time), len(self.events), bytes([kind | channel, *data])))

    def control(self, time, string, number, value):
        self.send(time, string, 0xB0, number, max(0, min(127, round(value))))

    def bend(self, time, string, semitones):
        value = max(0, min(16383, round(8192 + semitones * 8192 / BEND_RANGE)))
        self.send(time, string, 0xE0, value & 127, value >> 7)

    # An earlier tone that still rings on this string ends where it would be struck or bent again.
    def sound(self, start, end, string, pitch, loudness, bent=False):
        for tone in self.tones:
            if tone[2] is string and tone[1] > start and (bent or tone[3] == pitch):
                tone[1] = start
        self.tones.append([start, end, string, pitch, max(1, min(127, round(loudness)))])

    def play_system(self):
        """Lines without a blank one between them sound together."""
        beats = max((voice.beat for voice in self.voices.values()), default=0)
        if beats == 0:
            return
        if beats % self.bar > 1e-6:
            raise ScoreError(f"the lines above take {beats:g} beats, which aren't whole bars of {self.bar:g}")
        slow, fast = (60 / tempo for tempo in self.tempo)

        def time(beat):
            return self.end + slow * beat + (fast - slow) * beat * beat / (2 * beats)

        for voice in self.voices.values():
            for note in voice.notes:
                self.play(voice, note, time(note.beat), time(note.beat + note.length))
            voice.begin()
        self.end = time(beats)

    def play(self, voice, note, start, end):
        start += voice.chance.gauss(0, voice.settings["loose"] / 1000)
        loudness = note.loudness + (14 if "!" in note.marks else 0)
        if "." in note.marks:
            end = start + (end - start) * 0.45
        if voice.wind:
            self.blow(voice, note, start, end, loudness)
        elif note.run:
            step = (end - start) / len(note.pitches)
            for place, pitch in enumerate(note.pitches):
                self.strike(voice, pitch, start + place * step, end, loudness - 10 + place % 3)
        elif "*" in note.marks:
            strokes = max(2, round((end - start) * 11))
            for stroke in range(strokes):
                swell = 10 * math.sin(math.pi * stroke / strokes) - 10 - 5 * (stroke % 2)
                at = start + (end - start) * stroke / strokes
                self.strike(voice, note.pitches[stroke % len(note.pitches)], at, at + 0.1,
                            loudness + swell)
        else:
            for mark, direction in (("'", 1), (",", -1)):
                if mark in note.marks:
                    grace = self.mode.neighbour(note.pitches[-1], direction)
                    self.strike(voice, grace, start, start + 0.05, loudness - 12)
                    start += 0.075
            for place, pitch in enumerate(note.pitches):
                string = self.strike(voice, pitch, start + 0.022 * place, end, loudness, note.marks)
            self.press(string, pitch, note.marks, start + 0.022 * place, end - start)

    def strike(self, voice, pitch, start, end, loudness, marks=""):
        string = voice.next_string()
        self.bend(start - 0.001, string, 0)
        self.sound(start, end + voice.settings["ring"], string, pitch,
                   loudness + voice.chance.gauss(0, 2.5), "/" in marks or "\\" in marks)
        return string

    # A string can only be pressed, which raises it: it trembles upwards, and slides either from its
    # own lower tone or back to it.
    def press(self, string, pitch, marks, start, length):
        self.slide(string, pitch, marks, start + 0.06)
        if "~" in marks:
            length = min(length, 1.6)
            for step in range(int(0.28 / 0.015), int(length / 0.015)):
                at = step * 0.015
                depth = 0.32 * (1 - at / length)
                self.bend(start + at, string, depth * (1 - math.cos(34 * (at - 0.28))) / 2)

    def slide(self, string, pitch, marks, start):
        for mark, direction in (("/", -1), ("\\", 1)):
            if mark in marks:
                way = self.mode.neighbour(pitch, direction) - pitch
                self.bend(start - 0.06, string, way)
                for step in range(1, 17):
                    self.bend(start + 0.01 * step, string,
                              way * (1 + math.cos(math.pi * step / 16)) / 2)

    # One breath carries the notes up to the next rest; a long tone opens, trembles and thins out.
    def blow(self, voice, note, start, end, loudness):
        string, pitch = voice.strings[0], note.pitches[0]
        start -= 0.04  # the tone needs that long to open
        for mark, direction in (("'", 1), (",", -1)):
            if mark in note.marks:
                grace = self.mode.neighbour(pitch, direction)
                self.sound(start, start + 0.09, string, grace, loudness - 8)
                start += 0.08
        length = end - start
        self.bend(start - 0.002, string, 0)
        self.slide(string, pitch, note.marks, start + 0.05)
        self.sound(start, end + (0 if note.breath_after else 0.03), string, pitch,
                   loudness + voice.chance.gauss(0, 2))
        steps = max(1, int(length / 0.02))
        for step in range(steps):
            part, at = step / steps, step * length / steps
            opening = 92 + 26 * math.sin(math.pi * min(1, part * 1.25) ** 0.8)
            thinning = max(0, part - 0.6) / 0.4 * (45 if note.breath_after else 8)
            self.control(start + at, string, 11, (opening - thinning) if length > 0.5 else 104)
            if length > 0.9 and at > 0.5:
                depth = 0.12 * min(1, (at - 0.5) / 0.9)
                self.bend(start + at, string, depth * math.sin(2 * math.pi * 4.9 * at))

    def midi(self):
        """One track in which a tick is a millisecond."""
        for start, end, string, pitch, loudness in self.tones:
            self.send(start, string, 0x90, pitch, loudness)
            self.send(end, string, 0x80, pitch, 0)
        track, last = b"\x00\xff\x51\x03\x07\xa1\x20", 0
        for time, _, message in sorted(self.events):
            tick = round(time * 1000)
            track += variable_length(tick - last) + message
            last = tick
        track += variable_length(max(0, round(self.end * 1000) - last)) + b"\xff\x2f\x00"
        header = struct.pack(">4sIHHH", b"MThd", 6, 0, 1, 500)
        return header + struct.pack(">4sI", b"MTrk", len(track)) + track


def variable_length(value):
    data = bytes([value & 127])
    while value := value >> 7:
        data = bytes([value & 127 | 128]) + data
    return data


def measure(file):
    """Loudness in LUFS and the true peak in dB. The silence lets it measure what is short."""
    report = subprocess.run(
        ["ffmpeg", "-nostdin", "-hide_banner", "-nostats", "-i", file, "-af",
         "adelay=400:all=1,apad=pad_dur=0.4,ebur128=peak=true:framelog=verbose", "-f", "null", "-"],
        capture_output=True, text=True, check=True).stderr
    return (float(re.findall(r"I: +(\S+) LUFS", report)[-1]),
            float(re.findall(r"Peak: +(\S+) dBFS", report)[-1]))


def render(path):
    score = Score(path)
    target = SOUNDS / f"{path.stem}.mp3"
    with tempfile.TemporaryDirectory() as folder:
        midi, raw = Path(folder, "score.mid"), Path(folder, "raw.wav")
        midi.write_bytes(score.midi())
        subprocess.run(
            ["fluidsynth", "-niq", "-g", "0.4", "-C", "0", "-o", "synth.reverb.room-size=0.7",
             "-o", "synth.reverb.damp=0.35", "-o", "synth.reverb.level=0.8",
             "-r", "44100", "-O", "float", "-T", "wav", "-F", raw, FONT, midi],
            check=True, stdout=subprocess.DEVNULL)
        gain = score.loudness - measure(raw)[0]
        subprocess.run(
            ["ffmpeg", "-nostdin", "-v", "error", "-y", "-i", raw, "-af",
             f"volume={gain}dB,atrim=end={score.end},"
             f"afade=out:st={score.end - score.fade}:d={score.fade}",
             "-c:a", "libmp3lame", "-b:a", f"{score.bitrate:g}k", "-map_metadata", "-1", target],
            check=True)
    loudness, peak = measure(target)
    print(f"{path.stem:24} {score.end:6.1f} s  {loudness:6.1f} LUFS  peak {peak:5.1f} dB"
          f"  {target.stat().st_size / 1000:6.0f} kB", "  TOO LOUD" if peak > -1 else "")


if __name__ == "__main__":
    for name in sys.argv[1:] or sorted((SOUNDS / "scores").glob("*.score")):
        render(Path(name))
