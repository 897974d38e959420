/*
 * Checks how transforms become network channels, when these are sent and repeated, and how a
 * receiver shows them. A typical test starts the host, puts a router on a GameObject, spawns it,
 * moves it, lets frames pass and then reads the router's channel or the deltas that RecordedRouter
 * has kept. Where the receiving side matters, bytes written by one object are fed by hand to a
 * second one that was never spawned. StartHost comes before Spawn, and the repeats are timed from
 * the spawn or the last move, so the lengths of the waits are part of what is checked.
 */
using Skein.StateSync.Routers;
using Skein.StateSync.Syncs;
using Skein.StateSync.Triggers;
using Skein.Utils;
using Wire;

namespace Tests.game.net;

public sealed class SyncTests : NetTest
{
    /// <summary>
    /// A channel is a short that spreads -100 to 100 over -32767 to 32767. 0.0031 / 100 * 32767 is
    /// 1.016 and becomes 1, which comes back as 100 / 32767 = 0.00305. -0.001 gives -0.33 and
    /// truncates to 0, where rounding down would give -1. 150 is held at the end of the range
    /// instead of wrapping.
    /// </summary>
    [Theory]
    [InlineData(150, 32767, 100)]
    [InlineData(-150, -32767, -100)]
    [InlineData(-0.001f, 0, 0)]
    [InlineData(0.0031f, 1, 0.00305f)]
    [InlineData(float.NaN, 0, 0)]
    public void Quantisation_truncates_saturates_and_zeroes_NaN(float value, short channel, float back)
    {
        Assert.Equal(channel, NetworkCompression.Downcast(value, 100));
        Assert.Equal(back, NetworkCompression.Upcast(channel, 100), 0.0001f);
    }

    [Fact]
    public void Only_channels_that_crossed_the_threshold_are_serialised()
    {
        StartHost();
        var thing = new GameObject("Thing");
        var router = thing.Add<TransformSyncRouter>();
        NetworkServer.Spawn(thing);
        Frames(4);
        Assert.True(router.Syncing);
        Seconds(3);

        // By now the repeats after the spawn are over, so a delta without a move is two zero bytes
        // and carries no channel.
        var writer = new NetworkWriter();
        Assert.Equal("0000", Delta());
        // 0.049 would be channel value 16, but it stays under the threshold: even a forced sample
        // leaves the delta empty.
        thing.Transform.Position = new Vector3(0.049f, 0, 0);
        router.ForceSync();
        Assert.Equal("0000", Delta());
        // 0.5 / 100 * 32767 is 163.8, truncated to 163, which is the A3 at the end. The message
        // opens with a mask of the channels it carries, and 2 is the bit of position X.
        thing.Transform.Position = new Vector3(0.5f, 0, 0);
        router.ForceSync();
        Assert.Equal("0202A3", Delta());
        // X stands in this delta again though only Y has moved, and the bit of Y turns the mask
        // from 2 into 6.
        thing.Transform.Position = new Vector3(0.5f, -50, 0);
        router.ForceSync();
        Assert.StartsWith("0606A3FB", Delta());

        string Delta()
        {
            // One writer serves all calls, so without the rewind the text would still hold the
            // earlier deltas.
            writer.SeekZero();
            router.OnSerialize(writer, false);
            return Convert.ToHexString(writer.Written);
        }
    }

    /// <summary>
    /// 0.04 is channel value 13 (0.04 / 100 * 32767 = 13.1), but too small a step to be taken at
    /// once. After half a second the channel still reads 0; within two seconds it has the new
    /// value, so a slow creep can't leave clients behind for good.
    /// </summary>
    [Fact]
    public void A_thing_is_synced_from_its_spawn_message_on_and_what_creeps_below_the_threshold_is_sent_when_it_lies_still()
    {
        StartHost();
        var thing = new GameObject("Thing");
        var router = thing.Add<TransformSyncRouter>();
        NetworkServer.Spawn(thing);
        // No frame runs between the spawn and this check, so the router has to be syncing as soon
        // as Spawn returns.
        Assert.True(router.Syncing);
        Seconds(3);
        thing.Transform.Position = new Vector3(0.04f, 0, 0);
        Seconds(0.5);
        Assert.Equal(0, router.PositionX);
        Seconds(1.5);
        Assert.Equal(13, router.PositionX);
    }

    /// <summary>
    /// Works by counting: a move is followed by repeats, and the mask of a recorded message tells
    /// whether it carries X. The trembling angle goes on all the while and must not hold up the
    /// repeats of X.
    /// </summary>
    [Fact]
    public void A_client_that_has_missed_the_last_move_is_told_again_soon_also_while_an_angle_trembles_about_zero()
    {
        StartHost();
        var thing = new GameObject("Thing");
        var router = thing.Add<RecordedRouter>();
        NetworkServer.Spawn(thing);
        Tremble(5.2);
        thing.Transform.Position = new Vector3(1, 0, 0);
        Tremble(1);
        // Drops the message of the move and the repeats of its first second, so what is counted
        // below falls between 1 and 2.7 seconds after the move.
        router.Sent.Clear();
        // Sooner than what never rests is sent whole.
        Tremble(1.7);
        const uint positionX = 2;
        Assert.Equal(3, router.Sent.Count(static message => (new NetworkReader(message).ReadPackedUInt32() & positionX) != 0));

        // The parts of a figure don't even speak of it.
        router.CompactRotation = true;
        // Three seconds let what was pending before the switch run out. After them the same
        // trembling must yield no delta at all.
        Tremble(3);
        router.Sent.Clear();
        Tremble(2);
        Assert.Empty(router.Sent);

        void Tremble(double seconds)
        {
            for (var frame = 0; frame < seconds * 60; frame++)
            {
                // The integer division makes steps of 5 frames: frames 0 to 4 give -0.02 degrees,
                // 5 to 9 give 0.02, and so on.
                thing.Transform.Rotation = Maths.FromEuler(0, frame / 5 % 2 * 0.04f - 0.02f, 0);
                Frames(1);
            }
        }
    }

    /// <summary>
    /// Each round moves the thing twice, 140 to 149 frames apart, which is 2.33 to 2.48 seconds.
    /// That sweeps the second move, frame by frame, across the time of the last repeat of the
    /// first.
    /// </summary>
    [Fact]
    public void A_move_just_before_the_last_repeat_is_repeated_too()
    {
        StartHost();
        var thing = new GameObject("Thing");
        var router = thing.Add<RecordedRouter>();
        NetworkServer.Spawn(thing);
        Seconds(5);
        const uint positionX = 2;
        for (var frames = 140; frames < 150; frames++)
        {
            thing.Transform.Position += Vector3.UnitX;
            Frames(frames);
            thing.Transform.Position += Vector3.UnitX;
            // Cleared after the move but before a frame runs, so the message of the second move
            // itself is among the five.
            router.Sent.Clear();
            Seconds(4);
            Assert.Equal(5, router.Sent.Count(static message => (new NetworkReader(message).ReadPackedUInt32() & positionX) != 0));
        }
    }

    /// <summary>
    /// The quick repeats are over five seconds after the move. In the next seven a resting thing
    /// sends one more delta, from which a client that lost all the earlier ones learns its place.
    /// More than one would fail too.
    /// </summary>
    [Fact]
    public void Whoever_was_cut_off_for_seconds_learns_where_a_thing_has_come_to_rest()
    {
        StartHost();
        var thing = new GameObject("Thing");
        var router = thing.Add<RecordedRouter>();
        NetworkServer.Spawn(thing);
        thing.Transform.Position = Vector3.UnitX;
        Seconds(5);
        router.Sent.Clear();
        Seconds(7);
        Assert.Single(router.Sent);
    }

    [Fact]
    public void All_angles_of_a_thing_go_together_since_those_of_a_steep_one_jump_while_it_hardly_turns()
    {
        StartHost();
        var thing = new GameObject("Thing");
        thing.Transform.Rotation = Maths.FromEuler(89.5f, 10, 10);
        var router = thing.Add<RecordedRouter>();
        NetworkServer.Spawn(thing);
        Seconds(5);
        // The news that it is synced, and three repeats.
        Assert.Equal(4, router.Sent.Count);

        // Should this get lost, the next change would put the new angle beside an old one: 30 degrees off.
        thing.Transform.Rotation = Maths.FromEuler(89.5f, 40, 40);
        // Long enough for the big change to go out. Clearing afterwards leaves only what the small
        // turn causes.
        Seconds(0.1);
        router.Sent.Clear();
        // One angle changes, by 0.06 degrees, and yet the message must carry all three.
        thing.Transform.Rotation = Maths.FromEuler(89.5f, 40.06f, 40);
        Seconds(0.1);
        // The bits 0x10, 0x20 and 0x40, one for each angle. Comparing with the whole mask demands
        // all of them, not just one.
        const uint angles = 0x70;
        Assert.Equal(angles, new NetworkReader(Assert.Single(router.Sent)).ReadPackedUInt32() & angles);
    }

    /// <summary>
    /// Turns the part by up to 3 degrees about each axis, close to a pitch of 89, where small turns
    /// make the angles jump. The three sines run at different rates, so the turns combine in many
    /// ways.
    /// </summary>
    [Fact]
    public void A_steep_part_of_a_figure_is_never_further_off_than_its_threshold()
    {
        StartHost();
        var thing = new GameObject("Thing");
        var router = thing.Add<RecordedRouter>(static made => (made.CompactRotation, made.RotationThreshold) = (true, 2));
        NetworkServer.Spawn(thing);
        for (var turn = 0; turn < 300; turn++)
        {
            thing.Transform.Rotation = Maths.FromEuler(89, 0, 0) * Maths.FromEuler(MathF.Sin(turn) * 3, MathF.Sin(turn * 1.7f) * 3, MathF.Sin(turn * 2.3f) * 3);
            Seconds(0.1);
            // Shown is rebuilt from the channels, so this measures what a client would see. An
            // error up to the threshold of 2 degrees is allowed, with 0.4 to spare.
            Assert.InRange(Maths.Angle(router.Shown, thing.Transform.Rotation), 0, 2.4f);
        }
    }

    /// <summary>
    /// Needs no host: the limb's present pose is stored in its LimbSync and then worked out again
    /// from the pose of its upper part. The hand is shifted as well as turned, so a result built
    /// from the rotation alone would miss the position.
    /// </summary>
    [Fact]
    public void A_hand_that_is_pulled_off_its_arm_is_shown_where_it_is()
    {
        var player = Assets.Request<Template>("Player");
        Frames(1);
        var bruiser = player.Result!.Instantiate()!;
        foreach (var name in new[] { "actor_leftHand_collider", "actor_rightHand_collider" })
        {
            var hand = bruiser.Transform.FindDeep(name)!;
            hand.Position += new Vector3(0.1f, 0.15f, -0.05f);
            hand.Rotation = Maths.FromEuler(12, -9, 5) * hand.Rotation;
            var sync = hand.Get<LimbSync>()!;
            sync.SetPosition(sync.CurrentPosition, teleport: false);
            sync.SetRotation(sync.CurrentRotation, teleport: false);
            var (position, rotation) = sync.PoseBelow(sync.Upper!.Position, sync.Upper.Rotation);
            Assert.Equal(0, Vector3.Distance(hand.Position, position), 0.001f);
            Assert.Equal(0, Maths.Angle(hand.Rotation, rotation), 0.1f);
        }
    }

    /// <summary>
    /// Plays host and client in one process: "here" is spawned and sampled, "there" is an unspawned
    /// copy that gets the states by hand. Both come from one template, so index i means the same
    /// part on either side, and index 0 is the hips.
    /// </summary>
    [Fact]
    public void A_hand_stays_where_it_holds_while_its_body_sways_and_a_belly_is_turned_as_its_load_has_turned_it()
    {
        var player = Assets.Request<Template>("Player");
        StartHost();
        Frames(1);
        var (here, there) = (player.Result!.Instantiate()!, player.Result.Instantiate()!);
        NetworkServer.Spawn(here);
        // Kinematic bodies aren't moved by gravity or joints, so the distances below come from the
        // test's own moves.
        foreach (var body in here.GetAllInChildren<Body>()) body.Kinematic = true;
        Part(here, "crotch").Rotation *= Maths.FromEuler(0, 0, 3);
        Seconds(1);
        var routers = here.GetAll<RigidbodySyncRouter>().FindAll(static router => !router.Lazy);
        // Full states from before the sway, which are all that a client has when the later
        // messages are lost.
        var before = routers.ConvertAll(StateOf);
        foreach (var body in here.GetAllInChildren<Body>())
            if (body.Name != Part(here, "leftHand").Name) body.Transform.Position += new Vector3(0.2f, 0, 0);
        Seconds(1);

        // Of the sway a client hears only how the hips have moved; the rest is lost.
        foreach (var (i, router) in there.GetAll<RigidbodySyncRouter>().FindAll(static router => !router.Lazy).Index())
        {
            // Only the hips get their state from after the sway. A hand placed by the old offset
            // from the hips would end up 0.2 off.
            router.OnDeserialize(new NetworkReader(i == 0 ? StateOf(routers[0]) : before[i]), true);
            router.SyncTarget!.SetSyncing(true, isServer: false);
            router.Sync();
        }
        there.Get<RagdollSync>()!.OnDeserialize(new NetworkReader(StateOf(here.Get<RagdollSync>()!)), true);
        for (var frame = 0; frame < 20; frame++)
        {
            there.Get<RagdollSync>()!.Show();
            Frames(1);
        }
        Assert.Equal(0, Vector3.Distance(Part(here, "leftHand").Position, Part(there, "leftHand").Position), 0.01f);
        Assert.Equal(0, Maths.Angle(Part(here, "crotch").Rotation, Part(there, "crotch").Rotation), 0.5f);

        // When it runs off, the news that its belly has left may come late.
        foreach (var body in here.GetAllInChildren<Body>()) body.Transform.Position += new Vector3(0.4f, 0, 0);
        Seconds(0.2);
        var hips = there.Get<RigidbodySyncRouter>()!;
        // Only the hips hear of the run. The ragdoll keeps its older state, and the crotch must
        // follow all the same instead of staying 0.4 behind.
        hips.OnDeserialize(new NetworkReader(StateOf(routers[0])), true);
        hips.Sync();
        for (var frame = 0; frame < 20; frame++)
        {
            hips.SyncTarget!.UpdateRemoteClient();
            there.Get<RagdollSync>()!.Show();
            Frames(1);
        }
        Assert.Equal(0, Vector3.Distance(Part(here, "crotch").Position, Part(there, "crotch").Position), 0.05f);

        static Transform Part(GameObject bruiser, string name) => bruiser.Transform.FindDeep($"actor_{name}_collider")!;

        static byte[] StateOf(NetworkBehaviour behaviour)
        {
            var writer = new NetworkWriter();
            behaviour.OnSerialize(writer, true);
            return writer.ToArray();
        }
    }

    /// <summary>
    /// Records deltas at three host frame rates and plays them to a receiver at 60 frames a second.
    /// At 30, a message comes for every second client frame only, so a receiver that just jumped to
    /// the newest position would stand still in between and fail.
    /// </summary>
    [Fact]
    public void A_body_that_moves_evenly_moves_in_every_frame_of_a_client()
    {
        StartHost();
        var thing = new GameObject("Thing");
        var router = thing.Add<TransformSyncRouter>();
        NetworkServer.Spawn(thing);
        // Sampled by hand below.
        SyncManager.Instance!.Enabled = false;
        var writer = new NetworkWriter();
        foreach (var rate in new[] { 30, 60, 144 })
        {
            // The messages that the host sends at its frame rate, with their times.
            var messages = new Queue<(double Time, byte[] Bytes)>();
            for (var i = 0; i < 3 * rate; i++)
            {
                thing.Transform.Position = new Vector3(3f * i / rate, 0, 0);
                writer.SeekZero();
                router.Sync();
                // A false result means there is nothing to send. The bytes are copied because the
                // writer is rewound in the next round.
                if (router.OnSerialize(writer, false)) messages.Enqueue(((double)i / rate, writer.ToArray()));
                Frames(1, 1.0 / rate);
            }

            // A client that draws 60 frames a second gets them 50 ms later.
            var shadow = new GameObject("Shadow");
            var receiver = shadow.Add<TransformSyncRouter>();
            var sync = (TransformSync)receiver.SyncTarget!;
            var last = 0f;
            var slowest = float.MaxValue;
            // 170 frames are 2.83 seconds, less than the 3 seconds of messages, so the stream
            // doesn't run dry while it is measured.
            for (var i = 0; i < 170; i++)
            {
                // Delivers whatever is due, which can be none or several: at 144 a second, two or
                // three messages fall into one client frame.
                while (messages.TryPeek(out var next) && next.Time + 0.05 <= i / 60.0)
                    receiver.OnDeserialize(new NetworkReader(messages.Dequeue().Bytes), false);
                receiver.Sync();
                sync.UpdateRemoteClient();
                var at = shadow.Transform.Position.X;
                // The first frames don't count, as the receiver has yet to get under way.
                if (i > 20) slowest = Math.Min(slowest, at - last);
                last = at;
                Frames(1);
            }
            // Even motion is 50 mm a frame.
            Assert.True(slowest > 0.02f, $"at {rate} frames a second the slowest frame moved {slowest}");
        }
    }

    [Fact]
    public void A_trigger_starts_and_stops_its_router_and_the_other_triggers_follow()
    {
        StartHost();
        var thing = new GameObject("Thing");
        thing.Add<TransformSync>();
        var trigger = thing.Add<DeltaSyncTrigger>();
        var late = thing.Add<FrameDelaySyncTrigger>(late => late.Enabled = false);
        var router = thing.Add<TransformSyncRouter>();
        NetworkServer.Spawn(thing);
        Frames(3);
        // 4.9 degrees must leave the router idle, while the move by 1 below must start it.
        thing.Transform.Rotation = Maths.FromEuler(0, 4.9f, 0);
        Frames(2);
        Assert.False(router.Syncing);
        thing.Transform.Position = new Vector3(0, 1, 0);
        Frames(2);
        Assert.True(router.Syncing && late.Syncing);
        trigger.TriggerStopSync();
        Assert.False(router.Syncing || late.Syncing);
    }

    [Fact]
    public void An_inverse_router_sends_relative_positions_and_no_change_without_its_transform()
    {
        StartHost();
        var figure = new GameObject("Figure");
        var (hips, hand) = (new GameObject("actor_hips_collider", figure.Transform), new GameObject("Hand", figure.Transform));
        (hips.Transform.Position, hand.Transform.Position) = (new Vector3(50, 0, 0), new Vector3(50.5f, 0, 0));
        var router = hand.Add<InverseTransformSyncRouter>();
        NetworkServer.Spawn(hand);
        // The hand is 0.5 from the hips, hence 163. Its world position of 50.5 would give 16547.
        Assert.Equal(163, router.PositionX);

        hips.Destroy();
        // With the hips gone there is nothing to measure from: the forced sample must keep the
        // last value and complain, not fall back to the world position.
        router.ForceSync();
        Assert.Equal(163, router.PositionX);
        Assert.Contains(Complaints, static line => line.Contains("Relative Transform is not set"));
    }

    /// <summary>
    /// The router may start only when both triggers sync. The thing lies at the origin, so 163 can
    /// only come from the 0.5 that the subclass samples, also when the state is resent.
    /// </summary>
    [Fact]
    public void A_router_subclass_sees_its_triggers_and_its_own_samples_are_the_ones_resent()
    {
        StartHost();
        var thing = new GameObject("Track");
        var (first, second) = (thing.Add<BendableJointSyncTrigger>(), thing.Add<BendableJointSyncTrigger>());
        var router = thing.Add<OtherTargetRouter>();
        NetworkServer.Spawn(thing);
        first.TriggerStartSync();
        Assert.False(router.Syncing);
        second.TriggerStartSync();
        Assert.True(router.Syncing);
        router.KZReenviarEstado();
        Assert.Equal(163, router.PositionX);
    }

    [Fact]
    public void A_hat_that_meets_a_head_the_right_way_round_sits_again()
    {
        var player = Assets.Request<Template>("Player");
        StartHost();
        new GameObject("Interactions").Add<InteractableObjectManager>();
        new GameObject("Floor").Add<BoxCollider>(static box => (box.Centre, box.Size) = (new(0, -1, 0), new(20, 2, 20)));
        var bruiser = player.Result!.Instantiate()!;
        NetworkServer.Spawn(bruiser);
        Seconds(1);
        var head = bruiser.Transform.FindDeep("actor_head_collider")!;

        var hats = new List<GameObject>();
        // Both hats lie at the head's position, so only the tilt of 60 degrees tells them apart.
        foreach (var turned in new[] { 0, 60 })
        {
            var hat = new GameObject("Hat");
            hat.Transform.Position = head.Position;
            hat.Transform.Rotation = Maths.FromEuler(turned, 0, 0) * head.Rotation;
            hat.Add<Body>().UsesGravity = false;
            hat.Add<FixedJoint>(static joint => joint.BreakForce = 50_000).Destroy(2);
            hat.Add<ReattachUnsyncTrigger>().reattachTrigger =
                hat.Add<SphereCollider>(static sphere => (sphere.Radius, sphere.Trigger) = (0.3f, true));
            hats.Add(hat);
        }
        Seconds(1);
        Assert.Equal(head, hats[0].Transform.Parent);
        // The joint to the head must have the break force that the hat's earlier joint was given.
        Assert.Contains(hats[0].GetAll<FixedJoint>(), joint => joint.Connected == head.Get<Body>() && joint.BreakForce == 50_000);
        Assert.Null(hats[1].Transform.Parent);
    }

    sealed class RecordedRouter : TransformSyncRouter
    {
        public readonly List<byte[]> Sent = [];

        /// <summary>The rotation that a client decodes after it has received all channels.</summary>
        public Quaternion Shown => GetRecontructedRotation();

        /// <summary>
        /// Keeps deltas only, not full states. The writer may hold other data already, so the copy
        /// begins where this call began to write.
        /// </summary>
        public override bool OnSerialize(NetworkWriter writer, bool forceAll)
        {
            var began = writer.Position;
            var wrote = base.OnSerialize(writer, forceAll);
            if (wrote && !forceAll) Sent.Add(writer.Written[began..].ToArray());
            return wrote;
        }
    }

    /// <summary>Samples something else than its own object, once all triggers have started.</summary>
    sealed class OtherTargetRouter : RigidbodySyncRouter
    {
        protected override void CalculateMappings() => CalculatePositionMappings(new Vector3(0.5f, 0, 0));

        protected override void OnStartSync()
        {
            // The first trigger alone leaves the router idle; the start goes through once no
            // trigger is missing.
            if (_Triggers.All(static trigger => trigger.Syncing)) base.OnStartSync();
        }
    }
}
