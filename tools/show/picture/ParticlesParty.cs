namespace KZ.Show;

/// <summary>A column for each effect: dust, sparks with trails, confetti, dizzy stars, bubbles, smoke.</summary>
public sealed class ParticlesParty : ShowScene
{
    public override string Name => "particles";
    public override string Shows => "dust, sparks, confetti, stars, bubbles and smoke side by side";

    public override void Build()
    {
        FigureRow.Light();
        var shrink = new Curve(new CurveKey(0, 0.35f, 0, 5), new CurveKey(0.15f, 1), new CurveKey(1, 0, -1.6f));

        Add("Dust", 0, system =>
        {
            system.Rate = 26;
            system.Lifetime = (0.5f, 1.1f);
            system.Speed = (0.5f, 1.3f);
            system.Size = (0.12f, 0.3f);
            (system.Colour, system.OtherColour) = (new Colour(1, 0.98f, 0.94f), new Colour(0.95f, 0.9f, 0.82f));
            system.Shape = EmissionShape.Cone(75, 0.2f);
            system.Gravity = -0.02f;
            system.SizeOverLife = shrink;
            system.SharedMaterial = ParticleMaterials.Puff;
        });
        Add("Sparks", 1, system =>
        {
            system.Rate = 45;
            system.Lifetime = (0.35f, 0.9f);
            system.Speed = (2.5f, 5);
            system.Size = (0.03f, 0.06f);
            (system.Colour, system.OtherColour) = (new Colour(2.6f, 1.7f, 0.5f), new Colour(2.4f, 0.9f, 0.25f));
            system.Shape = EmissionShape.Cone(35);
            system.Gravity = 0.5f;
            system.TrailTime = 0.12f;
            system.SharedMaterial = ParticleMaterials.Glow;
        });
        Add("Confetti", 2, system =>
        {
            system.Rate = 60;
            system.Lifetime = (1.4f, 2.2f);
            system.Speed = (3, 5.5f);
            system.Size = (0.05f, 0.09f);
            system.Rotation = (0, 360);
            system.Spin = (-500, 500);
            (system.Colour, system.OtherColour) = (new Colour(1, 0.3f, 0.45f), new Colour(0.2f, 0.75f, 1));
            system.Shape = EmissionShape.Cone(24);
            system.Gravity = 0.3f;
            system.SharedMaterial = ParticleMaterials.Paper;
        });
        Add("Stars", 3, system =>
        {
            system.Rate = 7;
            system.Lifetime = (0.9f, 1.3f);
            system.Speed = (0.5f, 0.9f);
            system.Size = (0.16f, 0.24f);
            system.Rotation = (0, 360);
            system.Spin = (-160, 160);
            system.Colour = new Colour(1, 0.84f, 0.25f);
            system.Shape = EmissionShape.Cone(60, 0.25f);
            system.SizeOverLife = shrink;
            system.SharedMaterial = ParticleMaterials.Star;
        });
        Add("Bubbles", 4, system =>
        {
            system.Rate = 9;
            system.Lifetime = (1.2f, 2);
            system.Speed = (0.5f, 1);
            system.Size = (0.08f, 0.22f);
            system.Shape = EmissionShape.Box(new Vector3(0.6f, 0.6f, 0.1f));
            system.Gravity = -0.01f;
            system.Colour = new Colour(0.85f, 0.97f, 1);
            system.SharedMaterial = ParticleMaterials.Ring;
        });
        Add("Smoke", 5, system =>
        {
            system.Rate = 16;
            system.Lifetime = (1.4f, 2.2f);
            system.Speed = (0.7f, 1.1f);
            system.Size = (0.25f, 0.45f);
            (system.Colour, system.OtherColour) = (new Colour(0.42f, 0.4f, 0.46f), new Colour(0.62f, 0.6f, 0.66f));
            system.Shape = EmissionShape.Cone(12, 0.1f);
            system.Spin = (-40, 40);
            system.SizeOverLife = Curve.Linear(0, 0.4f, 1, 1.3f);
            system.ColourOverLife = new Gradient((0, Colour.White), (0.5f, Colour.White), (1, Colour.White.WithAlpha(0)));
            system.SharedMaterial = ParticleMaterials.Puff;
        });

        static void Add(string name, int column, Action<ParticleSystem> fill)
        {
            var thing = new GameObject(name);
            thing.Transform.Position = new Vector3((column - 2.5f) * 1.2f, 0.05f, 0);
            thing.Transform.Forward = Vector3.UnitY;
            thing.Add<ParticleSystem>(system =>
            {
                system.Prewarm = true;
                fill(system);
            });
        }
    }
}
