using Utils;

namespace Tests.game.core;

public class ComponentCopyTests : EngineTest
{
    sealed class Rope : Component
    {
        public float Length;
    }

    [Fact]
    public void A_template_gives_its_components_away()
    {
        var from = new GameObject("from");
        from.Add<Rope>().Length = 1;
        from.Add<Rope>().Length = 2;
        from.Add<Body>().Mass = 7;
        from.Add<HingeJoint>(joint => (joint.Axis, joint.BreakForce) = (Vector3.UnitZ, 50));
        var to = new GameObject("to");
        to.Add<Rope>();
        var body = to.Add<Body>();
        ComponentUtils.CopyComponentsFrom(to, from);

        Assert.Equal(2, Assert.Single(to.GetAll<Rope>()).Length);
        Assert.Same(body, Assert.Single(to.GetAll<Body>()));
        Assert.Equal(7, body.Mass);
        Assert.Equal((Vector3.UnitZ, 50), (to.Get<HingeJoint>()!.Axis, to.Get<HingeJoint>()!.BreakForce));

        ComponentUtils.RemoveAllExcept(to, [typeof(Rope)]);
        Assert.Equal([to.Transform, to.Get<Rope>()!], to.GetAll<Component>());
        ComponentUtils.RemoveAll<Rope>(to);
        Assert.Single(to.GetAll<Component>());
    }
}
