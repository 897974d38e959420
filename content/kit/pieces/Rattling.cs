/*
 * Each frame turns the component's age into one strength, which scales the shake, the glow and the
 * pitch of the knocks. Creation gathers the renderers and clips, so Clatter must be set by then,
 * while Look is read anew each frame. The start draws each instance's own delay and pitch.
 */
using Audio;
using KZ.Content.Sounds;

namespace KZ.Content;

/// <summary>Shakes a piece's look ever harder, with a glow and a clatter, and then removes itself. Colliders stay where they are.</summary>
sealed class Rattling : Component
{
    const float Shake = 0.045f, Knocks = 11, HearingDistance = 14, Volume = 0.16f;

    static readonly Property Emission = "_EmissionColor";
    static readonly Colour Glow = new(0.55f, 0.3f, 0.12f);

    readonly PropertyBlock block = new();
    List<Renderer> renderers = [];
    AudioClip[] clips = [];
    float age, late, volume, pitch;
    int knocks;

    public Transform? Look { get; set; }
    public Clatter? Clatter { get; set; }

    protected override void OnCreated()
    {
        renderers = GetAllInChildren<Renderer>();
        if (Clatter is { } clatter) clips = [.. SoundContent.Clips(ImpactSounds.SoundOf(clatter) + "-soft")];
    }

    // Pieces that fall together rattle together. If they knocked in unison, they would drown everything else.
    protected override void OnStarted()
    {
        // Four that rattle at once play at 0.16 / 2 = 0.08 each.
        volume = Volume / MathF.Sqrt(Find.All<Rattling>().Count);
        (late, pitch) = (StageSound.Dice.Unit(), StageSound.Dice.Range(0.9f, 1.1f));
    }

    protected override void OnFrame()
    {
        age += Clock.Delta;
        // Climbs from 0.4 through 0.7 at half time towards 1, then drops to 0, which recentres the
        // look and clears the glow before the component goes.
        var zest = age < Stage.WarningSeconds ? 0.4f + 0.6f * age / Stage.WarningSeconds : 0;
        if (Look != null) Look.LocalPosition = new Vector3(MathF.Sin(age * 61), MathF.Sin(age * 83), MathF.Sin(age * 47)) * (Shake * zest);
        block.SetColour(Emission, Glow * (zest * (0.6f + 0.4f * MathF.Sin(age * 25))));
        foreach (var renderer in renderers) renderer.SetBlock(zest > 0 ? block : null);
        if (zest == 0)
        {
            Destroy();
            return;
        }
        // Knock n, from 0, waits for age (n + late) / 11; a late of 0.5 puts the first at about
        // 0.045 s.
        if (clips.Length == 0 || age * Knocks < knocks + late || !AudioController.HasInstance) return;
        AudioController.Instance.Play3DAt(clips[knocks++ % clips.Length], Transform.Position, volume: volume,
            pitch: pitch * (0.7f + zest / 2), minDistance: HearingDistance);
    }
}
