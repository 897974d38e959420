/*
 * Tests the shield that a bruiser picks up, strikes with, guards with and loses, in a match of two
 * in the tub. The constructor lays a fresh shield in the yard for each case, and most cases then
 * call PickUp, which walks through no input but only places First near it. A short tap of
 * RightGrab strikes and a long press guards. Results are read from the shield's phase, carrier and
 * last launch, or from the health and place of the bruisers.
 */
using KZ.Content;
using KZ.Objetos;
using KZ.Show;
using Voriz;
using static KZ.Objetos.KZEscudoCapitan;

namespace Tests.game.physics;

public sealed class ShieldTests : TubTest
{
    readonly KZEscudoCapitan shield;

    public ShieldTests()
    {
        Begin(players: 2);
        First.Put(Tub.Yard, Vector3.UnitZ);
        shield = Crear(Tub.Yard + new Vector3(0, 0.5f, 3), Maths.FromEuler(90, 0, 0))!;
        // Until the grace after waking is over.
        Seconds(4.5);
    }

    /// <summary>
    /// Read anew at each use, so it follows First as he moves. A test that needs the old place must
    /// keep a copy.
    /// </summary>
    static Vector3 Chest => First.bodyHandeler.Chest.Position;

    [Fact]
    public void It_is_picked_up_from_near_dropped_by_two_presses_of_lift_and_refused_for_a_while()
    {
        Assert.Equal([shield], Sueltos);
        PickUp();
        Assert.Empty(Sueltos);
        // While it is carried, the shield's collider belongs to the body of the right forearm.
        Assert.Same(First.bodyHandeler.RightForarm.PartRigidbody, shield.Get<Collider>()!.Body);
        First.CollectCostumeColliders();
        // One press, followed by a pause of 0.8 seconds, must not drop it. The two presses below
        // are only 0.1 seconds apart, and they do.
        Tap(First, "Lift");
        Seconds(0.8);
        Assert.Same(First, shield.Portador);

        Tap(First, "Lift");
        Seconds(0.1);
        Tap(First, "Lift");
        Seconds(1.2);
        Assert.Null(shield.Portador);
        Assert.InRange(Vector3.Distance(shield.Transform.Position, Chest), 0, 2);
        // He is set down 0.7 beside it, near enough to take it. Three steps later he is still
        // refused, and half a second after that he has it without pressing anything.
        First.Put((shield.Transform.Position + Vector3.UnitX * 0.7f) with { Y = Tub.Rim });
        Steps(3);
        Assert.Null(shield.Portador);
        Seconds(0.5);
        Assert.Same(First, shield.Portador);
    }

    [Theory]
    [InlineData("knocked out")]
    [InlineData("dead")]
    [InlineData("removed")]
    public void It_falls_to_the_ground_when_its_carrier_is(string fate)
    {
        PickUp();
        // The guard is up when fate strikes, so the end of the carrying must also bring the phase
        // back to Nada.
        First.Press("RightGrab");
        Seconds(0.5);
        // Kept before the blow, because the chest moves afterwards and a removed bruiser can't be
        // asked.
        var where = Chest;
        if (fate == "knocked out") First.statusHandeler.healthDamage += 60;
        else if (fate == "dead") First.statusHandeler.TryKill(true);
        else Wire.NetworkServer.Destroy(First.GameObject);
        Seconds(1.2);
        Assert.Equal([shield], Sueltos);
        Assert.Equal(Fase.Nada, shield.FaseActual);
        Assert.InRange(Vector3.Distance(shield.Transform.Position, where), 0.3f, 2);
    }

    [Fact]
    public void One_that_leaves_the_stage_comes_back_and_a_carried_one_goes_with_its_scene()
    {
        var home = shield.Transform.Position;
        // Fifty to the side is off the stage. The shield must return to within 0.3 of where it had
        // come to rest.
        shield.Get<Body>()!.Position = new Vector3(50, 0, 0);
        Seconds(3);
        Assert.True(Vector3.Distance(shield.Transform.Position, home) < 0.3f);

        PickUp();
        KZ.Core.Global.Instance.WireManager!.Get<Skein.Components.Server.NetServerSceneManager>()!.ChangeScene(Arena.Key);
        Until(static () => Scenes.Active.Name == Arena.Key);
        // The field still holds its reference, so this relies on the object's own == to tell that
        // it was destroyed with the scene.
        Assert.True(shield == null);
    }

    /// <summary>
    /// The three numbers give the direction in which the victim must fly: right, up and ahead. Only
    /// the angle to it is tested, with 30 degrees to spare, so their length doesn't matter.
    /// </summary>
    [Theory]
    [InlineData(Movimiento.Embestida, 0, 0.3f, 0.85f)]
    [InlineData(Movimiento.Barrido, 0.85f, 0.3f, 0.2f)]
    [InlineData(Movimiento.Gancho, 0, 1, 0.2f)]
    [InlineData(Movimiento.Picado, 0, -0.45f, 0.85f)]
    public void A_strike_is_wound_up_hits_once_and_sends_its_victim(Movimiento move, float right, float up, float ahead)
    {
        PickUp();
        var trial = new ShieldTrial(First, Second, move);
        shield.Run(trial.Play());
        Until(() => trial.Done);
        Assert.True(trial.Seen == move && MathF.Abs(trial.Charge - trial.ExpectedCharge) < 0.15f && trial.ArmSpeed > 6, $"{trial}");
        Assert.True(trial.Harm is >= 38 and < 55 && Maths.Angle(trial.Launch, new Vector3(right, up, ahead)) < 30, $"{trial}");
        Seconds(1.5);
        // A strike must leave its carrier standing, almost unhurt and with his arm free again.
        Assert.True(First.actorState == Actor.ActorState.Stand && First.statusHandeler.health > 95 && !shield.UsaBrazo);
    }

    [Fact]
    public void A_strike_does_not_reach_through_a_wall()
    {
        PickUp();
        Solids.Box("Wall", Chest + Vector3.UnitZ * 0.9f, new Vector3(4, 4, 0.1f));
        // The victim stands 1.35 ahead and the wall 0.9, so the wall is between the two.
        Second.Put((Chest + Vector3.UnitZ * 1.35f) with { Y = Tub.Rim }, -Vector3.UnitZ);
        Tap(First, "RightGrab");
        Seconds(1.5);
        // The vector stays zero as long as no strike has sent anyone flying.
        Assert.Equal(Vector3.Zero, shield.UltimoLanzamiento);
    }

    [Fact]
    public void One_that_is_laid_over_the_void_finds_a_place_on_the_stage()
    {
        var lost = Crear(new Vector3(50, 2, 0), Maths.FromEuler(90, 0, 0))!;
        Seconds(6);
        // Low speed shows that it lies on something and isn't still falling, and X below 40 that
        // it has left the spot at 50 where it was laid.
        Assert.True(lost.Get<Body>()!.Velocity.Length() < 0.5f && lost.Transform.Position.X < 40, $"{lost.Transform.Position}");
    }

    [Fact]
    public void A_strike_breaks_a_pane_and_cracks_a_crate()
    {
        PickUp();
        var (pane, crate) = (Spawn(static () => Breakables.Pane("Pane", new(2, 2))), Spawn(Toys.Crate));
        pane.Transform.Position = Chest + Vector3.UnitZ * 1.2f;
        // Only a fist is faster: the lid's own touch must not be what breaks it.
        pane.Get<Skein.Environment.Fracturing.NetFractureSync>()!.FractureRequiredForce = 40;
        Tap(First, "RightGrab");
        Seconds(2);
        Assert.False(pane.Active);

        // Back to the starting place, so that the second strike begins as the first did.
        First.Put(Tub.Yard, Vector3.UnitZ);
        Seconds(1);
        // Kinematic, so that it stays 1.3 ahead of the chest until the strike comes.
        crate.Get<Body>()!.Kinematic = true;
        crate.Transform.Position = Chest + Vector3.UnitZ * 1.3f;
        Tap(First, "RightGrab");
        Seconds(2);
        // Cracked but not broken: some of its health is gone, and between a fifth and a half is
        // left.
        Assert.InRange(crate.Get<KZ.Environment.Breakable.ObjectHealth>()!.Left, 0.2f, 0.5f);

        static GameObject Spawn(Func<GameObject> build)
        {
            var made = new Template("Thing", build).Instantiate(Tub.Yard + new Vector3(-2, 1, -2))!;
            // Only things with a network identity can be spawned on the server; others are left as
            // plain local objects.
            if (made.Get<Wire.NetworkIdentity>() != null) Wire.NetworkServer.Spawn(made);
            return made;
        }
    }

    [Fact]
    public void The_stick_turns_a_strike_while_it_is_wound_up()
    {
        PickUp();
        Tap(First, "RightGrab");
        // With the 0.08 seconds of the tap, the stick moves about 0.13 seconds after the press,
        // before the strike itself has begun.
        Seconds(0.05);
        First.Steer(Vector3.UnitX);
        Until(() => shield.Golpeando);
        // He faced Z, which is 90 degrees from X, so an angle of 20 or less means that the stick
        // has turned the strike. The next line checks that the chest has come round with it.
        Assert.InRange(Maths.Angle(shield.FrenteAtaque, Vector3.UnitX), 0, 20);
        Assert.InRange(Maths.Angle(shield.FrenteAtaque, First.bodyHandeler.Chest.Forward with { Y = 0 }), 0, 50);
    }

    [Fact]
    public void The_guard_stands_before_the_chest_steadier_than_without_its_brake_and_ends_without_a_strike()
    {
        PickUp();
        // The flag set in Guard is static. Measuring without the brake first leaves it false for
        // whatever runs next, so keep this order.
        var (old, braked) = (Guard(withoutBrake: true), Guard(withoutBrake: false));
        Assert.True(braked.Shake < old.Shake && braked.Turn < old.Turn && braked.Ahead > 0.3f, $"{old} -> {braked}");

        (float Shake, float Turn, float Ahead) Guard(bool withoutBrake)
        {
            GuardiaAntiguaPrueba = withoutBrake;
            First.Press("RightGrab");
            Seconds(0.6);
            var (rig, places, turn) = (First.bodyHandeler, new List<Vector3>(), 0f);
            for (var step = 0; step < 75; step++)
            {
                Steps(1);
                // Taken in the chest's own space, so the sway of the whole bruiser doesn't count
                // as shaking of the shield.
                places.Add(rig.Chest.PartTransform.PointToLocal(shield.Get<Collider>()!.Bounds.Centre));
                turn += (rig.RightForarm.PartRigidbody!.Spin - rig.Chest.PartRigidbody!.Spin).Length() / 75;
            }
            Assert.Equal(Fase.Bloqueo, shield.FaseActual);
            First.Press("RightGrab", false);
            Seconds(0.4);
            Assert.Equal(Fase.Nada, shield.FaseActual);
            var mean = places.Aggregate(Vector3.Add) / 75;
            // Shake is the root of the mean squared distance from the average place, Turn the mean
            // spin of the forearm against the chest, and Ahead how far before the chest the shield
            // stands on average.
            return (MathF.Sqrt(places.Average(place => Vector3.DistanceSquared(place, mean))), turn, mean.Z);
        }
    }

    /// <summary>
    /// A side of 1 puts the puncher before the guard and -1 behind it. In both cases he faces
    /// First.
    /// </summary>
    [Theory]
    [InlineData(1, false)]
    [InlineData(-1, true)]
    public void Punches_clang_on_the_guard_and_hurt_from_behind(float side, bool hurts)
    {
        PickUp();
        var (clangs, lowest) = (0, First.statusHandeler.health);
        shield.Clanged += () => clangs++;
        First.Press("RightGrab");
        for (var punch = 0; punch < 6; punch++)
        {
            // Both are set back for each punch, so that the shoves of earlier ones don't change
            // the distance of 0.9.
            First.Put(Tub.Yard, Vector3.UnitZ);
            Second.Put(Tub.Yard + Vector3.UnitZ * (side * 0.9f), Vector3.UnitZ * -side);
            Seconds(1);
            Tap(Second, punch % 2 == 0 ? "LeftGrab" : "RightGrab");
            Seconds(0.4);
            lowest = Math.Min(lowest, First.statusHandeler.health);
            // The case that hurts can pass only here. If six punches don't bring health below 90,
            // the assertion after the loop fails, since it demands that nothing hurts.
            if (hurts && lowest < 90) return;
        }
        Assert.True(!hurts && lowest >= 99.5f && clangs >= 3, $"health {lowest}, {clangs} clangs");
    }

    void PickUp()
    {
        // The shield was laid at 3 along Z, so he stands 0.9 short of it and takes it by being
        // near. The last second lets the arm settle.
        First.Put(Tub.Yard + Vector3.UnitZ * 2.1f, Vector3.UnitZ);
        Until(() => shield.Portador == First, 3);
        Seconds(1);
    }
}
