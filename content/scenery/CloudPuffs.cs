using Voriz;

namespace KZ.Content;

/// <summary>Throws up cotton where a bruiser falls into the clouds.</summary>
public sealed class CloudPuffs : Component
{
    const float Surface = -8, Depth = 2;

    ParticleSystem cotton = null!;

    protected override void OnAttached()
    {
        Transform.Forward = Vector3.UnitY;
        cotton = GameObject.Add<ParticleSystem>(static system =>
        {
            system.Rate = 0;
            system.Lifetime = (0.9f, 1.7f);
            system.Speed = (2, 5);
            system.Size = (0.4f, 1.2f);
            (system.Colour, system.OtherColour) = (new Colour(1.25f, 1.22f, 1.2f), new Colour(1.15f, 1.14f, 1.18f));
            system.Shape = EmissionShape.Cone(50, 0.6f);
            system.Gravity = 0.25f;
            system.Spin = (-60, 60);
            system.SizeOverLife = new Curve(new CurveKey(0, 0.3f, 0, 5), new CurveKey(0.25f, 1), new CurveKey(1, 0, -1.6f));
            system.ColourOverLife = new Gradient((0, Colour.White), (0.6f, Colour.White), (1, Colour.White.WithAlpha(0)));
            system.SharedMaterial = ParticleMaterials.Puff;
        });
    }

    protected override void OnStep()
    {
        var actors = Actor.CachedActors;
        for (var i = 0; i < actors.Count; i++)
        {
            var place = actors[i].bodyHandeler.Hips.Position;
            if (place.Y is < Surface and > Surface - Depth) cotton.Emit(place with { Y = Surface }, 4);
        }
    }
}
