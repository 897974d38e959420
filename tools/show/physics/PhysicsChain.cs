namespace KZ.Show;

/// <summary>Ten light links carry a heavy block that is pushed aside now and then.</summary>
public sealed class PhysicsChain : ShowScene
{
    public const int Links = 10;
    public const float LinkLength = 0.5f;

    public override string Name => "physics-chain";
    public override string Shows => "ten links of 10 kg carry 2,000 kg, pushed sideways every 10 seconds, and do not stretch";

    public Vector3 Top { get; } = new(0, 8, 0);
    public Body Load { get; private set; } = null!;

    public override void Build()
    {
        PhysicsParts.Ground(20);
        Body? above = null;
        for (var i = 0; i < Links; i++)
        {
            var at = Top - new Vector3(0, (i + 0.5f) * LinkLength, 0);
            var link = PhysicsParts.Box($"Link {i}", at, new Vector3(0.12f, LinkLength - 0.06f, 0.12f), 10);
            Hang(link, above, LinkLength / 2);
            above = link;
        }
        Load = PhysicsParts.Box("Load", Top - new Vector3(0, Links * LinkLength + 0.5f, 0), Vector3.One, 2000);
        Hang(Load, above, 0.5f);
        Load.GameObject.Add<SidewaysPush>();
        PhysicsParts.View(new Vector3(6, 5, -10), new Vector3(0, 4.5f, 0));
    }

    /// <summary>A ball joint to the link above.</summary>
    static void Hang(Body thing, Body? above, float up) => thing.GameObject.Add<ConfigurableJoint>(joint =>
    {
        joint.Connected = above;
        joint.Anchor = new Vector3(0, up, 0);
        joint.MoveX = joint.MoveY = joint.MoveZ = JointMotion.Locked;
    });

    sealed class SidewaysPush : Component
    {
        protected override void OnStarted() => Repeat(() => Get<Body>()!.Push(new Vector3(3, 0, 0), PushKind.Velocity), 10, 10);
    }
}
