namespace Toybox;

/// <summary>
/// Plays a clip at its object's position. All settings can change while it plays, and take effect at the end of the frame.
/// </summary>
public sealed class AudioSource : Component
{
    static readonly List<AudioSource> Sounding = [];

    [Authored] AudioClip? clip;
    Voice? voice;
    Vector3 lastPosition;
    bool complained;

    /// <summary>The clip to play. Setting another one stops the present one.</summary>
    public AudioClip? Clip
    {
        get => clip;
        set
        {
            if (ReferenceEquals(clip, value)) return;
            Stop();
            clip = value;
        }
    }

    public bool Loop { get; set; }

    /// <summary>The playback speed: at 2 an octave higher and half as long; at 0 it stands still, but counts as playing.</summary>
    public float Pitch { get; set; } = 1;

    /// <summary>The volume from 0 to 1. At 0 the source goes on playing.</summary>
    public float Volume { get; set; } = 1;

    public bool Mute { get; set; }

    /// <summary>The mixer group to which it belongs; null bypasses the mixer.</summary>
    public AudioGroup? Output { get; set; }

    /// <summary>How spatial the sound is: 0 is the same everywhere, 1 comes from the object's position.</summary>
    public float SpatialBlend { get; set; }

    /// <summary>The distance up to which the sound has its full volume; 0 counts as 1.</summary>
    public float MinDistance { get; set; } = 1;

    /// <summary>The distance from which on the sound does not get any quieter.</summary>
    public float MaxDistance { get; set; } = 500;

    public float DopplerLevel { get; set; }

    /// <summary>Stored only: this mix has no spread, effects or reverb.</summary>
    public float Spread;

    /// <inheritdoc cref="Spread"/>
    public bool BypassEffects, BypassReverbZones, BypassListenerEffects;

    /// <summary>Whether it plays each time it is enabled.</summary>
    public bool PlayOnEnable { get; set; }

    /// <summary>Whether it plays, which includes a delay before the start; false while paused, after a stop and after the end.</summary>
    public bool Playing => voice is { Ended: false } && !Paused;

    public bool Paused { get; private set; }

    /// <summary>The position in the clip in seconds.</summary>
    public float Time => voice is not null && clip != null ? (float)(voice.Position / clip.Rate) : 0;

    /// <summary>Plays from the beginning, if needed after a delay in real seconds.</summary>
    public void Play(float delay = 0)
    {
        Stop();
        if (clip == null || clip.Count == 0 || !ActiveAndEnabled) return;
        clip.Prepare();
        voice = Sound.Begin(clip, Math.Max(0, (int)(delay * Sound.Rate)));
        lastPosition = Transform.DrawnPosition;
        Sounding.Add(this);
    }

    public void Pause()
    {
        if (Playing) Paused = true;
    }

    public void Unpause() => Paused = false;

    public void Stop()
    {
        Paused = false;
        if (voice is null) return;
        voice.Release();
        voice = null;
        Sounding.Remove(this);
    }

    /// <summary>
    /// Gives the strength of 512 frequency bands in the first channel, from 1,024 samples and before the volume. A full sine gives
    /// 1.
    /// </summary>
    public void GetSpectrum(Span<float> bands)
    {
        if (voice is null || Paused || voice.Clip.Samples.Length == 0) bands.Clear();
        else Spectrum.Of(voice, bands);
    }

    protected override void OnEnabled()
    {
        if (PlayOnEnable) Play();
    }

    protected override void OnDisabled() => Stop();

    /// <summary>Passes the present settings of every source to its voice.</summary>
    internal static void UpdateAll()
    {
        for (var i = Sounding.Count - 1; i >= 0; i--)
        {
            var source = Sounding[i];
            if (source.voice!.Ended)
            {
                source.voice.Release();
                source.voice = null;
                source.Paused = false;
                Sounding.RemoveAt(i);
                continue;
            }
            source.Update();
        }
    }

    void Update()
    {
        var place = Transform.DrawnPosition;
        var level = Mute ? 0 : Math.Clamp(Volume, 0, 1) * (Output?.Level ?? 1) * AudioListener.Volume;
        var blend = Math.Clamp(SpatialBlend, 0, 1);
        var pitch = Math.Max(Pitch, 0);
        float left = 0, right = 0;
        if (blend > 0 && AudioListener.Active is { } listener)
        {
            var way = place - listener.Transform.DrawnPosition;
            var distance = way.Length();
            var near = MinDistance <= 0 ? 1 : MinDistance;
            var reach = near >= MaxDistance ? 1 : near / Math.Clamp(distance, near, MaxDistance);
            var side = distance < 0.01f ? 0 : Vector3.Dot(way / distance, Vector3.Transform(Vector3.UnitX, listener.Transform.DrawnRotation));
            // Equal-power panning: as loud in the middle as at a side, and never quite silent in the far ear.
            var angle = (side * 0.85f + 1) * MathF.PI / 4;
            left = reach * blend * MathF.Cos(angle) * MathF.Sqrt(2);
            right = reach * blend * MathF.Sin(angle) * MathF.Sqrt(2);
            if (DopplerLevel > 0 && Clock.RealDelta > 0 && distance > 0.01f)
            {
                var speed = Vector3.Dot((place - lastPosition) / Clock.RealDelta, way / distance) * DopplerLevel;
                pitch *= Math.Clamp(343 / Math.Max(343 + speed, 100), 0.5f, 2);
            }
        }
        var flat = level * (1 - blend);
        (left, right) = (level * left, level * right);
        if (!float.IsFinite(flat + left + right + pitch))
        {
            if (!complained) Log.Warning("A sound has a volume, pitch or place that is no number; it is silent.", this);
            complained = true;
            flat = left = right = pitch = 0;
        }
        voice!.SetTargets(flat, left, right, pitch, Loop, Paused);
        lastPosition = place;
    }

    internal static void Reset() => Sounding.Clear();
}
