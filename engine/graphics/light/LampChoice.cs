namespace Toybox;

/// <summary>
/// Chooses the strongest lamps for one camera's picture. When there are too many, one fades out before the next fades in.
/// </summary>
sealed class LampChoice
{
    const float FadeSeconds = 0.25f;

    /// <summary>How much stronger a lamp must be to replace a lit one, so that two equal ones do not take turns.</summary>
    const float Hysteresis = 1.2f;

    readonly List<(Light Lamp, float Strength)> seen = [];
    readonly List<(Light Lamp, float Share)> lit = [], before = [];
    double chosenAt;
    bool crowded;

    /// <summary>The lamps of the picture, strongest first, each with the share of its intensity.</summary>
    public List<(Light Lamp, float Share)> Lit => lit;

    public void Update(DrawList list, Vector3 eye, Light? sun)
    {
        var fade = (float)(Clock.RealNow - chosenAt) / FadeSeconds;
        chosenAt = Clock.RealNow;
        before.Clear();
        before.AddRange(lit);
        lit.Clear();
        Rank(list, eye, sun);

        var room = LightData.MostLamps;
        foreach (var (lamp, _) in seen)
            if (ShareBefore(lamp) is not null) room--;
        for (var rank = 0; rank < seen.Count; rank++)
        {
            var lamp = seen[rank].Lamp;
            var wanted = rank < LightData.MostLamps;
            if (ShareBefore(lamp) is { } share)
            {
                share = Math.Min(wanted ? share + fade : share - fade, 1);
                if (wanted || share > 0) lit.Add((lamp, share));
            }
            // A lamp fades in only if it may have waited for a place: a flash is there at once.
            else if (wanted && room-- > 0) lit.Add((lamp, crowded ? Math.Min(fade, 1) : 1));
        }
        crowded = seen.Count > LightData.MostLamps;
    }

    /// <summary>Sorts the lamps that reach into the picture by their strength at the eye.</summary>
    void Rank(DrawList list, Vector3 eye, Light? sun)
    {
        seen.Clear();
        foreach (var lamp in Light.All)
        {
            var place = lamp.Transform.DrawnPosition;
            if (lamp == sun || !(lamp.Intensity > 0) || !Maths.IsFinite(place)) continue;
            if (lamp.Kind != LightKind.Directional && !list.InPicture(place, lamp.Range)) continue;
            var strength = lamp.Kind == LightKind.Directional ? float.MaxValue : lamp.Intensity / (1 + Vector3.DistanceSquared(eye, place));
            if (ShareBefore(lamp) is not null) strength *= Hysteresis;
            var at = seen.Count;
            while (at > 0 && seen[at - 1].Strength < strength) at--;
            seen.Insert(at, (lamp, strength));
        }
    }

    float? ShareBefore(Light lamp)
    {
        foreach (var (known, share) in before)
            if (ReferenceEquals(known, lamp)) return share;
        return null;
    }
}
