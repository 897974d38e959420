using Voriz;

namespace KZ.Content;

/// <summary>Among bots in the same colour nobody finds their own bruiser: a ring on the felt marks those of this machine.</summary>
sealed class PlayerRings : Component
{
    const int Players = 7;

    readonly List<GameObject> rings = [];

    protected override void OnCreated()
    {
        var shape = MeshKit.Lathe([new(0.85f, 0), new(0.66f, 0)], 32);
        var glow = Material.Make("Toybox/Unlit")!;
        glow.SetColour("_BaseColor", new Colour(1.15f, 1.05f, 0.45f));
        for (var i = 0; i < Players; i++)
        {
            var ring = new GameObject("Ring", Transform);
            ring.Add<MeshRenderer>(renderer => (renderer.Mesh, renderer.SharedMaterial, renderer.CastsShadows) = (shape, glow, false));
            ring.SetActive(false);
            rings.Add(ring);
        }
    }

    protected override void OnLateFrame()
    {
        var shown = 0;
        if (Actor.CachedActors.Exists(static actor => actor.IsAI))
        {
            foreach (var actor in Actor.CachedActors)
                if (actor.IsLocal && shown < Players)
                    rings[shown++].Transform.Position = actor.bodyHandeler.Hips.PartTransform.DrawnPosition with { Y = 0.04f };
        }
        for (var i = 0; i < Players; i++) rings[i].SetActive(i < shown);
    }
}
