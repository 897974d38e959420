using Voriz;

namespace KZ.Content;

/// <summary>Gives a fish or a mouse its contacts and its squeak, and brings it home when it is lost. Lies on its main body.</summary>
sealed class Nipping : Component
{
    const float LostBelow = 4.5f;

    SmallCritter critter = null!;
    Cue squeaks = null!, faints = null!, wakes = null!;
    Vector3 home;
    bool wasAttacking;

    public static void Fit(Stage stage, Piece body, SmallCritter critter, float pitch)
    {
        critter.health = 3;
        critter.maxHealth = 3;
        critter.maxUnconsciousTime = 6;
        critter.maxVelocity = 9;
        critter.targetingLayerMask = Layers.Mask("Actor", "Critter");
        body.Punchable(InteractableObject.Priority.Medium).Interactable.damageModifier = InteractableObject.Damage.Critter;
        // The same torques that turn a gull also turn this body, and would shake so light a thing to bits.
        body.Body.InertiaScale = new Vector3(120);
        body.Body.SpinDrag = 5;
        void Squeak() => MachineSounds.Play("critter-squeak", body.Transform.Position, 0.4f, pitch);
        var squeaks = stage.Cue(Squeak);
        var faints = stage.Cue(() =>
        {
            critter.isOut = true;
            Squeak();
        });
        var wakes = stage.Cue(() => critter.isOut = false);
        body.Add<Nipping>(made =>
        {
            made.critter = critter;
            made.squeaks = squeaks;
            made.faints = faints;
            made.wakes = wakes;
            made.home = body.Transform.Position;
        });
    }

    protected override void OnContactBegan(Contact contact)
    {
        if (!Stage.HasAuthority) return;
        var hadHold = critter.joint != null;
        critter.OnCollision(contact, SmallCritter.CollisionType.Enter);
        if (!hadHold && critter.joint != null) squeaks.Fire();
    }

    protected override void OnJointBroke(Joint joint, float force) => critter.JointBroken();

    protected override void OnStep()
    {
        if (!Stage.HasAuthority) return;
        var attacks = critter.IsAttacking;
        var isOut = critter.health <= 0;
        if (attacks && !wasAttacking) squeaks.Fire();
        if (isOut != critter.isOut) (isOut ? faints : wakes).Fire();
        wasAttacking = attacks;

        if (critter.joint != null) return;
        // The critter would wait for ever for a victim who is gone.
        if (attacks && (critter.target == null || critter.target.Transform.Root.Get<Actor>() is { actorState: Actor.ActorState.Dead }))
            critter.GiveUp();
        if (Transform.Position.Y < home.Y - LostBelow) GoHome();
    }

    void GoHome()
    {
        var way = home - Transform.Position;
        foreach (var part in critter.GetAllInChildren<Body>()) (part.Position, part.Velocity) = (part.Position + way, Vector3.Zero);
        critter.GiveUp();
    }
}
