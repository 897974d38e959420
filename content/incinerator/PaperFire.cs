/*
 * Keeps a list of burning bruisers and brings their state up to date each frame. OnFrame first
 * tests the cached actors against Flames and has Kindle add or renew an entry for those inside. It
 * then walks the list, writes the burning flags, sheds scraps and removes entries whose time is
 * up.
 */
using Voriz;

namespace KZ.Content;

/// <summary>Sets fire to bruisers who reach into a box, and puts them out a while later. Each machine notices them by itself.</summary>
public sealed class PaperFire : Component
{
    const float Burns = 4, ScrapsEvery = 0.04f;

    /// <summary>
    /// Holds at most one entry per bruiser, which Kindle ensures by searching before it adds.
    /// </summary>
    readonly List<(FlamableActor Who, double Until)> alight = [];
    ParticleSystem? scraps;
    double nextScraps;

    /// <summary>The box of the flames, in the world.</summary>
    public Bounds Flames { get; set; }

    /// <summary>Styles particles as bits of glowing tissue paper.</summary>
    internal static void Scraps(ParticleSystem system)
    {
        system.Colour = new(1, 0.85f, 0.25f);
        system.OtherColour = new(1, 0.3f, 0.08f);
        system.SharedMaterial = ParticleMaterials.Paper;
        system.Size = (0.14f, 0.3f);
        system.Rotation = (0, 360);
        system.Spin = (-200, 200);
        system.Gravity = -0.3f;
        system.SizeOverLife = Curve.Linear(0, 1, 1, 0.1f);
    }

    protected override void OnCreated()
    {
        // Without a screen scraps stays null; OnFrame checks for that, and the burning flags work
        // all the same.
        if (Application.Headless) return;

        scraps = GameObject.Add<ParticleSystem>(static system =>
        {
            Scraps(system);
            // Nothing flows by itself: the scraps come from the Emit calls in OnFrame.
            system.Rate = 0;
            system.Speed = (0, 0.6f);
            system.Lifetime = (0.35f, 0.6f);
            system.Shape = EmissionShape.Cone(180, 0.2f);
        });
    }

    protected override void OnFrame()
    {
        // A bruiser who stays in the box is renewed every frame, so the four seconds count from
        // the last touch.
        for (var i = 0; i < Actor.CachedActors.Count; i++)
            if (Actor.CachedActors[i].Get<FlamableActor>() is { } bruiser && Touches(bruiser)) Kindle(bruiser);

        // One timer serves all bruisers: when it is due, each burning part sheds one scrap, at
        // most 25 a second.
        var sheds = scraps != null && Clock.Now >= nextScraps;
        if (sheds) nextScraps = Clock.Now + ScrapsEvery;
        // Runs backwards, as RemoveAt shifts the later entries down.
        for (var i = alight.Count - 1; i >= 0; i--)
        {
            var (who, until) = alight[i];
            var burns = who != null && Clock.Now < until;
            if (!burns) alight.RemoveAt(i);
            // A bruiser who no longer exists has lost the entry above, and there are no parts left
            // to put out.
            if (who == null) continue;

            foreach (var part in who.flamables)
            {
                // On the last pass burns is false, and this same line puts the part out.
                part.burning = burns;
                if (burns && sheds) scraps!.Emit(part.Transform.DrawnPosition + Vector3.UnitY * 0.25f, 1);
            }
            if (!burns && who.actor.controlHandeler is { } driver) driver.burning = false;
        }
    }

    bool Touches(FlamableActor bruiser)
    {
        // A box without size makes this a test of the part's position alone.
        foreach (var part in bruiser.flamables)
            if (Flames.Intersects(new Bounds(part.Transform.Position, default))) return true;
        return false;
    }

    void Kindle(FlamableActor bruiser)
    {
        var at = 0;
        while (at < alight.Count && alight[at].Who != bruiser) at++;
        if (at == alight.Count)
        {
            MachineSounds.Play("catch-fire", Transform.Position);
            // Adds an empty slot at index at, so the assignment below serves new and renewed
            // entries alike. The sound belongs to new ones only.
            alight.Add(default);
        }
        alight[at] = (bruiser, Clock.Now + Burns);
    }
}
