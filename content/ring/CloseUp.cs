using KZ.Game.Tool;
using KZ.Game.Tool.ActorEvents;
using KZ.Stages.Ring;
using Voriz;

namespace KZ.Content;

/// <summary>Shows a bruiser on the screen for a while, filmed from a side on which the mat is not in the way.</summary>
sealed class CloseUp : Component, IActorOnTriggerEvent
{
    public StageScreenBruiser Part { get; set; } = null!;
    public TimedEvent Timer { get; set; } = null!;

    /// <summary>The transform that carries the part's viewpoints round the ring. They lie along its z.</summary>
    public Transform Crane { get; set; } = null!;

    public void Event(Actor bruiser)
    {
        // Fallen bruisers lie below the edge, and an entrant faces the far side.
        var at = bruiser.bodyHandeler.Head.Position;
        Crane.Rotation = Maths.FromEuler(0, MathF.Atan2(at.X, at.Z) * Maths.ToDegrees + (bruiser.IsLimp ? 0 : 180), 0);
        Part.Event(bruiser);
        if (Part._manager.ActivePart == Part) Part.OnFocusGained();
        Timer.StartTimer(restart: true);
    }

    protected override void OnEnabled() => Actor.OnActorStateChangedClient += OnStateChanged;
    protected override void OnDisabled() => Actor.OnActorStateChangedClient -= OnStateChanged;

    // The trigger for deaths fires on the server only, so a client watches the state.
    void OnStateChanged(Actor bruiser, int connection, Actor.ActorState state)
    {
        if (!Stage.HasAuthority && state == Actor.ActorState.Dead && bruiser.initialized) Event(bruiser);
    }
}
