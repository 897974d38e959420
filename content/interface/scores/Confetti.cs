using KZ.UI;
using static System.MathF;

namespace KZ.Content.Interface;

/// <summary>Scraps of paper that burst from a point of a canvas and flutter down it.</summary>
sealed class Confetti : Graphic
{
    const float Drag = 3.2f, Gravity = 900;

    readonly record struct Scrap(Vector2 At, Vector2 Speed, float Spin, Colour Colour);

    readonly Scrap[] scraps = new Scrap[140];
    readonly Dice dice = Dice.Own("confetti");
    float? age;
    bool endless;

    public static Confetti Build(RectArea canvas) => MenuKit.Area("Confetti", canvas).GameObject.Add<Confetti>();

    /// <param name="keepsComing">Whether scraps that have fallen out of the picture begin anew at its top.</param>
    public void Burst(Vector3 world, Colour crew, bool keepsComing)
    {
        var from = Transform.PointToLocal(world).AsVector2();
        age = 0;
        endless = keepsComing;
        for (var i = 0; i < scraps.Length; i++)
        {
            var (sin, cos) = SinCos(dice.Range(0, Tau));
            var colour = (i % 4) switch { 0 => HouseStyle.Selected, 1 => Colour.White, 2 => crew, _ => Colour.Lerp(crew, Colour.White, 0.4f) };
            var speed = new Vector2(cos * 1.3f, sin + 0.3f) * dice.Range(400f, keepsComing ? 3200 : 2000);
            scraps[i] = new Scrap(from, speed, dice.Range(4f, 11f), colour);
        }
    }

    protected override void OnEnabled()
    {
        age = null;
        base.OnEnabled();
    }

    protected override void OnFrame()
    {
        if (age is null) return;
        age += Clock.Delta;
        var half = Area!.Size / 2 + new Vector2(20);
        foreach (ref var scrap in scraps.AsSpan())
        {
            var speed = scrap.Speed * Exp(-Drag * Clock.Delta) + new Vector2(500 * Sin(age.Value * scrap.Spin / 2), -Gravity) * Clock.Delta;
            var at = endless && scrap.At.Y < -half.Y ? new Vector2(dice.Range(-half.X, half.X), half.Y) : scrap.At + speed * Clock.Delta;
            scrap = scrap with { At = at, Speed = speed };
        }
        Redraw();
    }

    protected override void Draw(Pen pen)
    {
        if (age is not { } time) return;
        foreach (var (at, _, spin, colour) in scraps)
        {
            var (sin, cos) = SinCos(spin * (time * 0.4f + 9));
            var along = new Vector2(cos, sin) * 14;
            var across = new Vector2(-sin, cos) * 8 * Cos(spin * (time + 5));
            pen.Quad(at - along - across, at - along + across, at + along + across, at + along - across, default, default, default, default, colour);
        }
    }
}
