using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>The other things on the mobile within reach: stars of sugar glass, and wooden moons to cling to.</summary>
static class Ornaments
{
    const float Behind = 2.5f, Thread = 14;

    public static void Hang(Stage stage) => stage.Mirror(side =>
    {
        Star(stage, new(side * 1.5f, Gondola.Height + 2.3f + side * 0.3f, Behind), Butter);
        Star(stage, new(side * 3.1f, Gondola.Height + 1.5f, Behind), side < 0 ? Mint : Pink);
        Star(stage, new(side * 7.2f, Gondola.Height + 2.2f - side * 0.3f, Behind), side < 0 ? Lilac : Apricot);
        Moon(stage, new(side * 5, Gondola.Height + 1.7f, Behind), side);
    });

    static void Star(Stage stage, Vector3 at, Colour tint)
    {
        var glass = Stuff.Glass.Dyed(tint.Toned(1.15f).WithAlpha(0.75f));
        Dangle(stage.Extrusion("Star", at, Outline.Star(5, 0.55f, 0.28f), 0.14f, glass).Brittle(), top: 0.5f, mass: 6)
            .Creaks("glass-soft", every: 0.9f, pitch: 1.6f);
    }

    static void Moon(Stage stage, Vector3 at, float side)
    {
        const int corners = 12;
        var moon = stage.Group("Moon", at, new(0, side > 0 ? 0 : 180, 0));
        var (outer, inner) = (Arc(0, 0.95f, 125), Arc(-0.42f, 0.79f, 99));
        var paint = Stuff.Wood.Dyed(Butter).Scaled(3);
        moon.Extrusion("Sickle", default, [.. outer, .. inner[1..^1].Reverse()], 0.2f, paint).Scenery();
        for (var i = 0; i < corners; i += 3) moon.Rod("Horn", Middle(i), Middle(i + 3), i is 3 or 6 ? 0.22f : 0.11f, paint).Unseen();
        Dangle(moon, top: 0.9f, mass: 40).Body.CentreOfMass = default;

        Vector3 Middle(int corner) => new((outer[corner] + inner[corner]) / 2, 0);

        static Vector2[] Arc(float x, float radius, float half) => [.. Enumerable.Range(0, corners + 1)
            .Select(i => MathF.SinCos((2f * i / corners - 1) * half * Maths.ToRadians))
            .Select(way => new Vector2(x + way.Cos * radius, way.Sin * radius))];
    }

    static Piece Dangle(Piece ornament, float top, float mass)
    {
        ornament.Rod("Thread", Vector3.UnitY * top, Vector3.UnitY * Thread, 0.018f, Stuff.Yarn.Dyed(White)).Scenery().Shadowless().Unmerged();
        var body = ornament.BallJointed(Vector3.UnitY * Thread, mass: mass).Body;
        body.Drag = 0.6f;
        body.SpinDrag = 2;
        body.InertiaScale = new Vector3(10);
        return ornament;
    }
}
