using KZ.UI;
using Voriz;

namespace Costumes;

/// <summary>Turns its object, and the bruiser that stands on it, with the right stick of the players who may use the menu.</summary>
public sealed class Turntable : Component
{
    const float DegreesPerSecond = 220, Smoothing = 0.12f;

    public Actor? Rider;

    float goal, speed;

    /// <summary>The degrees from facing the viewer.</summary>
    public float Angle { get; private set; }

    public void TurnBy(float degrees) => goal += degrees;

    /// <summary>Turns to an angle, on the shorter way.</summary>
    public void TurnTo(float degrees) => goal = Angle + MathF.IEEERemainder(degrees - Angle, 360);

    protected override void OnFrame()
    {
        if (Rider == null || KZUIInputHandler.Current.Live() is not { } input) return;
        foreach (var player in input.AllowedInputPlayerID)
            if (KZUIInputHandler.ActionsOf(player) is { } actions) TurnBy(-actions.RotateBruiser.Value * DegreesPerSecond * Clock.RealDelta);
        if (MathF.Abs(goal - Angle) < 0.05f) return;

        var before = Angle;
        Angle = Maths.SmoothDamp(Angle, goal, ref speed, Smoothing, Clock.RealDelta);
        var turn = Maths.FromEuler(0, Angle - before, 0);
        Transform.Rotation = Maths.FromEuler(0, Angle, 0);
        // The bruiser's directions turn too, or it would twist back.
        var driver = Rider.controlHandeler;
        (driver.direction, driver.lookDirection) = (Vector3.Transform(driver.direction, turn), Vector3.Transform(driver.lookDirection, turn));
    }
}
