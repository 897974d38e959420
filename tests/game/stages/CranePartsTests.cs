/*
 * Checks that received numbers can't spoil a crane's reach or a container's colour, and that a
 * computer's crane shortens its aim for another crane. The first test passes written values to
 * Receive, and the second sets bodies along the x axis and calls BumpCheck directly.
 */
using static Tests.game.stages.WheelPartsTests;

namespace Tests.game.stages;

public sealed class CranePartsTests : EngineTest
{
    [Theory]
    [InlineData(float.NaN, 0.5f)]
    [InlineData(float.NegativeInfinity, 0.5f)]
    [InlineData(-7, 0)]
    [InlineData(1e30f, 1)]
    public void A_hostile_number_leaves_reach_and_colour_usable(float hostile, float kept)
    {
        var crane = new GameObject("Crane").Add<CraneController>();
        var box = new GameObject("Box").Add<ContainerTinter>(static tinter => tinter.materialB = Material.Lit(Colour.White));
        // The good 0.5 goes first, so that a refused number can be told from a limited one: NaN
        // and negative infinity leave 0.5 standing, while -7 becomes 0 and 1e30 becomes 1.
        foreach (var number in (float[])[0.5f, hostile])
        {
            Receive(crane, 3, writer => writer.Write(number), writer => writer.Write(number));
            Receive(box, 1, writer => Array.ForEach([number, 0, 0, 1], writer.Write));
        }
        Assert.Equal((kept, kept, kept), (crane.dampedArmSyncPosition, crane.distanceFromCenter, box.materialB!.Colour.R));
    }

    [Theory]
    [InlineData("Crane East", true)]
    [InlineData("Lighthouse", false)]
    public void A_computers_crane_draws_its_aim_in_only_for_another_crane_along_its_arm(string obstacle, bool backsOff)
    {
        var root = new GameObject("Crane West");
        var crane = root.Add<Crane>(made => (made.machineDeck, made.armTip) = (Part(root, 0), Part(root, 20)));
        var mover = root.Add<Crane_RandomPointMover>(made =>
        {
            made.crane = crane;
            // Equal bounds fix the delay at nine seconds, far beyond the single step run here.
            made.stateChangeDelayMin = 9;
            made.stateChangeDelayMax = 9;
        });
        // Both obstacles stand halfway to the tip and differ only in name, yet only the crane
        // pulls the aim from 20 to 19.8.
        Part(new GameObject(obstacle), 10);
        Steps(1);
        mover.GameStarted();
        crane.targetPosition = Vector3.UnitX * 20;
        mover.BumpCheck();
        Assert.Equal(backsOff ? 19.8f : 20, crane.targetPosition.X, 0.01f);

        static Body Part(GameObject of, float x)
        {
            var part = new GameObject("Part", of.Transform);
            part.Transform.Position = Vector3.UnitX * x;
            part.Add<BoxCollider>();
            return part.Add<Body>(static body => body.Kinematic = true);
        }
    }
}
