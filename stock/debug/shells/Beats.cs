// Shells of things that keep time with music. They hold their fields and do nothing.
using SynchronizerData;

public sealed class BeatSynchronizer : Component
{
    public delegate void AudioStartAction(double syncTime);

    /// <summary>
    /// Holds the subscribers of OnAudioStart. Being static, it keeps them reachable after their
    /// objects are gone, until they unsubscribe or ResetStatics drops them all.
    /// </summary>
    static AudioStartAction? listeners;

    public float bpm, startDelay;
    public bool playOnStart;
    public AudioSource? audioSource;
    public AudioSource[] extraAudioSources = [];

    /// <summary>Never raised.</summary>
    public static event AudioStartAction? OnAudioStart { add => listeners += value; remove => listeners -= value; }

    /// <summary>
    /// Takes the time but does not call the listeners, so subscribing to OnAudioStart has no
    /// visible effect.
    /// </summary>
    public void StartAudio(double time) { }
    public void StopAudio() { }

    internal static void ResetStatics() => listeners = null;
}

public sealed class BeatCounter : Component
{
    public BeatValue beatValue, beatOffset;
    public int beatScalar;
    public BeatType beatType;
    public float loopTime, nextBeatSample, samplePeriod, sampleOffset, currentSample;
    public AudioSource? audioSource;
    public GameObject[] observers = [];

    public double GetNextBeatTime() => 0;
    /// <summary>
    /// Ends at its first step without a wait, so a routine that runs it is finished at once. The
    /// yield break is what makes the method an iterator.
    /// </summary>
    public IEnumerator<Wait> BeatCheck() { yield break; }
}

public sealed class BeatObserver : Component
{
    public float beatWindow;
    /// <summary>
    /// BeatType is a set of flags, so one mask can hold several kinds: OnBeat and DownBeat together
    /// are 2 + 8 = 10.
    /// </summary>
    public BeatType beatMask;

    public void BeatNotify() { }
    public void BeatNotify(BeatType beatType) { }
    public IEnumerator<Wait> WaitOnBeat(BeatType beatType) { yield break; }
}

public sealed class PatternCounter : Component
{
    /// <summary>
    /// Independent of samplePeriods below: nothing here keeps the two arrays at one length.
    /// </summary>
    public BeatValue[] beatValues = [];
    public int beatScalar, sequenceIndex;
    public float loopTime;
    public AudioSource? audioSource;
    public GameObject[] observers = [];
    public float[] samplePeriods = [];

    public IEnumerator<Wait> PatternCheck() { yield break; }
}

public sealed class LightBehavior1 : Component
{
    public Colour[] colorSequence = [];
    public BeatObserver? beatObserver;
    public int beatCounter;
}

public sealed class ParticlesBehavior : Component
{
    public BeatObserver? beatObserver;
    public ParticleSystem? particleBurst;
}

public sealed class AudioMixerTestManager : BehaviourSingleton<AudioMixerTestManager>
{
    public sealed class AudioData
    {
        public AudioClip? clip;
        public float tempo;
    }

    public List<AudioData> songs = [];
    /// <summary>
    /// Six slots that are null until filled, so each entry needs its own check.
    /// </summary>
    public AudioSource?[] sources = new AudioSource?[6];
    public string firstSnapshot = "", secondSnapshot = "";
    public AudioMixer? mixer;
    public float currentTempo, nextTempo, transitionInBars, transitionOutBars, transitionInMultiplier, transitionOutMultiplier;
    public BeatObserver[] beatObservers = [];
    public BeatCounter[] beatCounters = [];
    public BeatSynchronizer[] beatSynchronizers = [];

    /// <summary>
    /// Zero for any tempo; a float divided by it gives infinity or NaN, not an exception.
    /// </summary>
    public float GetBeatLengthInSeconds(float tempo) => 0;
    public float GetNewTrackSpeed() => 0;
    public IEnumerator<Wait> UpdateWeights() { yield break; }
}
