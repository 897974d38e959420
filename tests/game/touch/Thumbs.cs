using KZ.MobileControls;
using KZ.Tour;
using KZ.View.Controllers;
using Voriz;
using static KZ.NetworkedInput.InputState;

namespace Tests.game.touch;

/// <summary>Plays a bruiser with two thumbs on the simplified controls, and with a pilot's head.</summary>
sealed class Thumbs
{
    readonly Fingers fingers;
    readonly Pilot pilot;
    Vector2 way;

    public Thumbs(Fingers fingers, Actor bruiser)
    {
        Pilots.Board(bruiser);
        (this.fingers, pilot) = (fingers, bruiser.Get<Pilot>()!);
        pilot.Relay = (control, value) =>
        {
            if (control == INPUT_HORIZONTAL_MOVEMENT) way.X = value;
            if (control == INPUT_VERTICAL_MOVEMENT) way.Y = value;
        };
    }

    static MobileTouchControls Controls => MobileTouchControls.Instance!;

    /// <summary>Puts the thumbs where the pilot wants them, for one frame.</summary>
    public void Play()
    {
        var stick = Hands.OnScreen(Controls.stick!);
        // Not to the end: from there the bruiser would soon run, and over the edge.
        fingers.Put(0, way.Length() < 0.1f ? null : stick.Centre + OnScreen(way) * stick.Width * 0.25f);

        var hands = Hands.OnScreen(Controls.simpleManos!);
        var (grabs, lifts) = (pilot.Wants(INPUT_GRAB_LEFT) || pilot.Wants(INPUT_GRAB_RIGHT), pilot.Wants(INPUT_LIFT));
        // A thumb that slides up from the hands lifts what they hold.
        fingers.Put(1, grabs ? hands.Centre + (lifts ? new Vector2(0, hands.Height * 0.6f) : Vector2.Zero) : null);
        Engine.Frame(0.02);
    }

    // The bruiser goes where the camera has the thumb point.
    static Vector2 OnScreen(Vector2 inWorld)
    {
        var forward = ViewController.PlayersCamera!.Transform.Forward;
        var up = Vector2.Normalize(new Vector2(forward.X, forward.Z));
        return new Vector2(Vector2.Dot(inWorld, new Vector2(up.Y, -up.X)), Vector2.Dot(inWorld, up));
    }
}
