using Voriz;

namespace KZ.Content;

/// <summary>Throws up cotton where somebody falls into the clouds.</summary>
public sealed class CloudPuffs : Component
{
    const float Surface = -8, Depth = 2;

    ParticleSystem cotton = null!;

    protected override void OnAttached()
    {
        Transform.Forward = Vector3.UnitY;
        cotton = GameObject.Add<ParticleSystem>(static system =>
        {
            (system.Rate, system.Lifetime, system.Speed, system.Size) = (0, (0.9f, 1.7f), (3, 7.5f), (0.5f, 1.4f));
            (system.Colour, system.OtherColour) = (new Colour(1.25f, 1.22f, 1.2f), new Colour(1.05f, 1.06f, 1.12f));
            (system.Shape, system.Gravity, system.Spin) = (EmissionShape.Cone(50, 0.6f), 0.25f, (-60, 60));
            system.SizeOverLife = new Curve(new CurveKey(0, 0.3f, 0, 5), new CurveKey(0.25f, 1), new CurveKey(1, 0, -1.6f));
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
