/*
 * Runs a truck, a set of roads and a hump through physics and checks the velocity, position, mesh
 * or active state that results. Each test builds its own objects, gives them speeds and limits,
 * and then lets a fixed number of steps or seconds pass. The expected values follow from those
 * speeds and distances.
 */
namespace Tests.game.stages;

public sealed class RoadTests : EngineTest
{
    /// <summary>
    /// The box spans -2 to 2 in x and -1 to 1 in z. Outside it the expected velocity is the box's
    /// extent along the crossed axis, pointing inwards: x = 3 gives -4, z = -2 gives 2. The heading
    /// then adds nothing, so z stays 0 in the first row.
    /// </summary>
    [Theory]
    [InlineData(3, 0, -4, 0)]
    [InlineData(-3, 2, 4, -2)]
    [InlineData(0, -2, 0, 2)]
    [InlineData(0, 0, 0.5f, 0.25f)]
    public void A_truck_outside_its_box_is_pushed_back_and_follows_its_heading_only_inside(float x, float z, float pushX, float pushZ)
    {
        var body = new GameObject("Truck").Add<Body>(static body => (body.UsesGravity, body.Drag) = (false, 0));
        var truck = body.GameObject.Add<Truck1>(static truck => (truck.min, truck.max) = (new(-2, 0, -1), new(2, 0, 1)));
        Steps(1);
        body.Position = new(x, 0, z);
        body.Velocity = default;
        truck.direction = new(0.5f, 0, 0.25f);
        Steps(1);
        Assert.InRange(Vector3.Distance(new(pushX, 0, pushZ), body.Velocity), 0, 0.01f);
    }

    [Fact]
    public void A_road_jumps_back_without_sweeping_and_shows_its_last_model_only_from_the_second_lap_on()
    {
        Mesh[] models = [.. Enumerable.Range(0, 4).Select(static _ => MeshKit.Box(1, 1, 1))];
        var (start, end) = (new GameObject("Start").Transform, new GameObject("End").Transform);
        end.Position = new Vector3(3, 0, 0);
        var roads = Enumerable.Range(0, 30).Select(_ => new GameObject("Road").Add<Body>(static body => body.Kinematic = true).GameObject
            .Add<Road>(road =>
            {
                road.start = start;
                road.end = end;
                road.speed = 16;
                road.roadModels = models;
            })).ToList();
        roads.ForEach(static road => road.BackgroundObject = road.GameObject.Add<MeshRenderer>());
        Steps(1);
        Assert.Equal([0, 1, 2], Shown());

        for (var step = 0; step < 10; step++)
        {
            Steps(1);
            // Sweeping a kinematic body from the end back to the start would show up as a large
            // negative velocity, which this range excludes.
            Assert.InRange(roads[0].Get<Body>()!.Velocity.X, 0, 16.1f);
        }
        Assert.InRange(roads[0].Transform.Position.X, 0, 1.5f);
        Assert.Equal([0, 1, 2, 3], Shown());

        // A mesh that is not among the models would appear as -1 and fail the comparison.
        int[] Shown() => [.. roads.Select(road => Array.IndexOf(models, road.BackgroundObject!.Mesh)).Distinct().Order()];
    }

    [Fact]
    public void A_hump_goes_back_to_its_pool_when_it_has_arrived()
    {
        var hump = new GameObject("Hump").Add<Body>(static body => body.Kinematic = true)
            .GameObject.Add<Hump>(static hump => hump.Speed = 16);
        hump.OnSpawn();
        // At speed 16 the hump is near 298 after the first wait and near 302.8 after the second,
        // so it must arrive between the two.
        hump.Transform.Position = new Vector3(290, 0, 0);
        Seconds(0.5);
        Assert.True(hump.Active);
        Seconds(0.3);
        Assert.False(hump.Active);
    }
}
