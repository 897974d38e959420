using static KZ.Content.Music.Instrument;

namespace KZ.Content.Music;

/// <summary>The scores, each as it is usually played. A stage changes key, tempo and band, so that no two sound alike.</summary>
public static class Tunes
{
    const string Bar = "-------- ", ThreeBars = Bar + Bar + Bar, ShortBar = "------ ", ThreeShortBars = ShortBar + ShortBar + ShortBar;

    /// <summary>Hands in pockets; on the B side a band that can't stand still.</summary>
    public static Tune Stroll => new(new Score("stroll", new(4, Swing: 0.56f), "C Am F G C Am Dm G F G Em Am F G C G",
        new("g.eg.C.. a.eC.a.. a.fa.C.. b.gb.D.. E.CD.C.. C.ab.a.. a.fg.a.. g.....ab " +
            "C.C.a.f. D.D.b.g. E.E.b.g. C..ba... f.a.C.a. g.b.D.b. E.DC.g.. g.b.D.F.",
            "1..15..5", "--Xx-xXx", Ukulele, Ukulele, new(Drum.Shaker, "xX"), new(Drum.Snap, "--X-")),
        new("eee.g.e. eee.a.e. fff.a.f. ggg.b.D. C.gC.gE. C.aC.aE. D.aD.aF. D.b.g.-- " +
            "a.a.Cba. b.b.DCb. b.b.EDb. C.C.EDC. CCa.f.a. DDb.g.b. EEC.g.C. DDb.DDF.",
            "11155511", "-X", Ukulele, Tuba, new Beat(Drum.Clap, "--X-")),
        [
            new(Drum.Bass, "X--xX--- X---X--x"), new(Drum.Snare, "--X-"), new(Drum.Shaker, "xX"), new(Drum.Tom, ThreeBars + "-----XXX"),
            new(Drum.Block, "X--X--X- -X--X--X --X--X-- X--X----"), new(Drum.Duck, ThreeBars + Bar + ThreeBars + "-----XX-"),
        ]), 120, MusicBox, Kazoo);

    /// <summary>Ponies round the ring.</summary>
    public static Tune Galop => new(new Score("galop", new(4), "C C G G7 G G7 C C F F C C D7 G7 C G7",
        new("g.C.EDC. gf#gag.e. f.b.DCb. fefgf.d. gabCD.b. F.E.D.b. CEDCbCDD# E.C.C.-- " +
            "A.AGF.C. aCFAF.C. G.GFE.C. gCEGE.C. D.F#.A.F#. GFEDCbag C.E.G.E. D.b.gaa#b",
            "1-5-1-5-", "-X-x", ToyPiano, Tuba, new(Drum.Snare, "-x"), new(Drum.Cymbal, "X------- " + ThreeBars)),
        new("E.EEE.C. GF#FEE.C. D.DDD.b. FED#DD.b. b.D.G.D. bCDEF.D. E.D#EG.E. C.g.C.-- " +
            "a.aaC.F. A.G.F.C. g.ggC.E. G.F.E.C. aaf#aD.C. bbgbD.F. EGECgCE. D.G.G.--",
            "1-5-1-5- 1-3-5-3-", "-X", Kazoo, Tuba, new(Drum.Bass, "X-"), new(Drum.Block, "X-xx")),
        [
            new(Drum.Bass, "X-"), new(Drum.Snare, "-X-X-XxX -X-XxX-X -X-X-XxX -X-X----"), new(Drum.Roll, ThreeBars + "----XXXX"),
            new(Drum.Cymbal, "X------- " + Bar), new(Drum.Block, "X-xxX-xx"), new(Drum.Spring, ThreeBars + Bar + "--X----- " + ThreeBars),
        ]), 160, Xylophone, Kazoo);

    /// <summary>A machine that is pleased with itself.</summary>
    public static Tune Clockwork => new(new Score("clockwork", new(4), "Am Am Dm Am F C E E7 Am Am Dm Am F E Am E7",
        new("aEaEC-a- aECEbCa- DFaFD-a- CEaEC-a- fCaCFECa gECEGFEC bEg#Eb-e- efeg#bCDb " +
            "A-E-CDE- A-E-Cba- F-D-aDFA E-C-aCE- FEFCaCF- ED#Ebg#bE- CbaECba- g#-b-E-e-",
            "1-5-8-5-", "--X---X-", Xylophone, Ukulele, new(Drum.Block, "Xx"), new(Drum.Ratchet, ThreeBars + "------X-")),
        new("a-aa-aC- E.D#E-Ca- D-DD-DF- E.DC-ba- a-aa-CF- E.DC-gE- D-Cb-g#e- b...E.-- " +
            "E-EE-EA- A.G#A-EC- F-FF-DA- E.CE-Ca- C-CC-FA- G#.Eb-DE- C-ba-Ca- e-g#-b.--",
            "18181815", "1535", MusicBox, Tuba, new(Drum.Tin, "--X-"), new(Drum.Bass, "X---")),
        [
            new(Drum.Bass, "X---X--x"), new(Drum.Block, "XxXx"), new(Drum.Tin, "--X--X-X --X---XX"), new(Drum.Ratchet, Bar + "----X-X-"),
            new(Drum.Brush, "--X-"), new(Drum.Spring, ThreeBars + "-------X"),
        ])
    { Room = 0.25f }, 132, ToyPiano, Xylophone);

    /// <summary>A blues for the long road.</summary>
    public static Tune Shuffle => new(new Score("shuffle", new(4, Swing: 0.66f), "C7 C7 F7 C7 G7 F7 C7 G7 C7 C7 F7 F7 C7 G7 C7 G7",
        new("g.aC-D#E. C.ag..-- f.aC-DD#. EC.g..-- D.DF-DG. F.D#C-aC. D#EC.agC. b.g...ga " +
            "G.GE-GA. G.EC..D#E F.FD#-Ca. C...-aCD E.GE-Ca. g.bD-FD. D#EC.C.-- -gg#aa#.b.",
            "1.3.5.6. 8.6.5.3.", "-X-x", Ukulele, Ukulele, new(Drum.Brush, "--X-"), new(Drum.Shaker, "Xx")),
        new("CC-a#C-g- CC-a#CD#E- FF-D#F-C- EE-CD#EC- GG-FG-D- FF-D#F-C- E.C.a#.g. gg-gb.D. " +
            "E.G.A#.G. A.G.D#EC. a.C.D#.C. D.C.a.f. gC-ED#EG. F.D.b.g. CC-gD#EC. D.-gg.--",
            "11335565", "X..x----", ToyPiano, Tuba, new(Drum.Clap, "--X-"), new(Drum.Bass, "X---")),
        [
            new(Drum.Bass, "X--xX--- X--xX-x-"), new(Drum.Snare, "-xX--xX-"), new(Drum.Brush, "Xx"), new(Drum.Tin, "X-X--X-- --X-X---"),
            new(Drum.Tom, ThreeBars + "----XXXX"), new(Drum.Duck, ThreeBars + Bar + "X-X----- " + ThreeBars),
        ]), 126, Kazoo, ToyPiano);

    /// <summary>High up, with a long way down.</summary>
    public static Tune Waltz => new(new Score("waltz", new(3), "C Em F C Dm G7 C G F G Em Am Dm G7 C G7",
        new("e.g.C. b...g. a.C.F. E..... F.EDa. b.D.G. E..DC. D...g. A..GF. G...D. G..FE. E...C. D.F.A. G.b.D. C..... b.a.f.",
            "1...-- 5...--", "--X.x.", Ukulele, Ukulele, new Beat(Drum.Triangle, "X----- " + ThreeShortBars)),
        new("GEC.g. GEb.g. AFC.a. G...E. FDa.D. FDb.g. CDEFG. D..... aCF.A. bDG.D. gbE.G. aCE... F.E.D. b.CDF. E.C... g.a.b.",
            "1.---- 5.--3.", "--X-X-", ToyPiano, Tuba, new(Drum.Brush, "--X-x-"), new(Drum.Bass, "x-----")),
        [
            new(Drum.Bass, "X-----"), new(Drum.Brush, "--X-Xx"), new(Drum.Block, "--X-X- --XxX- --X-X- XxXxX-"),
            new(Drum.Triangle, "X----- " + ShortBar), new(Drum.Tom, "X----x X---X-"), new(Drum.Roll, ThreeShortBars + "----XX"),
        ])
    { Room = 0.7f }, 138, Recorder, MusicBox);

    /// <summary>Heave, in six-eight.</summary>
    public static Tune Shanty => new(new Score("shanty", new(2, StepsPerBeat: 3), "Am Am G G Am Am Em Am C G Am Em F G Am Am",
        new("E.EE.a C.DE.. D.DD.g b.CD.. E.EE.F# A.GE.D E.Db.g a..... G.GG.E D.ED.b C.Ca.C b.ge.. f.aC.F D.bg.b a.Cbag a...-e",
            "1.-5.-", "X.xX.x", Ukulele, Tuba, new(Drum.Bass, "X-----"), new(Drum.Clap, "---X--")),
        new("aCEaCE A.EC.a gbDgbD G.Db.g aCEAEC EDCb.a gbEG.E A..a.. CEGCEG GDbg.D ECaCEA G.Eb.. FEFaCF DCDgbD EDCbCb a..a--",
            "1-15-5", "X..x..", Kazoo, Tuba, new(Drum.Tom, "X-xX-x"), new(Drum.Shaker, "Xxx")),
        [
            new(Drum.Bass, "X--X-- X--X-x"), new(Drum.Tom, "X-xXxx X-xX-x X-xXxx XXXXXX"), new(Drum.Clap, "---X--"),
            new(Drum.Shaker, "Xxx"), new(Drum.Tin, ThreeShortBars + "X--X--"), new(Drum.Ratchet, ShortBar + "-----X"),
        ]), 92, Recorder, Kazoo);

    /// <summary>Somebody is up to something.</summary>
    public static Tune Tiptoe => new(new Score("tiptoe", new(4, Swing: 0.6f), "Am Am Am E Dm Am E E7 Am Am F F Dm E Am E7",
        new("a-C-E-D#E F-E-C-a- a-C-E-A- G#...E--- D-F-A-G#A E-C-a--- b-g#-e-fe g#-b-E--- " +
            "E-D#-E-C- a-g#-a--- F-E-F-C- a-g#-a-C- D-F-EDC#D b-E-DCbg# a-E-A--- --e-f#-g#-",
            "1-5-1-5- 1-3-5-3-", "--x---x-", Ukulele, Ukulele, new Beat(Drum.Snap, "--X-")),
        new("ee-ea--- CC-ba--- ee-eC-E- D#E-b---- aa-aD--- EE-Ca--- g#a-bC-D- E...e--- " +
            "AA-EC--- D#E-Ca--- AA-FC--- EF-Ca--- FE-Da-F- ED#-Eb-g#- aC-Ea--- b-g#-e---",
            "1-3-5-3-", "------Xx", MusicBox, Tuba, new Beat(Drum.Brush, "X-xx")),
        [
            new(Drum.Tom, "X---X--- X---X-xx"), new(Drum.Snap, "--X-"), new(Drum.Brush, "X-xx"), new(Drum.Block, "-------- X-X-Xx-- "),
            new(Drum.Bass, "X------x"), new(Drum.Spring, ThreeBars + "------X-"), new(Drum.Triangle, "X------- " + ThreeBars),
        ])
    { Room = 0.5f }, 108, Xylophone, Recorder);

    /// <summary>Slow, and heard through water.</summary>
    public static Tune Lullaby => new(new Score("lullaby", new(3), "C D C D Am Em F G C D Em Am F Fm C G",
        new("g...E. F#...D. E..DC. a..... C.E.A. G...b. a.C.E. D..... E...G. A..GF#. G...E. C..... a.C.F. g#...C. E..DC. b.....",
            "1.....", "158535", MusicBox, Ukulele, new Beat(Drum.Bubble, "----x-- ---x-")),
        new("CEG... DF#A... GEC.g. F#.D... aCE... gbE... FEC.a. b.D... gCE.G. aDF#.A. B.G.E. A.E... F..EF. F.C.g#. g.C.E. D...--",
            "1...5.", "--3585", Xylophone, Tuba, new Beat(Drum.Brush, "--x-x-")),
        [
            new(Drum.Tom, "X--x-- X--xX-"), new(Drum.Bubble, "-xX-Xx --XxX- -xX-X- XxXxXx"), new(Drum.Brush, "--X-x-"),
            new(Drum.Bass, "X-----"), new(Drum.Triangle, "x----- " + ShortBar),
        ])
    { Room = 1.4f }, 88, SlideWhistle, ToyPiano);

    /// <summary>The menu's: a lazy afternoon in the zoo. Only its sides are heard.</summary>
    public static Tune Picnic => new(new Score("picnic", new(4, Swing: 0.55f), "F C G Am F C G C F G Em Am Dm G C C",
        new("a.C.F..E E...C.g. b.D.G..F E.....-- a.C.F.A. G..EC.g. a.b.D.b. C.....-- " +
            "A..GF.C. D..Cb.g. G..FE.b. C...a.C. D.F.A.F. G.D.b.D. C.E.G.E. C.....--",
            "1...5...", "15385838", Ukulele, Ukulele, new Beat(Drum.Shaker, "--x-")),
        new("F.Ca.CF. E.Cg.CE. D.bg.bD. C.E.a... F.Ca.CA. G.EC.EG. F.D.b.g. C...g... " +
            "aCF.aCF. bDG.bDG. gbE.G.E. A...E... F.E.D.a. b.C.D.F. E..DC.g. C.....--",
            "1..15...", "--x.-xx.", Ukulele, Ukulele, new Beat(Drum.Brush, "--x-")),
        [new(Drum.Tom, "X--xX---"), new(Drum.Brush, "--X-"), new(Drum.Shaker, "Xx")])
    { Room = 0.6f }, 96, MusicBox, Recorder);

    /// <summary>The pause's: please hold the line. Only its A side is heard.</summary>
    public static Tune Waiting
    {
        get
        {
            var side = new Side("E..C..g. a...--CE F..D..a. b...--gb E..G..E. C...--aC D..F..b. C...----",
                "1..55..1", "x.-x.-x- --x.-x.-", Ukulele, Ukulele, new(Drum.Shaker, "x"), new(Drum.Block, "x--x--x- --x--x--"));
            return new(new Score("waiting", new(4), "C Am Dm G7 C Am G7 C", side, side, side.Beats), 104, ToyPiano, SlideWhistle, Tonic.BFlat);
        }
    }
}
