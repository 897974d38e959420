using KZ.FSM.Bird;
using KZ.Game.Critters;
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>Builds a gull: a felt ball with paper wings, a clothes peg for a beak, and cross brows.</summary>
static class Gull
{
    /// <summary>The height of the body's middle above the ground that the gull stands on.</summary>
    public const float Standing = 0.22f;

    const int OpenEyes = 0, OpenBeak = 1;

    public static BirdActor Add(Stage stage, Vector3 at, float heading)
    {
        var gull = stage.Group("Gull", at, new(0, heading, 0));
        var body = gull.Limb("bird_body_collider", default, 8, new(0.4f, 0.4f, 0.6f)).With<BirdActorCollisionHandeler>()
            .Punchable(InteractableObject.Priority.High);
        var wings = gull.Mirror(side => gull.Limb($"bird_{(side < 0 ? "left" : "right")}Wing_collider", new(side * 0.2f, 0.12f, 0), 0.8f,
            new(0.36f, 0.05f, 0.3f), new(side * 0.18f, 0, -0.04f)).Flapping(body, Vector3.UnitZ, 50));
        var tail = gull.Limb("bird_tail_collider", new(0, 0.06f, -0.3f), 0.8f, new(0.24f, 0.05f, 0.26f), new(0, 0, -0.13f))
            .Flapping(body, Vector3.UnitX, 25, spring: 20);
        var beak = gull.Limb("bird_beak_collider", new(0, 0.2f, 0.38f), 0.8f, new(0.1f, 0.1f, 0.22f), new(0, 0, 0.08f)).Welded(body);
        Piece[] limbs = [body, .. wings, tail, beak];
        foreach (var limb in limbs) limb.Body.UsesGravity = false;
        // Less drag would let the wings leave their joints.
        body.Body.InertiaScale = new Vector3(10);
        wings[0].Body.SpinDrag = 42;
        wings[1].Body.SpinDrag = 42;
        beak.Interactable.damageModifier = InteractableObject.Damage.Critter;

        var bird = gull.Assembled().With<BirdNetworker>().Add<BirdActor>(Tune);
        var squeaks = stage.Cue(() =>
        {
            if (!Stage.HasAuthority) MachineSounds.Play("gull-squeak-1", body.Transform.Position, 0.8f);
        });
        gull.Add<BirdFSM>().onStateChange += state =>
        {
            if (state == (int)BirdStateID.Unconscious) squeaks.Fire();
            // A blow that only angers the gull does not make it let go of its catch, so the joint is broken here.
            if ((BirdStateID)state is not (BirdStateID.CarryActor or BirdStateID.CarryEnvironemnt or BirdStateID.DropOnActor))
                bird.BreakJoint();
            // The lift for a bruiser would shoot a gull that carries a toy out of the picture.
            bird.upForce = state == (int)BirdStateID.CarryActor ? 2.5f : 0.4f;
            // The gull brakes to take aim. Otherwise it would circle its victim and throw wide.
            body.Body.Drag = state == (int)BirdStateID.DropOnActor ? 6 : 1;
        };
        var joints = Array.ConvertAll(limbs, limb => limb.Transform.LocalPosition);
        stage.VisualOnly(() => CritterSkin.Stiff(gull.Object, limbs, shape => Grown(Shells(shape), joints), "Eyelids", "Beak"));
        return bird;
    }

    static void Tune(BirdActor bird)
    {
        bird.health = 10;
        bird.maxHealth = 10;
        bird.maxUnconsciousTime = 5;
        bird.movementForce = 0.25f;
        bird.actorAttackForce = 0.4f;
        bird.envAttackForce = 0.4f;
        bird.ActorCarryForce = 4;
        (bird.maxActorAttackVelocity, bird.maxEnvAttackVelocity) = (25, 25);
        bird.directFlightDistance = 6;
        bird.fleeDistance = 2;
        bird.reviveSearchDistance = 4;
        (bird.minTimeBetweenIdleTweets, bird.maxTimeBetweenIdleTweets) = (4, 9);
        (bird.minTimeBetweenAngryTweets, bird.maxTimeBetweenAngryTweets) = (0.6f, 1.5f);
        bird.idleTweetAudioData = Sea.Sound("gull-call", 0.3f);
        bird.angryTweetAudioData = Sea.Sound("gull-scold", 0.4f);
        bird.knockoutAudioData = Sea.Sound("gull-squeak", 0.8f);
        bird.birdFlappingAudioData = Sea.Sound("gull-flap", 0.12f);
        // The listener is the camera, some twenty metres away, so the sound must carry farther than usual.
        (bird.AudioMinDistance, bird.AudioMaxDistance) = (10, 50);
    }

    /// <summary>Enlarges the gull's look beyond its bodies, so that players see it coming.</summary>
    static StuffSet[] Grown(StuffSet[] shells, Vector3[] joints)
    {
        const float size = 1.45f;
        var standing = Vector3.UnitY * ((size - 1) * 0.21f);
        return [.. shells.Select((shell, i) => new StuffSet().Add(shell, joints[i] * (size - 1) + standing, scale: size))];
    }

    static StuffSet[] Shells(int shape)
    {
        Stuff felt = Stuff.Cotton.Dyed(new(0.93f, 0.93f, 0.91f)).Scaled(0.4f), ink = Stuff.Felt.Dyed(Ink);
        var orange = new Colour(0.93f, 0.56f, 0.16f);
        var head = new Vector3(0, 0.22f, 0.22f);
        var body = new StuffSet().Egg(felt, default, new(0.25f, 0.235f, 0.34f)).Ball(felt, head, 0.19f, 16)
            .Add(Stuff.Knit.Dyed(Cherry), MeshKit.Ring(0.17f, 0.055f, 16), new(0, 0.1f, 0.17f), new(35, 0, 0));
        for (var side = -1; side <= 1; side += 2)
        {
            var eye = head + new Vector3(side * 0.105f, 0.07f, 0.115f);
            body.Eye(eye, 0.066f, Stuff.China.Dyed(Butter), felt, shut: shape != OpenEyes)
                .Ball(Stuff.China.Dyed(Ink), eye + new Vector3(side * 0.017f, 0, 0.032f), 0.036f, 8)
                .Rod(ink, 0.022f, eye + new Vector3(side * -0.075f, 0.035f, 0.055f), eye + new Vector3(side * 0.06f, 0.105f, -0.01f))
                .Egg(Stuff.Felt.Dyed(orange), new(side * 0.1f, -0.21f, 0.12f), new(0.075f, 0.025f, 0.12f), new(0, side * 15, 0), 8);
        }

        var peg = new StuffSet().Drum(Stuff.Steel, new(0, -0.01f, 0.04f), 0.028f, 0.115f, new(0, 0, 90), 8);
        for (var side = -1; side <= 1; side += 2)
        {
            var half = new StuffSet().Add(Stuff.Wood.Dyed(orange), MeshKit.Box(0.095f, 0.042f, 0.3f, 0.015f), new(0, side * 0.026f, 0.08f));
            peg.Add(half, new(0, -0.01f, 0.04f), new(side * (shape == OpenBeak ? -24 : 3), 0, 0));
        }
        return [body, Wing(-1), Wing(1), Sheet(White, new(-0.08f, 0.05f), new(-0.19f, -0.3f), new(0, -0.24f), new(0.19f, -0.3f),
            new(0.08f, 0.05f)), peg];

        static StuffSet Wing(float side) => Sheet(new(0.86f, 0.88f, 0.92f),
            Sided(side, new(-0.03f, 0.17f), new(-0.03f, -0.2f), new(0.2f, -0.25f),
                new(0.27f, -0.17f), new(0.44f, -0.24f), new(0.5f, 0.1f), new(0.28f, 0.21f)))
            .Add(Sheet(Ink, Sided(side, new(0.5f, 0.1f), new(0.44f, -0.24f), new(0.56f, -0.15f), new(0.76f, -0.22f))));

        static Vector2[] Sided(float side, params Vector2[] outline) =>
            side > 0 ? outline : [.. outline.Reverse().Select(static point => point with { X = -point.X })];

        static StuffSet Sheet(Colour dye, params Vector2[] outline) =>
            new StuffSet().Add(Stuff.Paper.Dyed(dye).Scaled(0.4f), MeshKit.Extrude(outline, 0.025f, 0), default, new(90, 0, 0));
    }
}
