/*
 * Makes a wall button that drives a MoveGondola for as long as a bruiser touches it. Sew builds a
 * solid but unseen cylinder, a visible face and a trigger that carries the component.
 * OnTriggerStay pushes a deadline ahead, and OnStep compares the clock with it to find presses and
 * releases, to nudge the winch and to fire the two cues that move the face.
 */
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>A coat button that winds a basket up or down while a bruiser leans on it.</summary>
sealed class WinchButton : Component
{
    const float Radius = 0.42f, Nudge = 0.5f, SecondsBetween = 0.5f;

    /// <summary>The seconds for which a hand may slip off without letting go.</summary>
    const float Slip = 0.15f;

    MoveGondola winch = null!;
    Cue pressed = null!, released = null!;
    float way;
    /// <summary>
    /// Both are times on Clock.Now. Contact at 10.00 holds the button until 10.15.
    /// </summary>
    double heldUntil, nextNudge;
    bool down;

    /// <param name="way">1 for a button that raises the basket, -1 for one that lowers it.</param>
    public static void Sew(Stage stage, Piece on, Vector3 at, MoveGondola winch, float way)
    {
        // For -1 both coordinates change sign, which is a half turn and not a mirroring, so the
        // points keep their winding.
        var arrow = Print.Shape([new(-0.42f * way, -0.27f * way), new(0.42f * way, -0.27f * way), new(0, 0.48f * way)], White, size: 1);
        var plastic = Stuff.Plastic.Dyed(way > 0 ? Moss : Cherry);
        on.Cylinder("Button", at - Vector3.UnitY * 0.06f, Radius, 0.12f, plastic).Turned(-90, 0, 0).Target(false).Unseen();
        var face = on.Group("Face", at, new(-90, 0, 0));
        face.Cylinder("Disc", new(0, -0.06f, 0), Radius, 0.12f, plastic.Printed(arrow.On(Faces.Top))).Scenery();
        face.Shape("Lip", new(0, 0.06f, 0), static () => MeshKit.Ring(Radius - 0.04f, 0.05f, 20), plastic).Scenery();

        on.Trigger("Touch", (at.X - 0.35f, at.X + 0.35f), (at.Y - 0.35f, at.Y + 0.35f), (at.Z - 0.16f, at.Z)).Add<WinchButton>(button =>
        {
            button.winch = winch;
            button.way = way;
            button.Enabled = Stage.HasAuthority;
            button.released = stage.Cue(() => face.Transform.LocalScale = Vector3.One);
            button.pressed = stage.Cue(() =>
            {
                face.Transform.LocalScale = new Vector3(0.85f, 0.5f, 0.85f);
                MachineSounds.Play("big-button", face.Transform.Position, 0.35f, 1 + way * 0.15f);
            });
        });
    }

    protected override void OnTriggerStay(Collider other)
    {
        if (MasterBreakCache.LookupBruiser(other) != null) heldUntil = Clock.Now + Slip;
    }

    protected override void OnStep()
    {
        if (down != Clock.Now < heldUntil)
        {
            down = !down;
            // Zero lets the first nudge follow in this same step. Later ones come 0.5 seconds
            // apart, each by 0.5 up or down.
            nextNudge = 0;
            (down ? pressed : released).Fire();
            if (!down) winch.Stop();
        }

        if (!down || Clock.Now < nextNudge) return;
        winch.MoveY(way * Nudge);
        nextNudge = Clock.Now + SecondsBetween;
    }
}
