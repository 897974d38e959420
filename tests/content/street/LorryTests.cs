using KZ.Content;
using KZ.Show;
using KZ.Stages.Street;
using KZ.Vehiculos;
using Tests.game.rules;
using Voriz;
using static KZ.NetworkedInput.InputState;

namespace Tests.content.street;

public sealed class LorryTests : MatchTest
{
    readonly KZCamionManejable lorry;
    readonly Body body;
    readonly Actor driver, other;

    public LorryTests()
    {
        Play(StreetsRemake.Key, players: 2);
        Find.First<KZStreetTrafico>()!.activo = false;
        lorry = Find.First<KZCamionManejable>()!;
        body = lorry.Get<Body>()!;
        driver = Bruiser(0);
        other = Bruiser(1);
        driver.Get<KZ.NetworkedInput.InputDriver>()!.OverrideControl = true;
    }

    void Park(Vector3 at, Vector3 angles) => KZCamionManejable.Mover([.. lorry.GetAllInChildren<Body>()], body.Position, at,
        Maths.FromEuler(angles) * Quaternion.Inverse(body.Rotation), default);

    /// <summary>Stands somebody against the cab, and tells whether they are taken in.</summary>
    bool Boards(Actor bruiser)
    {
        bruiser.Put(lorry.Transform.PointToWorld(new(-1.55f, 0.55f, 0.9f)));
        Steps(3);
        if (lorry.conductor != bruiser) bruiser.Put(new(-10, 0, bruiser == driver ? -12 : -15));
        return lorry.conductor == bruiser;
    }

    void Stick(float wheel, float pedal)
    {
        driver.inputHandler!.SetAnalogueInput(INPUT_HORIZONTAL_MOVEMENT, wheel);
        driver.inputHandler.SetAnalogueInput(INPUT_VERTICAL_MOVEMENT, pedal);
    }

    [Fact]
    public void It_stands_starts_brakes_reverses_and_turns_and_its_passenger_stays_aboard()
    {
        Park(new(-24, 0, 0), new(0, 90, 0));
        Assert.True(Boards(driver));
        other.Put(new(-29, 0, 0));
        other.Get<KZ.NetworkedInput.InputDriver>()!.OverrideControl = true;
        other.inputHandler!.SetAnalogueInput(INPUT_HORIZONTAL_MOVEMENT, 1);
        Until(() => other.bodyHandeler.Hips.Position.X > -25.7f, 4);
        other.inputHandler.SetAnalogueInput(INPUT_HORIZONTAL_MOVEMENT, 0);
        Seconds(1.5);
        Assert.True(Vector3.Distance(new(-24, 0, 0), body.Position) < 0.1f, $"It has crept to {body.Position}.");

        Stick(0, 1);
        Assert.InRange(Until(() => lorry.Velocidad > 10), 1.7, 2.5);
        Seconds(1);
        Assert.InRange(lorry.Velocidad, 11.5f, 12.3f);

        var braked = body.Position.X;
        Stick(0, -1);
        Until(() => lorry.EnReversa);
        Assert.InRange(MathF.Abs(lorry.Velocidad), 0, 0.4f);
        Assert.InRange(body.Position.X - braked, 5, 9);
        Seconds(2);
        Assert.InRange(lorry.Velocidad, -7.3f, -6.5f);

        Stick(0, 1);
        Until(() => !lorry.EnReversa);
        Stick(0.85f, 0.5f);
        Until(() => lorry.Frente.Z < -0.7f, 4);
        Assert.Equal((Actor.ActorState.Drive, false), (driver.actorState, other.IsLimp));
        Assert.True(Vector3.Distance(driver.bodyHandeler.Hips.Position, lorry.asiento!.Position) < 0.15f);
        var rides = lorry.Transform.PointToLocal(other.bodyHandeler.Hips.Position);
        Assert.True(rides is { X: > -1.1f and < 1.1f, Y: > 1, Z: > -3 and < 0.1f }, $"The passenger is at {rides}.");
    }

    [Theory]
    [InlineData(40, 1)]
    [InlineData(80, 16)]
    public void Tipped_over_it_lands_on_its_wheels(float degrees, float height)
    {
        Park(new(20, height, -13), new(0, 0, degrees));
        Seconds(4.5);
        Assert.True(lorry.Transform.Up.Y > 0.99f && MathF.Abs(body.Position.X - 20) < 4, $"{lorry.Transform.Up} at {body.Position}");
    }

    [Fact]
    public void Driven_off_the_table_it_comes_back_to_its_place_without_its_driver()
    {
        var home = body.Position;
        Park(new(8, 0, -15), new(0, 180, 0));
        Assert.True(Boards(driver));
        Stick(0, 1);
        Until(() => body.Position.Y < -2);
        Assert.InRange(Until(() => body.Position.Y > 0), 4, 5.1);
        Seconds(5);
        Assert.True(Vector3.Distance(home, body.Position) < 0.3f && lorry.conductor == null, $"{body.Position}");
    }

    [Theory]
    [InlineData("awake", true)]
    [InlineData("asleep", false)]
    [InlineData("dead", false)]
    [InlineData("the computer's", false)]
    [InlineData("driving", false)]
    [InlineData("second", false)]
    public void Only_a_free_player_who_is_awake_boards(string who, bool boards)
    {
        if (who == "asleep") other.statusHandeler.AddDamage(InteractableObject.Damage.Object, 1000, null);
        if (who == "dead") other.statusHandeler.TryKill(true);
        if (who == "the computer's") other.ControlledBy = Actor.ControlledTypes.AI;
        if (who == "driving") other.controlHandeler.driving = true;
        if (who == "second") Boards(driver);
        Steps(3);
        Assert.Equal(boards, Boards(other));
    }

    [Theory]
    [InlineData("jumps")]
    [InlineData("is pulled")]
    [InlineData("crashes")]
    [InlineData("is destroyed")]
    public void The_seat_is_free_for_the_next_after_its_driver(string how)
    {
        Park(new(-11, 0, -9), new(0, 0, 0));
        if (how == "crashes") Park(new(-18.2f, 0, -9), default);
        Assert.True(Boards(driver));
        Seconds(1.1);
        driver.inputHandler!.SetDigitalInput(INPUT_JUMP, how == "jumps");
        Steps(5);
        driver.inputHandler.SetDigitalInput(INPUT_JUMP, false);
        if (how == "crashes") Stick(0, 1);
        if (how == "is destroyed") Wire.NetworkServer.Destroy(driver.GameObject);
        Until(() =>
        {
            if (how == "is pulled") driver.bodyHandeler.Hips.Force(Vector3.UnitY * 40_000);
            return lorry.conductor == null;
        }, 4);
        Steps(1);
        Assert.Empty(lorry.GetAllInChildren<ConfigurableJoint>());
        if (driver != null)
        {
            Assert.True(Vector3.Distance(driver.bodyHandeler.Hips.Position, lorry.salida!.Position) < 0.5f);
            Assert.False(driver.controlHandeler.driving || Physics.Ignores(driver.bodyHandeler.Hips.PartCollider!, lorry.GetInChildren<Collider>()!));
        }

        Assert.False(lorry.PuedeSubir(other));
        Seconds(1.5);
        Assert.Equal((true, false), (lorry.PuedeSubir(other), lorry.PuedeSubir(driver)));
        Seconds(0.8);
        if (how == "jumps") Assert.True(lorry.PuedeSubir(driver));
    }

    [Theory]
    [InlineData(-1, 2)]
    [InlineData(1, -2)]
    public void Whoever_walks_against_a_wheel_does_not_lift_it(float side, float axle)
    {
        Park(new(-24, 0, 0), default);
        driver.Put(new(-24 + side * 3, 0, axle));
        Stick(-side, 0);
        var highest = 0f;
        for (var step = 0; step < 150; step++)
        {
            Steps(1);
            highest = Math.Max(highest, body.Position.Y);
        }
        Assert.InRange(highest, 0, 0.1f);
    }

    [Fact]
    public void A_driver_who_is_knocked_out_stays_seated_and_the_lorry_rolls_to_a_stop()
    {
        Park(new(-24, 0, 0), new(0, 90, 0));
        Assert.True(Boards(driver));
        Stick(0, 1);
        Seconds(0.4);
        driver.statusHandeler.AddDamage(InteractableObject.Damage.Object, 1000, null);
        Seconds(2.5);
        Assert.Equal((Actor.ActorState.Unconscious, driver), (driver.actorState, lorry.conductor));
        Assert.Equal(0, lorry.Velocidad, 0.05f);
    }
}
