namespace KZ.Game.Tool;

/// <summary>Turns the particle system on its object into a box of slowly drifting fog.</summary>
[Needs(typeof(ParticleSystem))]
public sealed class KZNieblaInterior : Component
{
    /// <summary>The centre and size of the box, in local space.</summary>
    public Vector3 centro, tamano = new(1, 0.8f, 1);

    public Colour color = new(0, 0, 0, 0.85f);

    /// <summary>The number of puffs emitted each second.</summary>
    public float densidad = 10;

    /// <summary>The size of a puff, as a share of the box's smallest side.</summary>
    public float tamanoNube = 0.9f;

    /// <summary>The lifetime of a puff in seconds, and its highest speed.</summary>
    public float vida = 4, velocidad = 0.08f;

    /// <summary>Restarts the fog with the current settings.</summary>
    public void Aplicar()
    {
        if (Get<ParticleSystem>().Live() is not { } fog) return;
        var sides = Vector3.Abs(tamano);
        var puff = Math.Max(0.05f, Math.Min(sides.X, Math.Min(sides.Y, sides.Z))) * tamanoNube;
        var clear = Colour.White.WithAlpha(0);
        var spin = 0.4f * Maths.ToDegrees;

        fog.Stop();
        fog.Clear();
        fog.Loop = fog.Prewarm = fog.PlayAtStart = fog.Local = true;
        fog.Duration = Math.Max(vida, 1);
        fog.Lifetime = (vida * 0.75f, vida * 1.25f);
        fog.Speed = (0, velocidad);
        fog.Size = (puff * 0.8f, puff * 1.2f);
        fog.Gravity = 0;
        fog.Rotation = (0, 360);
        fog.Spin = (-spin, spin);
        (fog.Colour, fog.OtherColour) = (color, null);
        fog.ColourOverLife = new Gradient((0, clear), (0.25f, Colour.White), (0.75f, Colour.White), (1, clear));
        fog.Rate = densidad;
        fog.Limit = Math.Clamp((int)MathF.Ceiling(densidad * vida * 1.5f), 4, 120);
        fog.Shape = EmissionShape.Box(tamano, centro);
        fog.CastsShadows = fog.ReceivesShadows = false;
        fog.Play();
    }

    protected override void OnCreated() => Aplicar();
}
