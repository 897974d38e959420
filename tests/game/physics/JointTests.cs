using KZ.Content;
using KZ.Networking.Router;
using KZ.Networking.StateSync.Syncs;
using KZ.Networking.Sync;
using KZ.Networking.Utils;
using KZ.Online;
using Skein.StateSync.Dominance;
using Skein.StateSync.Routers;
using Utils;
using static KZ.NetworkedInput.InputState;

namespace Tests.game.physics;

public sealed class JointTests : ThingTest
{
    [Flags]
    public enum Guards { Trigger = 1, Sync = 2, Preventer = 4 }

    public static TheoryData<Guards> Mixes => [.. Enumerable.Range(1, 7).Select(static mix => (Guards)mix)];

    [Theory, MemberData(nameof(Mixes))]
    public void An_overloaded_joint_holds_before_the_start_and_breaks_after_it(Guards guards)
    {
        var piece = Stand(() =>
        {
            var piece = Piece(new(0, 5, 0), Vector3.One);
            var joint = piece.Add<FixedJoint>(static joint => joint.BreakForce = 100);
            if (guards.HasFlag(Guards.Trigger)) piece.Add<JointBreakSyncTrigger>(trigger => trigger.Joint = joint);
            if (guards.HasFlag(Guards.Sync)) piece.Add<BreakableJointSync>();
            if (guards.HasFlag(Guards.Preventer)) piece.Add<KZJointBreakPreventer>();
            // The sync guards only from its first frame.
            piece.Get<Body>()!.UsesGravity = false;
            return piece.Add<RigidbodySyncRouter>();
        });
        piece.Get<Body>()!.UsesGravity = true;
        piece.GameObject.SetActive(false);
        piece.GameObject.SetActive(true);
        Seconds(0.5);
        Assert.NotNull(piece.Get<Joint>());
        Assert.Equal(!guards.HasFlag(Guards.Trigger), piece.Syncing);
        StartRound();
        Seconds(0.5);
        Assert.True(piece.Get<Joint>() == null && piece.Syncing);
    }

    [Theory]
    [InlineData(BreakForce.Weak, 3, 0, false, true)]
    [InlineData(BreakForce.Weak, 1, 0, true, false)]
    [InlineData(BreakForce.Firm, 1, 0, true, true)]
    [InlineData(BreakForce.Firm, 1, 2, false, false)]
    [InlineData(BreakForce.Solid, 1, 4, false, true)]
    public void The_named_strengths_bear_what_they_promise(float strength, int bruisers, float fall, bool jumps, bool holds)
    {
        var plank = Stand(() => Piece(new(0, 1, 0), new(5, 0.2f, 2)).Nailed(strength));
        var riders = Enumerable.Range(0, bruisers).Select(i => Bruiser(new((i + 1) % 3 * 1.3f - 1.3f, 1.1f, 0), settles: 1)).ToArray();
        StartRound();
        if (jumps) Tap(riders[0], INPUT_JUMP);
        foreach (var part in riders[0].bodyHandeler.GetAllRigidbodies()) part.Position += fall * Vector3.UnitY;
        Seconds(2);
        Assert.Equal(holds, plank.Get<Joint>() != null);
    }

    [Fact]
    public void A_piece_is_synced_when_the_last_of_its_nails_has_gone()
    {
        var plank = Stand(static () => Piece(new(0, 3, 0), Vector3.One).Nailed(BreakForce.Solid).Nailed(BreakForce.Solid));
        var (router, nails) = (plank.Get<MultiTriggerRigidbodySyncRouter>()!, plank.GetAll<Joint>());
        StartRound();
        nails[1].Snap();
        Steps(3);
        Assert.Equal((false, true, false), (router.GetState(0), router.GetState(1), router.Syncing));
        nails[0].Snap();
        Steps(3);
        Assert.Equal((true, true, true), (router.GetState(0), router.GetState(1), router.Syncing));
    }

    [Fact]
    public void A_reconnectable_joint_comes_back_with_a_drawn_limit_and_ends_the_syncing()
    {
        var trigger = Stand(static () =>
        {
            var joint = Piece(new(0, 3, 0), Vector3.One).Add<FixedJoint>();
            joint.GameObject.Add<RigidbodySyncRouter>();
            return joint.GameObject.Add<ReconnectableJointSyncTrigger>(made =>
            {
                made.Joint = joint;
                made._reconnectTime = 0.2f;
                made._randomBreakMin = 50_000;
                made._randomBreakMax = 60_000;
            });
        });
        StartRound();
        trigger.Joint!.Snap();
        Seconds(0.1);
        Assert.True(trigger.Joint == null && trigger.Get<RigidbodySyncRouter>()!.Syncing);
        Seconds(0.3);
        Assert.InRange(trigger.Joint!.BreakForce, 50_000, 60_000);
        Assert.False(trigger.Get<RigidbodySyncRouter>()!.Syncing);
    }

    [Fact]
    public void A_post_bends_twice_about_its_foot_and_then_comes_off()
    {
        var foot = new Vector3(0, -1, 0);
        var post = Stand(() => Piece(new(0, 1.3f, 0), new(0.2f, 2, 0.2f)).Bending(4000, foot)).Get<Body>()!;
        StartRound();
        var lean = 0f;
        for (var blow = 0; blow < 3; blow++)
        {
            Assert.True(Vector3.Distance(post.Transform.PointToWorld(foot), new(0, 0.3f, 0)) < 0.02f);
            post.PushAt(Vector3.UnitX * 6000, post.Transform.PointToWorld(-foot));
            Seconds(1);
            Assert.True(lean + 10 < (lean = Maths.Angle(post.Transform.Up, Vector3.UnitY)) || blow == 2);
            Assert.True(post.Transform.Up.X > 0.2f || blow == 2);
            Assert.Equal(blow < 2 ? 1 : 0, post.GetAll<Joint>().Count);
        }
    }

    [Fact]
    public void A_support_goes_when_the_chain_parts_anywhere_above()
    {
        var cable = Stand(static () =>
        {
            var cable = Cables.Tie("Yarn", new(new(0, 9, 0)), new(new(0, 5, 0), Piece(new(0, 4.5f, 0), Vector3.One).Get<Body>()));
            cable.Links[2].GameObject.Add<JoinedRigidbodysStabilizer>(static support => support.Span = 3);
            return cable;
        });
        var stabilizer = cable.Links[2].Get<JoinedRigidbodysStabilizer>()!;
        Seconds(1);
        Assert.True(stabilizer.Support != null && MathF.Abs(stabilizer.Transform.Position.Y - 5.67f) < 0.05f);
        cable.Links[0].Break();
        Seconds(1);
        Assert.True(stabilizer.IsBroken && stabilizer.Transform.Position.Y < 3);
    }

    [Fact]
    public void The_host_of_a_room_forces_nailed_pieces_six_a_frame_and_repeats_each_four_times()
    {
        var routers = Stand(static () => Enumerable.Range(0, 7)
            .Select(static i => Piece(new(i * 2, 3, 0), Vector3.One).Nailed(BreakForce.Solid).Get<RigidbodySyncRouter>()!).ToArray());
        Seconds(1);
        Assert.DoesNotContain(routers, static router => router.Syncing);
        KZConexionDirecta.AnfitrionEnRed = true;
        while (KZSincronizarJuntasLan.Forzados == 0 && Clock.RealNow < 30) Frames(1);
        Assert.Equal(6, routers.Count(static router => router.Syncing));
        StartRound();
        Seconds(40);
        Assert.Equal((7, 28), (KZSincronizarJuntasLan.Forzados, KZSincronizarJuntasLan.Reenvios));
        Assert.All(routers, static router => Assert.NotNull(router.Get<Joint>()));
    }

    [Fact]
    public void A_snapshot_makes_the_same_hinge_again()
    {
        var hinge = Piece(new(0, 3, 0), Vector3.One).Add<HingeJoint>(static made =>
        {
            made.Axis = Vector3.UnitZ;
            made.Anchor = Vector3.One;
            made.Limits = new(-5, 40);
            made.Motor = new(3, 9);
            made.UseMotor = true;
            made.BreakTorque = 7;
        });
        var again = (HingeJoint)JointData.CreateJointFromData(JointData.CreateInstance(hinge)!, Piece(new(5, 3, 0), Vector3.One));
        Assert.Equal(Settings(hinge), Settings(again));

        static object Settings(HingeJoint joint) =>
            (joint.Axis, joint.Anchor, joint.AutoAnchor, joint.Limits, joint.Motor, joint.UseMotor, joint.UseLimits, joint.BreakTorque);
    }

    [Fact]
    public void A_submissive_asks_every_dominant_and_the_nearer_one_weighs_more()
    {
        var group = new GameObject("Group").Transform;
        var (near, far, sub) = (Member<DominantRigidbody>(1), Member<DominantRigidbody>(-2), Member<SubmissiveRigidbody>(0));
        Frames(3);
        sub.SupplicateDemands();
        near.Transform.Rotation = Maths.FromEuler(0, 180, 0);
        sub.SupplicateDemands();
        Assert.Equal([(2, 1), (0, 0.25f)], sub.Demands.Select(static demand => (MathF.Round(demand.Position.X, 3), demand.Weight)));
        Assert.Null(far.Supplicate(Member<SubmissiveRigidbody>(5)));

        T Member<T>(float x) where T : Component, new() => At(new GameObject("Member", group), x, 0, 0).Add<T>();
    }
}
