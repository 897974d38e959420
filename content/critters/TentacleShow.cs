using Voriz;
using State = TentacleControllerState;

namespace KZ.Content;

/// <summary>Plays the sounds and effects of a tentacle on every machine, and freezes a hidden one, so that it costs nothing.</summary>
public sealed class TentacleShow : Component
{
    const float Seethes = 1.6f, Near = 0.3f;

    /// <summary>The speed in metres a second at which a bruiser is flung off: over the water, and up.</summary>
    const float Away = 7, Up = 10;

    TentacleController mind = null!;
    Cue rises = null!, takes = null!, letsGo = null!, drags = null!;
    ParticleSystem? bubbles;
    State seen;
    Actor? held;
    bool awake;
    float seething;

    /// <summary>Whether the tentacle holds something; known on every machine.</summary>
    public bool Holds { get; private set; }

    public Vector3 Tip => mind.segments[^1]!.Transform.DrawnPosition;

    Vector3 Spot => Transform.Position with { Y = 0.05f };

    internal void Wire(Stage stage, TentacleController controller)
    {
        mind = controller;
        rises = stage.Cue(() => Seethe("wool-swish"));
        drags = stage.Cue(() => Seethe("glug"));
        letsGo = stage.Cue(() => Holds = false);
        takes = stage.Cue(() =>
        {
            Holds = true;
            if (!Stage.HasAuthority) MachineSounds.Play("sucker-pop-1", Tip, volume: 0.4f);
        });
        stage.VisualOnly(() => bubbles = Sea.Bubbles(0.2f, rise: 1.4f));
    }

    protected override void OnStep()
    {
        if (Stage.HasAuthority) Watch();
        if (seething <= 0) return;
        seething -= Clock.Step;
        if (bubbles != null) bubbles.Emit(Spot + Seats.PointAt(seething * 6900, 1), 1);
    }

    void Watch()
    {
        var entered = mind.attackPosition.Y > Tentacle.Hidden;
        if (awake != (entered || mind.segments[0]!.Transform.Position.Y > Tentacle.Hidden + Near))
        {
            awake = !awake;
            foreach (var segment in mind.segments.AsSpan(1)) segment!.thisRigidbody!.Kinematic = !awake;
        }
        if (mind.hasObject != Holds) (Holds ? letsGo : takes).Fire();
        if (mind.hasObject) held = mind.GrabbedObject.Live()?.GetInParents<Actor>();
        else if (held != null) Fling(held);

        // The segments' state counts, since they act on that.
        var (before, now) = (seen, seen = mind.segments[0]!.state);
        if (now == before || !entered) return;
        if (now == State.Retreting) drags.Fire();
        else if (mind.segments[0]!.GetRootSegmentMovement().Y > Clock.Step) rises.Fire();
    }

    /// <summary>Flings the whole bruiser: so far only the part that was held has been flung.</summary>
    void Fling(Actor bruiser)
    {
        held = null;
        if (mind.state == State.Retreting || !bruiser.initialized) return;
        var hips = bruiser.bodyHandeler.Hips;
        var way = Maths.Direction((hips.Position - Transform.Position) with { Y = 0 }) * Away + Vector3.UnitY * Up;
        foreach (var part in bruiser.bodyHandeler.MovingParts) part.PartRigidbody!.Velocity = way;
    }

    void Seethe(string sound)
    {
        seething = Seethes;
        MachineSounds.Play(sound, Spot, volume: 0.4f);
    }
}
