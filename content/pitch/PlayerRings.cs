/*
 * Creates eight hidden ring renderers and one mesh for each of two crews, then hands them out
 * afresh in each late frame. A renderer belongs to no actor: the first human found takes the first
 * one, and those left over are switched off. Mesh and position are therefore set with each handing
 * out.
 */
using KZ.Networking.Utils;
using Voriz;

namespace KZ.Content;

/// <summary>
/// Draws a ring under the bruiser of each human player. It tells players from bots, and its colour shows whose goal is whose.
/// </summary>
sealed class PlayerRings : Component
{
    const int Players = 8;

    readonly List<MeshRenderer> rings = [];
    Mesh[] sides = [];

    protected override void OnCreated()
    {
        sides = [Ring(0), Ring(1)];
        var material = Material.Make("Toybox/Unlit");
        for (var i = 0; i < Players; i++)
            rings.Add(new GameObject("Ring", Transform).Add<MeshRenderer>(ring =>
            {
                ring.Mesh = sides[0];
                ring.SharedMaterial = material;
                ring.CastsShadows = false;
                ring.Enabled = false;
            }));
    }

    protected override void OnLateFrame()
    {
        var shown = 0;
        foreach (var actor in Actor.CachedActors)
        {
            // The last test keeps `rings[shown++]` in range when more than eight humans match.
            if (actor.IsAI || actor.crewID is not (0 or 1) || shown == Players) continue;
            var ring = rings[shown++];
            ring.Mesh = sides[actor.crewID];
            // `shown` is already raised, so heights run from 0.042 to 0.056 and overlapping rings
            // do not share a plane.
            ring.Transform.Position = actor.bodyHandeler.Hips.PartTransform.DrawnPosition with { Y = 0.04f + shown * 0.002f };
        }
        for (var i = 0; i < Players; i++) rings[i].Enabled = i < shown;
    }

    static Mesh Ring(int crew) => new ToySet()
        .Add(MeshKit.Lathe([new(0.88f, 0), new(0.79f, 0)], 32), default, Colour.White.Toned(1.1f))
        .Add(MeshKit.Lathe([new(0.79f, 0), new(0.55f, 0)], 32), default, KZNetUtils.GetCrewColour(crew))
        .Join("Ring");
}
