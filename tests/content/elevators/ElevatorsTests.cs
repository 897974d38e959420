/*
 * Tests the elevators stage, from the cars' ordinary stops through the racing shaft and the turn
 * of gravity to their fall. Begin starts a match and, when asked for a still stage, pins the cars
 * to the middle floor with their doors off; Jolt goes on from there to the moment gravity points
 * upwards. Tests that want the malfunction early cancel the director's pending Stop, trigger it
 * and raise the shaft's speed. A few use a lone disabled car, where only the called method acts.
 */
using KZ.Content;
using KZ.Gamemodes;
using KZ.NetworkedInput;
using KZ.Show;
using KZ.Tour;
using Tests.game.rules;

namespace Tests.content.elevators;

public sealed class ElevatorsTests : MatchTest
{
    static Elevators_Logic Director => Find.First<Elevators_Logic>()!;

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void The_lifts_travel_race_turn_gravity_and_fall_within_200_seconds(int seed)
    {
        Dice.StartRun(seed);
        Begin();
        // The round must outlast the cars.
        var refuge = new GameObject("Refuge");
        // The slab is 1 thick with its middle at 20, so its top is at 20.5, where both bruisers
        // are put. It spans x from 15 to 45.
        refuge.Transform.Position = new Vector3(30, 20, 0);
        refuge.Add<BoxCollider>(static box => box.Size = new Vector3(30, 1, 30));
        Bruiser(0).Put(new(27, 20.5f, 0));
        Bruiser(1).Put(new(33, 20.5f, 0));
        var (director, began) = (Director, Clock.Now);
        HashSet<(Elevators_Car Car, float Height)> stops = [];

        Until(() =>
        {
            // Heights are rounded and kept in a set, so a car that rests at one floor for many
            // steps adds a single entry. More than one entry per car then proves that it
            // travelled.
            foreach (var resting in director.cars.Where(static car => !car.moving)) stops.Add((resting, MathF.Round(resting.floorCheck.Position.Y)));
            return director.state == Elevators_Logic.State.Malfunction;
        }, 120);
        Assert.All(stops, static stop => Assert.Contains(stop.Height, new float[] { 29, 32, 35 }));
        Assert.All(director.cars, car => Assert.True(stops.Count(stop => stop.Car == car) > 1));
        Until(static () => Physics.Gravity.Y > 9, 21);
        // The turn of gravity passes by itself: 3.1 seconds after it is seen, the normal -20 is
        // back.
        Seconds(3.1);
        Assert.Equal(-20, Physics.Gravity.Y);
        // The limit is what remains of 200 seconds since the start, so that the whole course is
        // timed and not just the fall.
        Until(() => director.cars.All(static car => car.car.Position.Y < 12), 200 - (Clock.Now - began));
    }

    [Fact]
    public void One_cable_holds_a_car_and_with_none_it_drops_and_the_director_stops_for_good()
    {
        Begin();
        var (director, car) = (Director, Director.cars[0]);
        // Both stand on the roof of the other car, so that the fall of this one does not end the
        // round.
        Bruiser(0).Put(director.cars[1].Transform.Position + new Vector3(0, Elevators.Roof, -1));
        Bruiser(1).Put(director.cars[1].Transform.Position + new Vector3(-0.8f, Elevators.Roof, 0.8f));

        car.leftCables[1].Health = 0;
        car.leftCables[0].Health = 0;
        Seconds(6);
        // The floors lie between 29 and 35, and the limits leave half a unit for swaying.
        Assert.InRange(car.car.Position.Y, 28.5f, 35.5f);
        Assert.True(car.hasPower);

        // A stop is pending, and after it the malfunction would come.
        Until(() => director.state == Elevators_Logic.State.Move, 60);
        director.malfunctionTimer = 0;
        // With the left cables gone, this takes away the last support.
        car.BreakCableRight();
        Until(() => car.car.Position.Y < 12, 4);
        Assert.False(car.hasPower);
        Assert.False(director.IsPending(director.Stop));
        // Long enough for a stop or malfunction that had only been delayed to show itself.
        Seconds(25);
        Assert.False(director.cars[1].malfunctioning);
    }

    [Fact]
    public void Of_the_last_two_in_a_car_that_drops_one_wins()
    {
        Begin();
        var car = Director.cars[0];
        for (var i = 0; i < 2; i++) Bruiser(i).Put(car.Transform.Position + new Vector3(i - 0.5f, 0, 0));
        foreach (var cable in car.leftCables.Concat(car.rightCables)) cable.Health = 0;
        // Both fall almost together, but the round must still go to exactly one; a draw would
        // leave the sum at 0.
        Until(static () => Wins.Sum() == 1, 6);
    }

    [Theory]
    [InlineData(GameModeEnum.CaptureTheFlag)]
    [InlineData(GameModeEnum.BigFight)]
    [InlineData(GameModeEnum.Libre)]
    public void Where_players_come_back_the_cars_outlast_the_jolt(GameModeEnum mode)
    {
        Play(Elevators.Key, mode, players: 2);
        Director.CancelLater(Director.Stop);
        Director.TriggerMalfunction();
        // Close to the speed at which gravity turns, so that the jolt comes soon and the 21
        // seconds cover it.
        Director.chunks[0].speed = 19.9f;
        Seconds(21);
        Assert.All(Director.cars, static car => Assert.True(!car.fall && car.targetFloor >= 29));
    }

    [Fact]
    public void However_many_frames_are_drawn_the_cars_sink_slowly_after_the_jolt_and_their_cables_last_a_while()
    {
        Jolt();
        var heights = Director.cars.Sum(static car => car.targetFloor);
        Director.Fall();

        // 1600 frames of 1/400 second are only 4 seconds. Sinking counted by frames instead of
        // time would lower the floors far beyond the 6 allowed below.
        Frames(1600, 1 / 400.0);

        Assert.InRange(heights - Director.cars.Sum(static car => car.targetFloor), 0, 6);
        Assert.Contains(Director.cars, static car => !car.leftCableHasSnapped || !car.rightCableHasSnapped);
    }

    [Fact]
    public void Leaving_in_the_middle_of_the_jolt_leaves_normal_gravity()
    {
        Jolt();

        // Gravity is global, so a director that goes away in mid-jolt has to put it back.
        Director.GameObject.Destroy();

        Assert.Equal(new Vector3(0, -20, 0), Physics.Gravity);
    }

    /// <summary>
    /// The car stands at 32, and neither that floor nor the last in the list may be drawn. This
    /// leaves 29 in the third case and nothing in the others, so the outcome is certain despite the
    /// draw.
    /// </summary>
    [Theory]
    [InlineData(new[] { 32f }, 32)]
    [InlineData(new[] { 32f, 32, 35 }, 32)]
    [InlineData(new[] { 32f, 29, 35 }, 29)]
    public void A_car_draws_another_floor_but_never_the_last_and_stays_where_there_is_none(float[] floors, float expected)
    {
        var car = new GameObject("Car").Add<Elevators_Car>(made =>
        {
            made.floors = floors;
            made.targetFloor = 32;
            made.Enabled = false;
        });
        car.ChangeTargetFloor();
        Assert.Equal(expected, car.targetFloor);
    }

    [Theory]
    [InlineData(-2.9f, Elevators.Roof, 2.9f, Elevators.Roof)]
    [InlineData(-2.9f, 0, -2.9f, Elevators.Roof)]
    public void A_pilot_gets_from_a_cabin_to_its_roof_and_over_the_gap(float fromX, float fromY, float toX, float toY)
    {
        Begin(still: true);
        Bruiser(0).Put(new(fromX, Elevators.Middle + fromY, -0.5f));
        // The goal stands half a unit further out than the named point: 2.9 becomes 3.4 and -2.9
        // becomes -3.4. Coming within 1.3 of it counts as arrival.
        Bruiser(1).Put(new(toX + MathF.Sign(toX) * 0.5f, Elevators.Middle + toY, -1));
        Pilots.Board(Bruiser(0));
        Until(static () => Vector3.Distance(Pilot.PlaceOf(Bruiser(0)), Pilot.PlaceOf(Bruiser(1))) < 1.3f, 60);
    }

    [Fact]
    public void Who_stands_on_the_chest_below_the_hatch_gets_down_again()
    {
        Begin(still: true);
        var (bruiser, cabin) = (Bruiser(0), Director.cars[1].Transform.Position);
        Bruiser(1).Put(Director.cars[0].Transform.Position + new Vector3(0, Elevators.Roof, -1));
        // Three spots on the chest with three ways to walk make nine tries, all in the same round.
        foreach (var from in (Vector3[])[new(1.2f, 0.75f, 1), new(1.2f, 0.75f, 1.45f), new(1.5f, 0.75f, 1.2f)])
        {
            foreach (var way in (Vector2[])[new(0, -1), new(0.4f, -0.9f), new(-0.7f, -0.7f)])
            {
                // The bruiser gets up first: lying, its head would be in the wall.
                bruiser.Put(cabin - Vector3.UnitZ);
                // Input stays as last set, so the direction of the previous try must be cleared
                // before the bruiser gets up.
                Steer(Vector2.Zero);
                Seconds(1.5);
                bruiser.Put(cabin + from);
                Seconds(0.5);
                Steer(way);
                // He starts 0.75 above the cabin's origin; sinking below 0.5 shows that he is off
                // the chest.
                Until(() => bruiser.bodyHandeler.Ball.Position.Y < cabin.Y + 0.5f, 3);
            }
        }

        void Steer(Vector2 way)
        {
            bruiser.inputHandler!.SetAnalogueInput(InputState.INPUT_HORIZONTAL_MOVEMENT, way.X);
            bruiser.inputHandler.SetAnalogueInput(InputState.INPUT_VERTICAL_MOVEMENT, way.Y);
        }
    }

    [Fact]
    public void A_cars_state_that_holds_no_numbers_or_is_cut_short_changes_neither_speed_nor_floor()
    {
        var car = new GameObject("Car").Add<Elevators_Car>(static made =>
        {
            made.totalSpeed = 1;
            made.targetFloor = 32;
            made.Enabled = false;
        });
        // Three leading bytes and two floats make 11 bytes. Cut to 5, the state ends in the middle
        // of the first float.
        byte[] state = [0, 1, 0, .. BitConverter.GetBytes(float.NaN), .. BitConverter.GetBytes(float.PositiveInfinity)];

        car.OnDeserialize(new Wire.NetworkReader(state), initialState: true);
        // The short state has to throw, and even so must leave the car as it was.
        Assert.NotNull(Record.Exception(() => car.OnDeserialize(new Wire.NetworkReader(state[..5]), initialState: true)));

        Assert.Equal((1, 32), (car.totalSpeed, car.targetFloor));
    }

    static void Jolt()
    {
        // Leaves the stage just as gravity has turned, within a second of the malfunction.
        Begin();
        Director.CancelLater(Director.Stop);
        Director.TriggerMalfunction();
        Director.chunks[0].speed = 19.9f;
        Until(static () => Physics.Gravity.Y > 0, 1);
    }

    static void Begin(bool still = false)
    {
        Play(Elevators.Key, GameModeEnum.Melee, players: 2);
        foreach (var car in still ? Director.cars : [])
        {
            // A car without floors to draw from stays where it is, so clearing the list keeps it
            // at the middle. It needs the 3 seconds below to get there.
            car.floors = [];
            car.targetFloor = Elevators.Middle;
            car.doorsActive = false;
        }
        Seconds(still ? 3 : 0.2);
    }
}
