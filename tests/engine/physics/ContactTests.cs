/*
 * Checks when contacts begin, last and end, what they report, and how they carry bodies over
 * floors, seams and ledges. Each test builds a small scene with the inherited helpers, puts a
 * Witness on the objects that should hear something, advances the world with Steps or Seconds, and
 * then compares the witness's records with the bodies' places. Witnesses are added before the step
 * whose contact they should record. One test uses Wrecker instead, which changes the scene from
 * inside the callback.
 */
namespace Tests.engine.physics;

public class ContactTests : PhysicsTest
{
    [Theory]
    [InlineData(0.3f)]
    [InlineData(0.7f)]
    public void A_fast_fist_that_its_arm_holds_back_touches_nothing(float gap)
    {
        // 0.75 is the ball's radius of 0.25 plus half the crate's width, so the gap is the clear
        // space between the two surfaces.
        var struck = Crate(new Vector3(0.75f + gap, 5, 0));
        var witness = struck.GameObject.Add<Witness>();
        var fist = Ball(new Vector3(0, 5, 0));
        fist.GameObject.Add<FixedJoint>();
        (fist.Continuous, struck.UsesGravity) = (true, false);
        for (var i = 0; i < 3; i++)
        {
            // The joint takes the speed away again, so each step needs a new push for the
            // continuous sweep to look ahead along.
            fist.Velocity = new Vector3(50, 0, 0);
            Steps(1);
        }
        Assert.Empty(witness.Begun);
    }

    [Fact]
    public void A_contact_gives_both_sides_the_full_impact_speed_and_the_normal()
    {
        var crate = Crate(new Vector3(2, 5, 0), mass: 20);
        var fist = Ball(new Vector3(0, 5, 0), radius: 0.1f, mass: 2);
        var hand = new GameObject("Knuckles", fist.Transform);
        hand.Add<SphereCollider>(sphere => sphere.Radius = 0.1f);
        // With the body's own sphere off, only the child's collider can hit. That separates the
        // object of the collider from the object of the body.
        fist.Get<SphereCollider>()!.Enabled = false;
        var (struck, body, part) = (crate.GameObject.Add<Witness>(), fist.GameObject.Add<Witness>(), hand.Add<Witness>());
        part.Enabled = false;
        fist.Continuous = true;
        crate.UsesGravity = fist.UsesGravity = false;
        fist.Velocity = new Vector3(30, 0, 0);
        Steps(10);

        var hit = Assert.Single(struck.Begun);
        // Relative velocity is that of the other side minus one's own: +30 along X for the crate,
        // -30 for the fist. It is the speed before the impact slows anything.
        Near(new Vector3(-30, 0, 0), -hit.RelativeVelocity, 0.1f);
        // The normal points from the other side towards the listener, so it flips between the two
        // reports.
        Near(Vector3.UnitX, hit.Points[0].Normal, 0.01f);
        Near(new Vector3(1.5f, 5, 0), hit.Points[0].Position, 0.15f);
        Assert.Same(fist, hit.OtherBody);
        Assert.Same(fist.GameObject, hit.OtherObject);
        Assert.Same(crate.Get<BoxCollider>(), hit.Points[0].Collider);

        // The object of the collider hears it, switched off as it is, and that of the body.
        foreach (var felt in new[] { Assert.Single(body.Begun), Assert.Single(part.Begun) })
        {
            Near(new Vector3(-30, 0, 0), felt.RelativeVelocity, 0.1f);
            Near(-Vector3.UnitX, felt.Points[0].Normal, 0.01f);
            Assert.Same(hand.Get<SphereCollider>(), felt.Own);
        }
    }

    [Theory]
    [InlineData("triangles")]
    [InlineData("tiles")]
    [InlineData("hulls")]
    public void A_sphere_rolls_over_seams_as_over_one_floor(string ground)
    {
        if (ground == "triangles") new GameObject("Ground").Add<MeshCollider>(floor => floor.Mesh = Meshes.Grid(30));
        else
            for (var x = -15; x < 15; x++)
                for (var z = -3; z < 5; z++)
                {
                    var tile = new GameObject("Tile");
                    // Tops lie at height 0 and seams at whole numbers, so the ball starts right on
                    // a corner where four tiles meet.
                    tile.Transform.Position = new Vector3(x + 0.5f, -0.5f, z + 0.5f);
                    if (ground == "tiles") tile.Add<BoxCollider>();
                    else tile.Add<MeshCollider>(hull => (hull.Mesh, hull.Convex) = (Meshes.Cube(), true));
                }
        var ball = Ball(new Vector3(-13, 0.25f, 0));
        var heard = ball.GameObject.Add<Witness>();
        Steps(50);
        ball.SpinLimit = 100;
        ball.Velocity = new Vector3(4, 0, 0.6f);
        // Rolling without slipping needs a spin of up × velocity / radius: (0.6, 0, -4) / 0.25 =
        // (2.4, 0, -16). The limit is raised first to leave room for it.
        ball.Spin = new Vector3(0.6f, 0, -4) / 0.25f;
        var height = ball.Position.Y;
        for (var step = 0; step < 250; step++)
        {
            var (begun, stays) = (heard.Begun.Count, heard.Stays);
            Steps(1);
            // Passing from tile to tile may count as a new contact instead of a lasting one, so
            // either counter may grow.
            Assert.True(heard.Begun.Count + heard.Stays > begun + stays, $"no contact in step {step}");
            Assert.InRange(ball.Position.Y, height - 0.005f, height + 0.005f);
        }
        Assert.True(ball.Position.X > 4);
        // The mesh is one collider, so crossing its triangles must neither end the contact nor
        // begin another.
        if (ground == "triangles") Assert.Single(heard.Heard);
    }

    [Fact]
    public void A_sphere_rolls_off_a_ledge_and_climbs_no_step()
    {
        var tile = new GameObject("Tile");
        tile.Transform.Position = new Vector3(0, -0.5f, 0);
        tile.Add<BoxCollider>(box => box.Size = new Vector3(4, 1, 4));
        var next = new GameObject("Step");
        next.Transform.Position = new Vector3(-3, -0.3f, 0);
        // This top is at 0.2, below the ball's centre at 0.25. The ball meets the edge at about x
        // = -1.75 and must stay there instead of being lifted over it.
        next.Add<BoxCollider>(box => box.Size = new Vector3(2, 1, 4));
        var off = Ball(new Vector3(1, 0.25f, 0));
        var against = Ball(new Vector3(-1, 0.25f, 0));
        off.Velocity = new Vector3(2, 0, 0);
        against.Velocity = new Vector3(-2, 0, 0);
        Seconds(2);
        Assert.True(off.Position.Y < -5);
        Assert.True(against.Position.X > -1.9f, $"{against.Position}");
    }

    [Theory]
    [InlineData("switched off", false)]
    [InlineData("switched off", true)]
    [InlineData("made a trigger", false)]
    [InlineData("made a trigger", true)]
    [InlineData("destroyed", false)]
    [InlineData("destroyed", true)]
    [InlineData("object off", false)]
    [InlineData("object off", true)]
    [InlineData("object destroyed", true)]
    [InlineData("ignored", false)]
    [InlineData("ignored", true)]
    [InlineData("other layer", false)]
    [InlineData("other layer", true)]
    [InlineData("layers apart", false)]
    [InlineData("layers apart", true)]
    [InlineData("parked", false)]
    [InlineData("parked", true)]
    public void A_contact_ends_once_however_the_ground_goes_away(string what, bool asleep)
    {
        // Set before anything touches, so that moving the ground to layer 9 is by itself enough to
        // part the pair.
        Physics.SetCollide(0, 9, false);
        var ground = Ground();
        var crate = Crate(new Vector3(0, 0.49f, 0));
        crate.NeverSleeps = !asleep;
        var heard = crate.GameObject.Add<Witness>();
        Seconds(1.5);
        Assert.Equal(asleep, crate.Asleep);
        Assert.Equal("began Ground", Assert.Single(heard.Heard));
        var stays = heard.Stays;
        Steps(5);
        // A sleeping crate hears nothing while it rests; one kept awake hears exactly one stay per
        // step.
        Assert.Equal(asleep ? stays : stays + 5, heard.Stays);

        switch (what)
        {
            case "switched off": ground.Enabled = false; break;
            case "made a trigger": ground.Trigger = true; break;
            case "destroyed": ground.Destroy(); break;
            case "object off": ground.GameObject.SetActive(false); break;
            case "object destroyed": ground.GameObject.Destroy(); break;
            case "ignored": Physics.Ignore(ground, crate.Get<BoxCollider>()!); break;
            case "other layer": ground.GameObject.Layer = 9; break;
            case "layers apart": Physics.SetCollide(0, 0, false); break;
            case "parked": ground.Transform.Position = new Vector3(999999); break;
        }
        Steps(2);
        Assert.Equal("ended Ground", heard.Heard[1]);
        // A trigger still overlaps the crate, so its entry follows the end of the contact. In the
        // other cases a second end would show up here.
        Assert.Equal(what == "made a trigger" ? ["entered Ground"] : [], heard.Heard.Skip(2));
        Seconds(1);
        // Falling proves that a sleeping crate was woken when its support went.
        Assert.True(crate.Position.Y < -1);
    }

    [Fact]
    public void A_collider_that_grows_keeps_its_contact()
    {
        Ground();
        var crate = Crate(new Vector3(0, 0.49f, 0));
        var heard = crate.GameObject.Add<Witness>();
        Steps(5);
        for (var i = 1; i <= 50; i++)
        {
            // Scale runs from 1.02 to 2, which lifts the resting centre from 0.5 to 1. The mass
            // stays at 10, whatever the volume.
            crate.Transform.LocalScale = new Vector3(1 + i * 0.02f);
            Steps(1);
        }
        Assert.Single(heard.Heard);
        Seconds(1);
        Assert.InRange(crate.Position.Y, 0.97f, 1.01f);
        Assert.Equal(10, crate.Mass);
    }

    [Fact]
    public void Contact_callbacks_may_destroy_both_sides_and_create_objects()
    {
        var ground = Ground();
        // Starts 0.1 above the ground, so the contact begins, and the callback runs, in the middle
        // of the simulation.
        var crate = Crate(new Vector3(0, 0.6f, 0));
        crate.GameObject.Add<Wrecker>(wrecker => wrecker.Victims = [ground.GameObject, crate.GameObject]);
        Seconds(0.5);
        // Destroyed objects compare equal to null, though the variables still hold references.
        Assert.True(ground == null && crate == null);
        Assert.True(Find.First<FixedJoint>() != null);
        Assert.Empty(Complaints);
    }

    /// <summary>
    /// Destroys its victims, its own object among them, and then builds a new welded crate, all
    /// within the callback.
    /// </summary>
    sealed class Wrecker : Component
    {
        public GameObject[] Victims = [];

        protected override void OnContactBegan(Contact contact)
        {
            foreach (var victim in Victims) victim.Destroy();
            Crate(new Vector3(0, 3, 0)).GameObject.Add<FixedJoint>();
        }
    }
}
