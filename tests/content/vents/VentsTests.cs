/*
 * Checks the vents stage: wind over the plank spans, planks that break, doors that let waves in,
 * and the director that places and composes enemies. The properties at the top look up live
 * objects on each access, so a test sees the present state after a wait. Match tests put bruisers
 * in place by hand, while the last two use the director without starting a match.
 */
using KZ.Content;
using KZ.Game;
using KZ.Gamemodes;
using KZ.Stages.Vents;
using Tests.game.props;
using Tests.game.rules;
using Voriz;
using static KZ.NetworkedInput.InputState;

namespace Tests.content.vents;

public sealed class VentsTests : MatchTest
{
    static KZVentsOleadas Director => KZVentsOleadas.Instancia!;
    static List<Actor> Foes => Actor.CachedActors.FindAll(static actor => actor.IsAI && actor.actorState != Actor.ActorState.Dead);
    static List<Body> Leaves => Find.All<OnTriggerStayApplyForce>().ConvertAll(static door => door.KZHoja!);
    /// <summary>
    /// A leaf counts as shut within 0.55 of the middle in Z; open leaves stand at 1.4 to 1.6.
    /// </summary>
    static bool AllShut => Leaves.TrueForAll(static leaf => MathF.Abs(leaf.Position.Z) < 0.55f);

    /// <summary>
    /// Measured at the hips, so somebody standing or lying on the floor has a small positive height
    /// and not zero.
    /// </summary>
    static float Height(Actor bruiser) => bruiser.bodyHandeler.Hips.Position.Y - Vents.Top;
    static Body Plank(int number) => Find.ByName($"{KZVentsOleadas.PlankPrefix}{number:00}")!.Get<Body>()!;
    /// <summary>
    /// Y is set to floor level first, so the place of a plank is judged there and not at the height
    /// of its body. The reach of 0.2 keeps the answer local.
    /// </summary>
    static bool IsWalkable(Vector3 place) => NavMesh.NearestPoint(place with { Y = Vents.Top }, 0.2f, out _);

    /// <summary>Lets the first spin run out, and no other begin.</summary>
    static void StopFans()
    {
        var fans = Find.All<FanController>();
        // The first fan stands for the others in this wait; the pause of 1000 is then given to
        // each of them.
        Until(() => fans[0] is { FanDisabledTime: 10, _currentFanState: FanController.FanState.NotSpinning }, 15);
        fans.ForEach(static fan => fan.FanDisabledTime = 1000);
    }

    [Fact]
    public void The_wind_lifts_and_drops_who_is_on_its_span_and_leaves_the_floors_alone()
    {
        Play(Vents.Key, GameModeEnum.Melee, players: 3);
        Actor blown = Bruiser(0), sucked = Bruiser(1), safe = Bruiser(2);
        blown.Put(new(-3.7f, Vents.Top, -0.3f));
        sucked.Put(new(3.7f, Vents.Top, -0.3f));
        safe.Put(new(0, Vents.Top, 0));
        var fan = Find.All<Fan>().Single(static fan => fan.BlowsUp);
        Until(() => fan.Strength > 0.95f);
        // Passing 0.95 and then dropping below 0.9 marks the start of the ramp down, when the wind
        // has had its time to lift. Waiting for less than 0.9 alone would be met before the fan
        // has gained speed.
        Until(() => fan.Strength < 0.9f);
        Assert.InRange(Height(blown), 2, 3.8f);
        Assert.All([sucked, safe], static bruiser => Assert.InRange(Height(bruiser), 0.1f, 0.9f));
        Seconds(3);
        Assert.True(Height(blown) < 0.9f);
        Assert.Equal(12, Find.All<FixedJoint>().Count(static nail => nail.Name.StartsWith(KZVentsOleadas.PlankPrefix)));
        Assert.False(fan.BlowsUp);
        Assert.Equal(-1, fan.Get<FanAnimator>()!.Pitch);
    }

    [Fact]
    public void A_plank_holds_a_jump_and_breaks_under_a_fall_and_the_doors_stay_shut_in_melee()
    {
        Play(Vents.Key, GameModeEnum.Melee, players: 3);
        StopFans();
        var (bruiser, plank) = (Bruiser(0), Plank(1));
        var place = plank.Position with { Y = Vents.Top };
        Bruiser(1).Put(new(9.5f, Vents.Top, 0));
        bruiser.Put(place);
        Seconds(2);
        bruiser.inputHandler!.SetDigitalInput(INPUT_JUMP, true);
        Steps(3);
        bruiser.inputHandler.SetDigitalInput(INPUT_JUMP, false);
        Until(() => Height(bruiser) > 1, 1);
        Seconds(2);
        Assert.True(plank.Get<FixedJoint>() != null && IsWalkable(place) && AllShut);
        // How hard a landing is depends on which limbs come down first.
        for (var height = 5; height <= 8 && plank.Get<FixedJoint>() != null; height++)
        {
            bruiser.Put(place + Vector3.UnitY * height);
            Seconds(2.5);
        }
        Assert.True(plank.Get<FixedJoint>() == null);
        Assert.False(IsWalkable(place));
    }

    [Fact]
    public void Doors_open_for_a_wave_and_shut_again_also_when_somebody_is_lost_in_the_doorway()
    {
        Play(Vents.Key, GameModeEnum.Waves, players: 1);
        Bruiser(0).Put(new(0, Vents.Top, 0));
        Until(static () => Foes.Count == 2);
        var blockers = Find.All<Collider>(inactive: true).FindAll(static collider => collider.Name == KZVentsOleadas.BlockerName);
        Assert.All(Leaves, static leaf => Assert.InRange(MathF.Abs(leaf.Position.Z), 1.4f, 1.6f));
        Assert.Equal([false, false], blockers.Select(static blocker => blocker.Enabled));

        // Animation control is meant to keep both foes where they are put: one clear of the doors,
        // the other killed at x 10.2 in the right doorway. After seven seconds the left blocker is
        // on again, while the body still holds the right door open.
        var (first, second) = (Foes[0], Foes[1]);
        (first.ControlledBy, second.ControlledBy) = (Actor.ControlledTypes.Animation, Actor.ControlledTypes.Animation);
        first.Put(new(1, Vents.Top, 1));
        second.Put(new(10.2f, Vents.Top, 0));
        second.statusHandeler.TryKill(true);
        Seconds(7);
        Assert.Equal([true, false], blockers.OrderBy(static blocker => blocker.Transform.Position.X)
            .Select(static blocker => blocker.Enabled));
        second.GameObject.Destroy();
        Until(static () => AllShut, 2);
        Assert.All(blockers, static blocker => Assert.True(blocker.Enabled));
    }

    [Fact]
    public void In_waves_weak_joints_are_strengthened_and_the_mesh_follows_the_planks()
    {
        Play(Vents.Key, GameModeEnum.Waves, players: 1);
        var weak = Plank(0).GameObject.Add<FixedJoint>(static nail => nail.BreakForce = 10_000);
        Seconds(0.5);
        var (place, path) = (Plank(8).Position, new NavPath());
        // A joint of 10,000 is raised to 25,000 in force and torque, while a plank's own 36,000 is
        // not pulled down to that.
        Assert.Equal((25_000, 25_000, 36_000), (weak.BreakForce, weak.BreakTorque, Plank(8).Get<Joint>()!.BreakForce));
        Assert.Equal(24, Find.AllByTag(KZPuntosLanzamiento.Etiqueta).Count);
        Assert.True(NavMesh.FindPath(new(-12, Vents.Top, 0), new(12, Vents.Top, 0), path) && path.Status == NavPathStatus.Complete);
        // With the holes destroyed, the place of the snapped plank can become unwalkable only by
        // another way, so this shows that the mesh itself follows the planks.
        Find.All<NavHole>(inactive: true).ForEach(static hole => hole.Destroy());
        Plank(8).Get<Joint>()!.Snap();
        Seconds(0.6);
        Assert.Equal((11, 12, false), (Director.TablonesPresentes, Director.TablonesTotales, IsWalkable(place)));
    }

    /// <summary>
    /// Without markers the turns alternate between left and right, at z -0.5, then 0.5, then
    /// farther out at 12.1. With markers at x 0, 1 and 2 and the middle one inactive, they go 0, 2
    /// and back to 0.
    /// </summary>
    [Theory]
    [InlineData(false, new[] { -11.2f, 11.2f, -11.2f, 11.2f, -12.1f, 12.1f }, new[] { -0.5f, -0.5f, 0.5f, 0.5f, -0.5f, -0.5f })]
    [InlineData(true, new[] { 0f, 2, 0 }, new[] { 1f, 1, 1 })]
    public void Enemies_enter_by_turns_in_the_tunnels_or_at_the_active_markers(bool marked, float[] xs, float[] zs)
    {
        var group = new GameObject(marked ? KZMarcadorAparicion.NombreGrupo : "Other");
        for (var i = 0; i < 3; i++) new GameObject("Marker", group.Transform).Transform.Position = new(i, 0, 1);
        group.Transform.GetChild(1).GameObject.SetActive(false);
        var director = new GameObject("Director").Add<KZVentsOleadas>();
        foreach (var (x, z) in xs.Zip(zs))
        {
            Assert.True(director.AparecerEnPlataforma(0, 1, 0, out var place, out var turn, out _));
            Assert.Equal((x, z), (place.X, place.Z));
            // An enemy at x -11.2 must look towards positive X and one at 11.2 towards negative X,
            // so both face the middle.
            if (!marked) Assert.Equal(-MathF.Sign(x), Vector3.Transform(Vector3.UnitZ, turn).X, 0.001f);
        }
    }

    [Fact]
    public void Waves_come_from_the_table_and_then_grow_to_eight_with_some_of_each_type()
    {
        Assert.Equal([(0, "Construction 02"), (1, "Security"), (2, "Security female")],
            KZVentsOleadas.Composicion(1, null).bruisers.Select(static enemy => (enemy.type, enemy.costume)));
        for (var wave = 4; wave < 40; wave++)
        {
            var types = KZVentsOleadas.TiposDeRonda(wave);
            // Wave 4 has 6 enemies, wave 5 has 7, and from wave 6 on the number stays at 8.
            Assert.Equal(Math.Min(wave + 2, 8), types.Length);
            Assert.Contains(0, types);
            Assert.InRange(types.Count(static type => type == 1), 1, 3);
            Assert.InRange(types.Count(static type => type == 2), 1, 2);
        }
    }
}
