/*
 * Supplies the written music as Tune values, each property pairing a Score with its usual tempo
 * and two lead instruments. The lines stay plain text here; sound is made only when Tune.Render
 * passes the tune to a LayerRenderer. The number of chords sets the length: Stroll has 16 chords
 * of 8 steps, so 128 steps. Its melody must fill the same 128 once each "*" has become the hook:
 * three hooks of 16 and ten written bars of 8. Notation repeats a shorter line from its start and
 * cuts a longer one, so a missing sign shifts what follows against the chords instead of raising
 * an error.
 */
using static KZ.Content.Music.Instrument;

namespace KZ.Content.Music;

/// <summary>
/// The scores, each as it is usually played. A stage changes key, tempo and instruments, so that no two stages sound alike.
/// </summary>
/// <remarks>
/// The hook comes in the first, the second and the last phrase of four bars. Each phrase ends with a rest, and one of its bars is fuller or
/// emptier than those beside it. The B side plays the same tune in a livelier way.
/// </remarks>
public static class Tunes
{
    /// <summary>
    /// Silent bars that push a drum's fill to the end of a longer pattern. ThreeBars and a bar of
    /// "-----XXX" make 24 + 8 = 32 steps, so the hits come at steps 29 to 31, counted from 0, and
    /// again 32 steps later. The short forms have 6 steps, for the waltz (3 beats of 2) and the
    /// shanty (2 beats of 3). A bar of the wrong length would make the pattern drift against the
    /// metre. The space at the end is for the reader, as Notation skips spaces when it counts
    /// signs.
    /// </summary>
    const string Bar = "-------- ", ThreeBars = Bar + Bar + Bar, ShortBar = "------ ", ThreeShortBars = ShortBar + ShortBar + ShortBar;

    /// <summary>A relaxed walk.</summary>
    public static Tune Stroll => new(new Score("stroll", new(4, Swing: 0.56f), "C Am F G C Am Dm G F G Em Am C Am F G",
        new(Hook: "g.eg.C.. a.eC.a..",
            "* a.fa.C.. D.....-- * a.fg.a.. g.....-- " +
            "C.C.a.f. D.D.b.g. EEDCb.g. a.C...-- * a.fa.C.. b.D...--",
            "1..15..5", "--Xx-xXx", Ukulele, Ukulele, new(Drum.Shaker, "xX"), new(Drum.Snap, "--X-")),
        new(Hook: "ggegC.C. aaeCa.--",
            "* aafaC.C. D.D.D.-- * aafgaCa. g.g.g.-- " +
            "CCC.a.f. DDD.b.g. EEEDCbag a.C...-- * aafaC.F. b.D.G.--",
            "11155511", "-X", Ukulele, Tuba, new Beat(Drum.Clap, "--X-")),
        [
            new(Drum.Bass, "X--xX--- X---X--x"), new(Drum.Snare, "--X-"), new(Drum.Shaker, "xX"), new(Drum.Tom, ThreeBars + "-----XXX"),
            new(Drum.Block, "X--X--X- -X--X--X --X--X-- X--X----"), new(Drum.Duck, ThreeBars + Bar + ThreeBars + "-----XX-"),
        ]), 120, MusicBox, Kazoo);

    /// <summary>A circus galop.</summary>
    public static Tune Galop => new(new Score("galop", new(4), "C C G7 G7 C C D7 G7 F F C C C C G7 C",
        new(Hook: "g.C.EDC. gf#gag.e.",
            "* f.b.DCb. D.D.D.-- * F#EDCD.a. b.a.g.-- " +
            "A.AGF.C. a.C.F.-- GGGFEDC. g.C.E.-- * DEFDb.g. C.C.C.--",
            "1-5-1-5-", "-X-x", ToyPiano, Tuba, new(Drum.Snare, "-x"), new(Drum.Cymbal, "X------- " + ThreeBars)),
        new(Hook: "gCCCEDC. gf#gagee.",
            "* fbbbDCb. D.D.D.-- * F#EDCDDa. b.a.g.-- " +
            "AAAGF.C. aaCCF.-- GGGFEDC. ggCCE.-- * DEFDbgab C.C.C.--",
            "1-5-1-5- 1-3-5-3-", "-X", Kazoo, Tuba, new(Drum.Bass, "X-"), new(Drum.Block, "X-xx")),
        [
            new(Drum.Bass, "X-"), new(Drum.Snare, "-X-X-XxX -X-XxX-X -X-X-XxX -X-X----"), new(Drum.Roll, ThreeBars + "----XXXX"),
            new(Drum.Cymbal, "X------- " + Bar), new(Drum.Block, "X-xxX-xx"), new(Drum.Spring, ThreeBars + Bar + "--X----- " + ThreeBars),
        ]), 160, Xylophone, Kazoo);

    /// <summary>A chant of football fans, who clap in the rests.</summary>
    public static Tune Kickoff => new(new Score("kickoff", new(4), "C C F F C C G G Am Em F G C C G C",
        new(Hook: "C.C.g.C. E..DC.--",
            "* F.F.C.F. A...F.-- * D.D.b.D. G.....-- " +
            "E..EE.C. b..bb.g. a.aaC.F. G.....-- * D.D.b.g. C...C.--",
            "1...5...", "--X---X-", Ukulele, Tuba, new(Drum.Clap, Bar + "------XX"), new(Drum.Bass, "X---")),
        new(Hook: "CCCCg.C. EEEDC.--",
            "* FFFFC.F. A.A.F.-- * DDDDb.D. G.G.G.-- " +
            "EEEEE.C. bbbbb.g. aaaaC.F. G.G.G.-- * DDDDb.g. C.C.C.--",
            "1-5-1-5-", "-X", Ukulele, Tuba, new(Drum.Clap, Bar + "------XX"), new(Drum.Snare, "--x-")),
        [
            new(Drum.Bass, "X---X-X-"), new(Drum.Snare, "--X---Xx"), new(Drum.Clap, "X-X-XXX- XXXX-XX-"), new(Drum.Tom, ThreeBars + "----XXXX"),
            new(Drum.Tin, "xx"), new(Drum.Duck, ThreeBars + Bar + ThreeBars + "-----XX-"),
        ]), 138, Kazoo, Xylophone);

    /// <summary>A mechanical tune in minor, for machines.</summary>
    public static Tune Clockwork => new(new Score("clockwork", new(4), "Am E Dm E Am E F Am C G Dm E Am E E Am",
        new(Hook: "aEaEC.a. bEbED.b.",
            "* DFDFA.F. E...E.-- * CFCFA.F. E.C.a.-- " +
            "GGGEC.-- DDDbg.-- FFFDaDFA E...E.-- * E.D.b.g#. a...a.--",
            "1.5.8.5.", "--X---X-", Xylophone, Ukulele, new(Drum.Block, "Xx"), new(Drum.Ratchet, ThreeBars + "------X-")),
        new(Hook: "a-aaE-C- b-bbE-D-",
            "* D-DDF-A- G#---E--- * C-CCF-A- E-C-a--- " +
            "GEGEC-E- DbDbg-b- FDFDaDFA G#-E-b--- * EDbg#E-D- a-a-a---",
            "18181815", "1535", MusicBox, Tuba, new(Drum.Tin, "--X-"), new(Drum.Bass, "X---")),
        [
            new(Drum.Bass, "X---X--x"), new(Drum.Block, "XxXx"), new(Drum.Tin, "--X--X-X --X---XX"), new(Drum.Ratchet, Bar + "----X-X-"),
            new(Drum.Brush, "--X-"), new(Drum.Spring, ThreeBars + "-------X"),
        ])
    { Room = 0.25f }, 132, ToyPiano, Xylophone);

    /// <summary>A hectic polka, for kitchens.</summary>
    public static Tune Polka => new(new Score("polka", new(4), "C G G7 C C G D7 G F C G7 C C G G7 C",
        new(Hook: "EFEDC.g. b.D.g.--",
            "* FGFED.b. C.E.C.-- * F#.A.F#.D. G...g.-- " +
            "AAA.F.C. GGG.E.C. FDbgbDF. E...E.-- * FGFED.b. C.C.C.--",
            "1.--5.--", "--X---X-", Ukulele, Tuba, new(Drum.Tin, "--x---x-"), new(Drum.Snap, "X---")),
        new(Hook: "E-EFEDC- b-bbDbg-",
            "* F-FGFED- C-C-C--- * F#-F#F#A-F#- G-G-g--- " +
            "A-AAF-C- G-GGE-C- F-FFDbgb E-E-E--- * F-FGFDb- C-C-C---",
            "1-5-1-5-", "-X", Ukulele, Tuba, new(Drum.Tin, "-X-x"), new(Drum.Bass, "X---")),
        [
            new(Drum.Bass, "X---X---"), new(Drum.Tin, "--X-X-Xx --XxX-X-"), new(Drum.Block, "-X"), new(Drum.Brush, "--X-"),
            new(Drum.Ratchet, ThreeBars + "----X-X-"), new(Drum.Spring, ThreeBars + Bar + "------X- " + ThreeBars),
        ])
    { Room = 0.25f }, 132, Xylophone, Kazoo);

    /// <summary>A blues shuffle, for long roads.</summary>
    public static Tune Shuffle => new(new Score("shuffle", new(4, Swing: 0.66f), "C7 C7 F7 C7 C7 C7 G7 G7 F7 F7 C7 C7 C7 C7 G7 C7",
        new(Hook: "g.aC-D#E. C.ag..--",
            "* a.CD#-FD#. C.....-- * b.DF-FD. G.....-- " +
            "A.AF-D#C. aCD#C..-- G.GE-Ca#. g.....-- * F.D.b.g. C.--C.--",
            "1.3.5.8. 8.6.5.3.", "-X-x", Ukulele, Ukulele, new(Drum.Brush, "--X-"), new(Drum.Shaker, "Xx")),
        new(Hook: "gg-aC-D#E CCagg.--",
            "* aa-CD#-FD# CC-CC.-- * bb-DF-DF GG-GG.-- " +
            "AA-FD#-Ca FF-D#C.-- GG-EC-a#g EE-CC.-- * FF-DD-bg C.-C..--",
            "11335565", "X..x----", ToyPiano, Tuba, new(Drum.Clap, "--X-"), new(Drum.Bass, "X---")),
        [
            new(Drum.Bass, "X--xX--- X--xX-x-"), new(Drum.Snare, "-xX--xX-"), new(Drum.Brush, "Xx"), new(Drum.Tin, "X-X--X-- --X-X---"),
            new(Drum.Tom, ThreeBars + "----XXXX"), new(Drum.Duck, ThreeBars + Bar + "X-X----- " + ThreeBars),
        ]), 126, Kazoo, ToyPiano);

    /// <summary>A sunny calypso.</summary>
    public static Tune Calypso => new(new Score("calypso", new(4), "C G7 G7 C C G7 F G F C G7 C C G7 G7 C",
        new(Hook: "C..E..G. F.E.D..-",
            "* b..D..F. E.....-- * a..C..F. D.....-- " +
            "-AAA.GF. E..C..-- -GGG.FD. E..C..-- * bbD.F.D. C..C..--",
            "1..5..8.", "-xX--xX-", Ukulele, Ukulele, new(Drum.Shaker, "xXxx"), new(Drum.Block, "X--X--X-")),
        new(Hook: "CCE.EGG. FFE.D.--",
            "* bbD.DFF. E.E.E.-- * aaC.CFF. D.D.D.-- " +
            "-AAAAGF. E.EC..-- -GGGGFD. E.EC..-- * bbD.FDb. C.C.C.--",
            "1..5..1.", "--X--XX-", Ukulele, Tuba, new(Drum.Tin, "X--X--X-"), new(Drum.Bass, "X---")),
        [
            new(Drum.Bass, "X--X--X-"), new(Drum.Tin, "X-xX-xX- X-xX-XxX"), new(Drum.Shaker, "xXxx"), new(Drum.Tom, "-----XX- ---X--XX"),
            new(Drum.Snap, "--X-"), new(Drum.Bubble, ThreeBars + "----X-X-"),
        ]), 112, Xylophone, SlideWhistle);

    /// <summary>A cheerful jingle from an advertisement.</summary>
    public static Tune Jingle => new(new Score("jingle", new(4, Swing: 0.62f), "C C G7 G7 C C F G Am Em F G C C G7 C",
        new(Hook: "GG-GA.G. E..C..--",
            "* FF-FG.F. D..b..-- * A.F.C.F. G.....-- " +
            "C.E.A.E. G.E.b.-- a.C.F.A. G.....-- * F.D.b.g. C.....--",
            "1.5.8.5.", "x-x-", Ukulele, Ukulele, new(Drum.Snap, "--X-"), new(Drum.Triangle, ThreeBars + "----X---")),
        new(Hook: "GGGGA.GE C-E-C---",
            "* FFFFG.FD b-D-b--- * AAFFC.F. G-G-G--- " +
            "CCEEA.E. GGEEb.b- aaCCF.A. G-G-G--- * FFDDb.g. C-C-C---",
            "1.5.8.5.", "-X", Ukulele, Tuba, new(Drum.Clap, "--X-"), new(Drum.Shaker, "Xx")),
        [
            new(Drum.Bass, "X--xX---"), new(Drum.Snap, "--X-"), new(Drum.Brush, "Xx"), new(Drum.Clap, Bar + "--X---XX"),
            new(Drum.Block, "X--X--X- -X--X---"), new(Drum.Duck, ThreeBars + Bar + ThreeBars + "--X-X---"),
        ]), 104, Recorder, Kazoo);

    /// <summary>A light waltz, for stages high up.</summary>
    public static Tune Waltz => new(new Score("waltz", new(3), "C Em F C C Em Dm G F G Em Am C Em G7 C",
        new(Hook: "E.G.E. b...g-",
            "* a.C.F. E....- * F.D.a. b....- " +
            "A..GF. G...D- gbEGE. C....- * F.D.b. C....-",
            "1...-- 5...--", "--X.x.", Ukulele, Ukulele, new Beat(Drum.Triangle, "X----- " + ThreeShortBars)),
        new(Hook: "EGE.E. bgb.g-",
            "* aCF.F. E.C..- * FDa.F. D.b..- " +
            "AFC.A. GDb.G- gbEGEb C....- * FDbDFD C.C..-",
            "1.---- 5.--3.", "--X-X-", ToyPiano, Tuba, new(Drum.Brush, "--X-x-"), new(Drum.Bass, "x-----")),
        [
            new(Drum.Bass, "X-----"), new(Drum.Brush, "--X-Xx"), new(Drum.Block, "--X-X- --XxX- --X-X- XxXxX-"),
            new(Drum.Triangle, "X----- " + ShortBar), new(Drum.Tom, "X----x X---X-"), new(Drum.Roll, ThreeShortBars + "----XX"),
        ])
    { Room = 0.7f }, 138, Recorder, MusicBox);

    /// <summary>A sea shanty in six-eight.</summary>
    public static Tune Shanty => new(new Score("shanty", new(2, StepsPerBeat: 3), "Am Am G G Am Am Em Am C G F Em Am Am G Am",
        new(Hook: "a.EE.D C.Ea.-",
            "* g.DD.C b....- * E.Db.g a....- " +
            "G.GG.E D.DD.b C.CCaf e....- * D.Db.g a..a.-",
            "1.-5.-", "X.xX.x", Ukulele, Tuba, new(Drum.Bass, "X-----"), new(Drum.Clap, "---X--")),
        new(Hook: "aEEEED CCEa.-",
            "* gDDDDC b..b.- * EEDb.g a..a.- " +
            "GEGE.C DbDb.g CaCafa e..e.- * DbDg.b a..a.-",
            "1-15-5", "X..x..", Kazoo, Tuba, new(Drum.Tom, "X-xX-x"), new(Drum.Shaker, "Xxx")),
        [
            new(Drum.Bass, "X--X-- X--X-x"), new(Drum.Tom, "X-xXxx X-xX-x X-xXxx XXXXXX"), new(Drum.Clap, "---X--"),
            new(Drum.Shaker, "Xxx"), new(Drum.Tin, ThreeShortBars + "X--X--"), new(Drum.Ratchet, ShortBar + "-----X"),
        ]), 92, Recorder, Kazoo);

    /// <summary>A waddling tune, for penguins. It slides in the third phrase.</summary>
    public static Tune Waddle => new(new Score("waddle", new(4, Swing: 0.56f), "Am F Dm E Am F E Am C G F E Am F E Am",
        new(Hook: "a-A-g-G- f-F-C---",
            "* d-D-f-F- e-E----- * E-D-b-g#- a------- " +
            "E..DC.g. D..Cb.-- C..ba.f. E.....-- * e-E-g#-G#- a-A-----",
            "1---5---", "--x---x-", Ukulele, Tuba, new(Drum.Brush, "X-x-"), new(Drum.Triangle, "X------- " + ThreeBars)),
        new(Hook: "aaA-ggG- ffF-C---",
            "* ddD-ffF- eeE-E--- * EED-bbg#- a-a-a--- " +
            "EEDDCCg- DDCCb-b- CCCbaaf- E-E-E--- * eeE-g#g#G#- a-A-a---",
            "1-5-1-5-", "-X-x", Ukulele, Tuba, new(Drum.Snap, "--X-"), new(Drum.Duck, ThreeBars + "------X-")),
        [
            new(Drum.Tom, "X---X--- X---X-xx"), new(Drum.Brush, "X-xx"), new(Drum.Block, "X-x-X-x- X-x-X---"), new(Drum.Bass, "X---"),
            new(Drum.Duck, Bar + "-----XX- "), new(Drum.Triangle, "X------- " + ThreeBars),
        ])
    { Room = 0.7f }, 112, MusicBox, Recorder);

    /// <summary>A tune of pauses, for sneaking.</summary>
    public static Tune Tiptoe => new(new Score("tiptoe", new(4, Swing: 0.6f), "Am Am Am E Am Am Dm E F F Dm E Am Am E Am",
        new(Hook: "a-C-E-D#E --C-a.--",
            "* a-C-E-A- G#.--E.-- * D-F-A-G#A E.--E.-- " +
            "C-b-C-F- a...---- D-C#-D-A- G#-E...-- * b-E-D-g#- a...----",
            "1.5.1.5. 1.3.5.3.", "--X.--X.", Ukulele, Ukulele, new Beat(Drum.Snap, "--X-")),
        new(Hook: "aaC-E-D#E --CCa---",
            "* aaC-E-A- G#-G#-E--- * DDF-A-F- E-E-E--- " +
            "CCb-C-F- a-a-a--- DDC#-D-A- G#-E-b--- * bbE-D-g#- a-a-a---",
            "1-3-5-3-", "------Xx", MusicBox, Tuba, new Beat(Drum.Brush, "X-xx")),
        [
            new(Drum.Tom, "X---X--- X---X-xx"), new(Drum.Snap, "--X-"), new(Drum.Brush, "X-xx"), new(Drum.Block, "-------- X-X-Xx-- "),
            new(Drum.Bass, "X------x"), new(Drum.Spring, ThreeBars + "------X-"), new(Drum.Triangle, "X------- " + ThreeBars),
        ])
    { Room = 0.5f }, 108, Xylophone, Recorder);

    /// <summary>A slow lullaby that sounds as if heard under water.</summary>
    public static Tune Lullaby => new(new Score("lullaby", new(3), "C D Am Em C D F G Am Em F G C D Fm C",
        new(Hook: "g...E. F#...D-",
            "* EDC.a. b....- * CDC.a. g....- " +
            "C.E.A. G...E- FEF.C. D....- * C.g#fg#. g....-",
            "1.....", "158535", MusicBox, Ukulele, new Beat(Drum.Bubble, "----x-- ---x-")),
        new(Hook: "gCE.E. aDF#.D-",
            "* CEC.a. b.g..- * aCFCa. g.b..- " +
            "aCE.A. gbE.G- aCFAF. D.b..- * g#CFCg#. g.C..-",
            "1...5.", "--3585", Xylophone, Tuba, new Beat(Drum.Brush, "--x-x-")),
        [
            new(Drum.Tom, "X--x-- X--xX-"), new(Drum.Bubble, "-xX-Xx --XxX- -xX-X- XxXxXx"), new(Drum.Brush, "--X-x-"),
            new(Drum.Bass, "X-----"), new(Drum.Triangle, "x----- " + ShortBar),
        ])
    { Room = 1.4f }, 88, SlideWhistle, ToyPiano);

    /// <summary>
    /// The menu's tune: a lazy afternoon in the zoo. Only one side is heard for as long as one stays, so both are twice as long.
    /// </summary>
    public static Tune Picnic => new(new Score("picnic", new(4, Swing: 0.55f),
        "F C G Am F C G C F C Dm G F C G C Am Em F C F C Dm G F C G Am F C G C",
        new(Hook: "a.C.F.E. C...g.--",
            "* b.D.G.F. E.....-- * D.b.g.b. C.....-- A.AGF.C. G.GFE.C. F.E.D.F. D.....-- * D.E.D.b. C.....-- " +
            "E...C... b...g.-- C...a... g.....-- * dfaDF.A. G.....-- * b.D.G.F. E.....-- * D.b.g.b. C.....--",
            "1...5...", "15385838", Ukulele, Ukulele, new Beat(Drum.Shaker, "--x-")),
        new(Hook: "aaC.F.E. CCg...--",
            "* bbD.G.F. E.E...-- * DDb.gab. C.....-- AFC.A.F. GEC.G.E. FEDaF.D. G.....-- * DED.b.g. C.....-- " +
            "EEC.a... bbg.b.-- CCa.f... g.....-- * dfaDF.A. G.G...-- * bbD.G.F. E.E...-- * DDb.gab. C.....--",
            "1..15...", "--x.-xx.", Ukulele, Ukulele, new Beat(Drum.Brush, "--x-")),
        [new(Drum.Tom, "X--xX---"), new(Drum.Brush, "--X-"), new(Drum.Shaker, "Xx")])
    { Room = 0.6f }, 96, MusicBox, Recorder);

    /// <summary>The pause's tune, like that of a telephone queue. Only its A side is heard.</summary>
    public static Tune Waiting
    {
        // The getter has a body because one Side must be named to be used for more than one layer.
        // As with the other properties here, nothing is kept: each read builds a new Tune, Score
        // and Side. Two reads do not compare as equal either, since records compare their Beat
        // arrays by reference. A caller that needs the same object again has to hold on to it,
        // while In and On return changed copies and leave the tune they are called on as it was.
        get
        {
            // The hook's two bars come twice, with two written bars after each, which gives 8 bars
            // or 64 steps. Dots lengthen the sign before them: "E..C..g." is three notes of 3, 3
            // and 2 steps, and "a.....--" holds for 6 and rests for 2. The bass fills one bar (3 +
            // 1 + 3 + 1) and repeats, whereas the harmony and the block take two bars. Two beats
            // can be written as new(...), but a lone one needs new Beat(...), because new(...)
            // would then be taken for the whole params array.
            var side = new Side(Hook: "E..C..g. a.....--", "* F..D..a. b.....-- * D..F..b. C.....--",
                "1..55..1", "x.-x.-x- --x.-x.-", Ukulele, Ukulele, new(Drum.Shaker, "x"), new(Drum.Block, "x--x--x- --x--x--"));
            // Eight chords of 4 beats match the 64 steps of the melody; at 104 beats per minute
            // that is about 18.5 seconds. Both sides are the same object and the drum layer
            // borrows its beats, so Soundtrack.Config, which makes a clip of each layer, finds all
            // three filled. This tune alone names its tonic, the others staying at C: BFlat is -2,
            // which Notation.Hertz turns into about 233 Hz. The notes above are still written as
            // if in C. Clips are named after the score and layer, such as "waiting-ASide", without
            // key or tempo.
            return new(new Score("waiting", new(4), "C Am Dm G7 C Am G7 C", side, side, side.Beats), 104, ToyPiano, SlideWhistle, Tonic.BFlat);
        }
    }
}
