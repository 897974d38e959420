/*
 * Checks the summit's two cable cars and the director that moves them: trips, broken arms, waves
 * that ride up, leaps between cars, replicas and glass. Most tests start a match on the stage,
 * with the director's free pause set so long that the cars stand until they are sent. They then
 * drive a car directly, or let the director go through its states in the waves mode. Where the
 * director would interfere with a trip or a pose, it is switched off first. One test builds a
 * director and two bare cars in another arena to check rounds without waves.
 */
using KZ.Content;
using KZ.Game;
using KZ.Gamemodes;
using KZ.Stages.Summit;
using KZ.Tour;
using Tests.game.props;
using Tests.game.rules;
using Voriz;
using static KZ.Stages.Summit.TelefericosManager;

namespace Tests.content.summit;

public sealed class SummitTests : MatchTest
{
    /// <summary>
    /// It is looked up at each use because every match brings a director of its own; the two cars
    /// are read through it.
    /// </summary>
    static TelefericosManager Director => Find.First<TelefericosManager>()!;
    static TelefericoController Red => Director.cabinaRoja;
    static TelefericoController Green => Director.cabinaVerde;
    /// <summary>
    /// Each read builds a new list, so the enemies may be killed while it is being walked through.
    /// </summary>
    static List<Actor> Enemies => Actor.CachedActors.FindAll(static actor => actor.IsAI && actor.actorState != Actor.ActorState.Dead);

    [Fact]
    public void Both_cars_arrive_together_from_unequal_ways_with_their_idle_riders()
    {
        Begin(players: 8);
        Red.ViajarA(Red.EstacionInicial, 9, 3);
        var seats = Seats();
        Seconds(9.1);
        Director.PararMovimientoLibre();
        // Red has reached its station by now and has just been sent to the meeting point. Green
        // gets Red's remaining time, so two ways of unequal length end at the same moment.
        Green.ViajarA(Green.EstacionInicial, Red.TiempoRestante, 3);
        Assert.Equal(9.18, Red.TiempoRestante, 0.01);
        Seconds(4.6);
        // 4.6 s is half of the 9.18 s, so Red is in the middle of its trip, past speeding up and
        // not yet slowing down.
        Assert.Equal(4, Red.VelocidadActual, 0.01);
        Until(static () => Director.EstadoActual == Estado.Combate, 5);
        Assert.True(Vector3.Distance(Red.Posicion, Red.Encuentro) < 0.001f && Vector3.Distance(Green.Posicion, Green.EstacionInicial) < 0.001f);
        Assert.All(seats.Zip(Seats()), static seat => Assert.True(Vector3.Distance(seat.First, seat.Second) < 0.8f, $"{seat}"));

        // Places are taken relative to the car on whose side of z 0 the rider is. The car's own
        // movement cancels out and only sliding remains.
        static Vector3[] Seats() => [.. Actor.CachedActors.Select(Pilot.PlaceOf).Select(static at => at - (at.Z < 0 ? Red : Green).Posicion)];
    }

    [Fact]
    public void The_cars_part_only_while_somebody_has_a_rival_aboard()
    {
        Begin();
        Actor[] last = [Bruiser(0), Bruiser(1)];
        foreach (var (bruiser, car) in last.Zip([Red, Green])) bruiser.Put(car.Posicion - Vector3.UnitY * 0.3f);
        Seconds(0.2);
        // With one bruiser in each car nobody has a rival aboard; once both are in Red, the chance
        // has to rise above zero.
        Assert.Equal(0, Director.probabilidadSeparar);
        last[1].Put(Red.Posicion + new Vector3(1, -0.3f, 0));
        Seconds(0.2);
        Assert.True(Director.probabilidadSeparar > 0);
    }

    [Fact]
    public void One_broken_arm_tilts_the_car_to_its_side_and_the_last_drops_it()
    {
        Begin();
        var (outer, inner, tub) = (Red.Soportes[0], Red.Soportes[1], Tub(Red));
        var hold = inner.CentroMundo;
        // All but one point of life is taken and the arm must hold; the single point that follows
        // breaks it.
        outer.Danar(outer.vidaMaxima - 1, default, default);
        Assert.False(outer.Roto);
        outer.Danar(1, default, default);
        Seconds(4.2);
        Assert.Equal(20, Maths.Angle(tub.Transform.Up, Vector3.UnitY), 0.1);
        // The remaining arm's centre has not moved, so the car turns about that arm and does not
        // merely swing or sink.
        Assert.True(tub.Transform.Up.Z < 0 && Vector3.Distance(hold, inner.CentroMundo) < 0.01f);

        inner.Romper();
        Seconds(2);
        // A car that has dropped must also take its walkable surface away, or paths would still
        // lead onto it.
        Assert.True(Red.Caida && tub.Position.Y < 0 && tub.Get<NavSurface>()!.Instance is null);
    }

    [Theory]
    [InlineData(GameModeEnum.Melee, true)]
    [InlineData(GameModeEnum.Waves, false)]
    [InlineData(GameModeEnum.Libre, false)]
    public void Punches_break_an_arm_only_where_nobody_comes_back(GameModeEnum mode, bool breaks)
    {
        Begin(mode);
        var (arm, cub) = (Red.Soportes[0], Bruiser(0));
        // The running director would send the car off while the arm is being punched.
        Director.Enabled = false;
        Red.Teletransportar(Red.Encuentro);
        cub.Put(Red.Posicion + new Vector3(0, -0.3f, -0.4f));
        Pilots.Board(cub, new Punching(arm));
        // The loop ends early when the arm breaks. Where it must not break, the full 12 s of
        // punches have to leave its life untouched.
        for (var end = Clock.Now + 12; Clock.Now < end && !arm.Roto;) Seconds(0.5);
        Assert.Equal(breaks ? 0 : arm.vidaMaxima, arm.Vida);
    }

    [Fact]
    public void Two_waves_ride_up_asleep_wake_at_the_bell_and_leap_across_while_the_cars_go_there_and_back()
    {
        Begin(GameModeEnum.Waves, players: 8);
        Assert.Equal(8, Red.ContarJugadoresVivos());
        // One player stays alive, enough to keep the match going and to draw the enemies across.
        Kill(1, 2, 3, 4, 5, 6, 7);
        // Red docks at the far station after the first wave and back at the first station after
        // the second.
        foreach (var station in (Vector3[])[Red.EstacionFinal, Red.EstacionInicial])
        {
            Until(static () => Director.EstadoActual == Estado.Llegando && Red.TiempoRestante < 0.5f, 30);
            Assert.NotEmpty(Enemies);
            Assert.Equal(Director.PosicionesAparicion.Count, Director.EnemigosDormidos);
            // Checked in the last half second before arrival, when the enemies must still be
            // asleep and aboard Green.
            Assert.All(Enemies, static enemy =>
                Assert.True(Green.Contiene(Pilot.PlaceOf(enemy)) && enemy.controlHandeler is ControlHandeler_Computer { dormida: true }));
            Until(static () => Director.EnemigosDormidos == 0, 1.2);
            // Red hangs on the side of negative z, so an enemy standing there has leaped across.
            Until(static () => Enemies.Exists(static enemy => Pilot.PlaceOf(enemy).Z < -1 && enemy.controlHandeler.onGround), 12);
            Enemies.ForEach(static enemy => enemy.statusHandeler.TryKill(true));
            Until(static () => Director.EstadoActual == Estado.Estacionado, 20);
            Assert.True(Vector3.Distance(station, Red.Posicion) < 0.001f);
        }
    }

    [Theory]
    [InlineData(Fuente.ContarEnemigos)]
    [InlineData(Fuente.Manual)]
    public void Without_the_waves_mode_a_round_ends_by_the_count_or_by_a_call(Fuente source)
    {
        Play(Arena.Key, GameModeEnum.Libre, players: 1);
        var (enemy, told) = (new GameObject("Enemy"), "");
        var director = new GameObject("Director").Add<TelefericosManager>(made =>
        {
            made.cabinaRoja = BareCar(10);
            made.cabinaVerde = BareCar(40);
            made.fuente = source;
            made.numeroDeOleadas = 2;
            // This object stands for an enemy: while it is active, a director that counts enemies
            // must not end the round.
            made.enemigosExtra.Add(enemy);
        });
        director.OnCarsArrived.Add(() => told += "A");
        director.OnCarsDeparted.Add(() => told += "L");
        director.OnCarsDocked.Add(() => told += "D");
        Frames(1);
        // A manual director waits for this call, while the counting one begins its first round by
        // itself.
        if (source == Fuente.Manual) director.StartRound();
        Assert.Equal(13, director.cabinaRoja.TiempoRestante, 0.1);
        Seconds(20);
        Assert.Equal("A", told);

        enemy.SetActive(false);
        Seconds(1);
        // Switching the enemy off ends the round only for the director that counts; the manual one
        // still waits to be told.
        Assert.Equal(source == Fuente.Manual ? "A" : "AL", told);
        director.NotifyWaveCleared();
        Seconds(52);
        // The counting director begins its second round by itself, and with the enemy already
        // inactive that round ends unaided, which gives ALD twice. The manual one stops after one
        // ALD, as nobody starts another round.
        Assert.Equal(source == Fuente.Manual ? "ALD" : "ALDALD", told);
        Assert.Null(KZWavesHooks.ResolveAISpawn);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_pilot_and_an_enemy_leap_between_cars_that_travel_side_by_side(bool computer)
    {
        Begin(computer ? GameModeEnum.Waves : GameModeEnum.Melee);
        if (computer) Until(static () => Director.EstadoActual == Estado.Combate, 20);
        // From here on the test alone moves the cars; the director's orders would pull them apart.
        Director.Enabled = false;
        var leaper = computer ? Enemies[0] : Bruiser(1);
        if (!computer) Pilots.Board(leaper);
        // No enemy has died since the leaper was picked, so it is still first in the list and is
        // the one spared. In Melee the list is empty and nothing happens.
        Enemies.Skip(1).ToList().ForEach(static enemy => enemy.statusHandeler.TryKill(true));
        foreach (var car in (TelefericoController[])[Red, Green]) car.Teletransportar(car.puntoSuperior!.Position);
        Bruiser(0).Put(Red.Posicion + new Vector3(-1, -0.3f, -1));
        if (computer) Bruiser(1).Put(Red.Posicion + new Vector3(1, -0.3f, -1));
        leaper.Put(Green.Posicion + new Vector3(2, -0.3f, 1));
        // Both cars get the same time and easing from their upper to their lower points, so they
        // stay level while the leap is made.
        foreach (var car in (TelefericoController[])[Red, Green]) car.ViajarA(car.puntoInferior!.Position, 17, 0.5f);
        Until(() => Pilot.PlaceOf(leaper).Z < -1 && leaper.controlHandeler.onGround && Red.Contiene(Pilot.PlaceOf(leaper)), 12);
    }

    [Fact]
    public void A_replica_hangs_where_the_server_does_and_a_bad_record_moves_nothing()
    {
        Begin();
        Red.ViajarA(Red.EstacionInicial, 1, 0);
        Red.Soportes[0].Romper();
        Seconds(4.2);
        var stream = new MemoryStream();
        Red.EscribirEstado(new BinaryWriter(stream));
        var (record, pose) = (stream.ToArray(), Tub(Red).Position);
        Assert.Equal(40, record.Length);
        // Green is about to take Red's exact pose, and two active tubs in one place would push
        // each other away.
        Red.GameObject.SetActive(false);

        // The first record has a finite but huge number in its first four bytes, the second has
        // zeros in the sixteen bytes from the twelfth on. Both have the right length, so only a
        // check of the values can reject them.
        byte[] far = [.. BitConverter.GetBytes(3e38f), .. record[4..]], flat = [.. record[..12], .. new byte[16], .. record[28..]];
        // The record lacks its last byte. Reading fails with an exception, and Green must not have
        // taken over the part that was read before it.
        Assert.Throws<EndOfStreamException>(() => Read(record[..^1]));
        Read(far);
        Read(flat);
        Assert.True(Green.Posicion == Green.Encuentro && Green.SoportesRotos == 0);
        Read(record);
        Seconds(0.5);
        Assert.True(Vector3.Distance(pose, Tub(Green).Position) < 0.01f);

        static void Read(byte[] bytes) => Green.LeerEstado(new BinaryReader(new MemoryStream(bytes)));
    }

    [Fact]
    public void A_thrown_toy_shatters_a_windscreen_and_showing_the_glass_brings_back_only_whole_ones()
    {
        Begin();
        var ball = Find.ByName("Snowball")!.Get<Body>()!;
        ball.Teleport(Red.Posicion + new Vector3(2.3f, 1.1f, 0), Quaternion.Identity);
        ball.Velocity = new Vector3(11, 1, 0);
        Seconds(1);
        Red.AplicarCristales(false);
        Assert.Equal(0, Red.CristalesVisibles);
        Seconds(1);
        // The glass is shown again during this second without a call from the test, and the
        // shattered windscreen must stay out of the count.
        Assert.Equal(1, Red.CristalesVisibles);
    }

    static Body Tub(TelefericoController car) => car.Transform.Find("Tub")!.Get<Body>()!;

    /// <summary>
    /// Builds a car with nothing but its two end points, at x reach and -reach, so a reach of 10
    /// gives a way of 20 m.
    /// </summary>
    static TelefericoController BareCar(float reach) => new GameObject("Car").Add<TelefericoController>(car =>
    {
        (car.puntoSuperior, car.puntoInferior) = (new GameObject("Upper").Transform, new GameObject("Lower").Transform);
        (car.puntoSuperior.Position, car.puntoInferior.Position) = (Vector3.UnitX * reach, Vector3.UnitX * -reach);
    });

    /// <summary>Outside waves the cars stand until a test moves them.</summary>
    void Begin(GameModeEnum mode = GameModeEnum.Melee, int players = 2)
    {
        LocalGame.EnterMany(players);
        LocalGame.Start(Summit.Key, mode, wins: 1);
        Until(static () => Find.First<TelefericosManager>() != null, 20);
        // Set as soon as the director exists and before the round begins, so that no free trip
        // starts first.
        Director.pausaLibre = new Vector2(999);
        UntilRound();
        Seconds(0.2);
    }

    sealed class Punching(TelefericoSoporte arm) : Habit
    {
        int ticks;

        public override bool Act(Pilot pilot)
        {
            // Beyond 0.8 m it walks to the arm without heeding edges, which a pilot in a hanging
            // car would otherwise shy from; nearer, it only turns to it.
            if (pilot.DistanceTo(arm.CentroMundo) > 0.8f) pilot.Walk(arm.CentroMundo, mindEdges: false);
            else pilot.Face(arm.CentroMundo);
            // A tap comes on every fifth tick and the hands alternate: right on 5, left on 10,
            // right on 15.
            if (++ticks % 5 == 0) pilot.Tap(ticks % 10 == 0 ? KZ.NetworkedInput.InputState.INPUT_GRAB_LEFT : KZ.NetworkedInput.InputState.INPUT_GRAB_RIGHT);
            return true;
        }
    }
}
