/*
 * Names kinds and lengths of beats: BeatType values combine as bits, while BeatValue simply counts
 * up from 0.
 */
namespace SynchronizerData;

[Flags]
public enum BeatType { None = 0, OffBeat = 1, OnBeat = 2, UpBeat = 4, DownBeat = 8 }

public enum BeatValue
{
    None, SixteenthBeat, SixteenthDottedBeat, EighthBeat, EighthDottedBeat, QuarterBeat, QuarterDottedBeat, HalfBeat, HalfDottedBeat,
    WholeBeat, WholeDottedBeat,
}
