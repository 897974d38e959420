using KZ.Networking.Components.Server;
using KZ.Networking.Objects;
using KZ.Networking.Utils.Spawn;
using Skein.Utils;
using static KZ.Content.SpawnPoints;
using static KZ.Networking.Utils.Spawn.KZSpawnCircle;
using static KZ.Networking.Utils.Spawn.KZSpawnPoint;

namespace Tests.game.session;

public class SpawnPointTests : EngineTest
{
    const int Unsaid = -9;

    readonly KZServerSpawnManager manager = new GameObject("Spawns").Add<KZServerSpawnManager>();

    // Points as "type team" with s for start, r for respawn and ! for locked; the answer as the points that may be chosen.
    [Theory]
    [InlineData("s-1 s1", Start, 1, "1")]
    [InlineData("s0 s-1", Start, 2, "1")]
    [InlineData("s0 s1", Start, 2, "0 1")]
    [InlineData("s0 s-1 s-1", Start, Unsaid, "1 2")]
    [InlineData("s1! s-1", Start, 1, "1")]
    [InlineData("s-1! r-1", Start, 1, "")]
    [InlineData("s-1 r-1 r0", Respawn, Unsaid, "1")]
    [InlineData("s-1 r-1 r0", Respawn, PARMVALUES.KZ_SPAWNTEAM_DONTCARE, "1 2")]
    [InlineData("s-1 s-1!", Respawn, Unsaid, "0")]
    [InlineData("s-1 r-1!", Respawn, Unsaid, "")]
    [InlineData("s-1 r-1", SpawnPointTypes.AI, Unsaid, "")]
    public void A_request_gets_one_of_the_points_that_fit_it(string stage, SpawnPointTypes type, int team, string allowed)
    {
        var chosen = new SortedSet<int>();
        for (var seed = 0; seed < 20; seed++)
        {
            Dice.Shared.Reseed(seed);
            var points = stage.Split(' ').Select(Lay).ToList();
            if (manager.RetrieveSpawnPointForPlayer(new NetBruiser(), Request(type, team)) is KZSpawnPoint point)
            {
                chosen.Add(points.IndexOf(point));
                Assert.True(point.Locked);
                if (type == Start) Assert.Equal(team == Unsaid ? -1 : team, point.TeamIndex);
            }
            points.ForEach(static point => point.GameObject.Destroy());
        }
        Assert.Equal(allowed, string.Join(' ', chosen));

        static KZSpawnPoint Lay(string text)
        {
            var point = One(text[0] == 's' ? Start : Respawn, default, default, int.Parse(text[1..].TrimEnd('!')));
            point.Locked = text.EndsWith('!');
            return point;
        }
    }

    [Fact]
    public void Locked_points_are_listed_and_given_when_locks_do_not_count_but_never_those_of_another_group()
    {
        var points = Row(Start, 3, default, Vector3.UnitX, default);
        (points[0].GroupIndex, points[1].GroupIndex) = (1, 2);
        foreach (var point in points) point.Locked = true;
        var request = Request(Start, Unsaid);
        request.ChangeParam(PARAMKEYS.KZ_SPAWNPARAM_GROUP, 2);
        Assert.Equal(points[1..], manager.RetrieveAllSpawnPoints(request));
        Assert.Null(manager.RetrieveSpawnPointForPlayer(new NetBruiser(), request));
        request.ChangeParam(PARAMKEYS.KZ_SPAWNPARAM_OVERRIDE, false);
        Assert.Contains(manager.RetrieveSpawnPointForPlayer(new NetBruiser(), request), points[1..]);
    }

    [Theory]
    [InlineData(StartPoint.Round, 1, 4, -1, "0 90 180 270")]
    [InlineData(StartPoint.Round, 0.5f, 5, -1, "0 45 90 135 180")]
    [InlineData(StartPoint.Out, 0.5f, 5, -1, "90 135 45 180 0")]
    [InlineData(StartPoint.Out, 0.5f, 4, -1, "120 180 60 0")]
    [InlineData(StartPoint.Round, 1, 6, 3, "0 120 240")]
    [InlineData(StartPoint.Round, 0.5f, 1, -1, "0")]
    public void A_circle_fills_its_slots_in_order_facing_the_centre(StartPoint first, float share, int bruisers, int most, string angles)
    {
        var circle = Circle(Start, new Vector3(3, 0, 1), 2, share);
        (circle._startPointType, circle._maxSize) = (first, most);
        circle.Setup(bruisers);
        var taken = new List<int>();
        while (manager.RetrieveSpawnPointForPlayer(new NetBruiser(), Request(Start, taken.Count)) is KZSpawnPoint point)
        {
            var outwards = point.Position - circle.Transform.Position;
            Assert.Equal(2, outwards.Length(), 3);
            Assert.True(Maths.Angle(Vector3.Transform(Vector3.UnitZ, point.Rotation), -outwards) < 0.1f);
            taken.Add(((int)MathF.Round(MathF.Atan2(outwards.X, outwards.Z) * Maths.ToDegrees) + 360) % 360);
        }
        Assert.Equal(angles, string.Join(' ', taken));
    }

    [Fact]
    public void A_crew_point_hands_out_its_slots_turned_with_it_and_takes_them_back()
    {
        var crew = Crew(new Vector3(5, 0, 0), default);
        crew._options = [new(Vector3.UnitZ), new(Vector3.UnitX, new Vector3(0, 90, 0))];
        crew.Locked = false;
        crew.Use(null);
        Assert.True(Vector3.Distance(new Vector3(4, 0, 0), crew.Position) < 0.05f && !crew.Locked);
        crew.Use(null);
        Assert.True(Vector3.Distance(new Vector3(5, 0, 1), crew.Position) < 0.05f && crew.Locked);
        Assert.True(Maths.Angle(crew.Rotation, Quaternion.Identity) < 0.1f);
        Assert.Equal(crew.Position, crew.ResultingPosition(7));
        crew.Locked = false;
        Assert.Equal(1, crew.Used);

        crew._options = [];
        Assert.Equal((crew.Transform.Position, crew.Transform.Rotation), (crew.Position, crew.Rotation));
    }

    [Fact]
    public void Crews_spawn_together_and_the_largest_first_in_an_order_that_a_seed_repeats()
    {
        int[] crews = [2, 0, 1, 0, 2, 1, 2, 1];
        Assert.Equal([1, 1, 1, 2, 2, 2, 0, 0], Order(1).Select(controller => crews[controller]));
        Assert.Equal(Order(1), Order(1));
        Assert.NotEqual(Order(1), Order(2));

        int[] Order(int seed)
        {
            Dice.Shared.Reseed(seed);
            var bruisers = crews.Select(static (crew, controller) => new NetBruiser { CrewId = crew, ControllerId = controller }).ToList();
            manager.PrepSpawnLayout(bruisers);
            return [.. bruisers.Select(static bruiser => bruiser.ControllerId)];
        }
    }

    static SpawnParams Request(SpawnPointTypes type, int team)
    {
        var request = new SpawnParams();
        request.ChangeParam(PARAMKEYS.KZ_SPAWNPARAM_TYPE, type);
        if (team != Unsaid) request.ChangeParam(PARAMKEYS.KZ_SPAWNPARAM_TEAM, team);
        return request;
    }
}
