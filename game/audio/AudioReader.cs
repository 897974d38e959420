using KZ.Utils;

/// <summary>Analyses the stage's music in each frame into eight frequency bands, for things that pulse with it.</summary>
public sealed class AudioReader : Component
{
    [Flags]
    public enum AudioSourceMask { ASide = 1, BSide = 2, Drums = 4 }

    public enum AudioBlending { Additive, Multiplicative }

    public const int k_sampleCount = 512, k_bandCount = 8;

    const float FirstDecrease = 0.002f;

    /// <summary>The spectrum of this frame.</summary>
    public static readonly float[] samples = new float[k_sampleCount];

    /// <summary>The spectrum by octaves, and the same with peaks that decay slowly.</summary>
    public static readonly float[] freqBand = new float[k_bandCount], bandBuffer = new float[k_bandCount];

    // These settings have no effect.
    public AudioBlending audioBlending;
    public bool accountForVolume = true, _pushSelectedAudioSourceIntoCustom, hasInitalSamples;

    /// <summary>A source to analyse in place of the music.</summary>
    public AudioSource? _customAudioSource;

    public AudioSourceMask _audioSourceMask = AudioSourceMask.ASide;
    public AudioBlending _audioBlending;

    readonly float[] bufferDecrease = new float[k_bandCount], tempSamples = new float[k_sampleCount];
    bool _hasInitalSamples;

    public static bool IsSourceEnabled(AudioSourceMask checkFor, AudioSourceMask checking) => (checkFor & checking) != 0;

    /// <summary>Compensates a spectrum for the volume at which the source plays. A muted source gives silence.</summary>
    public static void AccountForVolume(float[] sourceSamples, float volume) => Scale(sourceSamples, volume > 0 ? 1 / volume : 0);

    public void GetSpectrumAudioSource()
    {
        if (_customAudioSource != null)
        {
            _customAudioSource.GetSpectrum(samples);
            return;
        }
        _hasInitalSamples = false;
        var count = 0;
        var volume = 0f;
        Read(Audio.MusicController._aSideSource, AudioSourceMask.ASide);
        Read(Audio.MusicController._bSideSource, AudioSourceMask.BSide);
        Read(Audio.MusicController._drumsSource, AudioSourceMask.Drums);
        if (count == 0) return;
        AccountForVolume(samples, volume / count);
        if (_audioBlending == AudioBlending.Multiplicative) Scale(samples, 1f / count);

        void Read(AudioSource? source, AudioSourceMask layer)
        {
            if (source == null || !IsSourceEnabled(layer, _audioSourceMask)) return;
            source.GetSpectrum(tempSamples);
            // The engine returns the spectrum before the volume is applied, but the bands are about what is heard.
            Scale(tempSamples, source.Volume);
            volume += source.Volume;
            AddSamples(samples, tempSamples);
            count++;
        }
    }

    /// <summary>Copies the first spectrum of a frame. Of each further one, every second sample is added.</summary>
    public void AddSamples(float[] sourceSamples, float[] addingSamples)
    {
        if (!_hasInitalSamples) addingSamples.CopyTo(sourceSamples, 0);
        else
            for (var i = 0; i < k_sampleCount; i += 2) sourceSamples[i] += addingSamples[i];
        _hasInitalSamples = true;
    }

    public void MakeFrequencyBands()
    {
        var next = 0;
        for (var band = 0; band < k_bandCount; band++)
        {
            var end = band == k_bandCount - 1 ? k_sampleCount : next + (2 << band);
            var sum = 0f;
            for (; next < end; next++) sum += samples[next] * (next + 1);
            freqBand[band] = sum / end * 10;
        }
    }

    public void BandBuffer()
    {
        for (var band = 0; band < k_bandCount; band++)
        {
            if (freqBand[band] > bandBuffer[band]) (bandBuffer[band], bufferDecrease[band]) = (freqBand[band], FirstDecrease);
            if (freqBand[band] >= bandBuffer[band]) continue;
            bandBuffer[band] -= bufferDecrease[band];
            bufferDecrease[band] *= 2;
        }
    }

    protected override void OnCreated()
    {
        // The peaks are static and outlive a stage. With a decay of 0 they would never fall.
        Array.Fill(bufferDecrease, FirstDecrease);
        if (KZUtils.IsHeadlessMode()) Enabled = false;
    }

    protected override void OnFrame()
    {
        GetSpectrumAudioSource();
        MakeFrequencyBands();
        BandBuffer();
    }

    static void Scale(float[] spectrum, float by)
    {
        for (var i = 0; i < spectrum.Length; i++) spectrum[i] *= by;
    }

    internal static void ResetStatics()
    {
        Array.Clear(samples);
        Array.Clear(freqBand);
        Array.Clear(bandBuffer);
    }
}
