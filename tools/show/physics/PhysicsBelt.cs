namespace KZ.Show;

/// <summary>A conveyor belt carries crates to its end, where they fall.</summary>
public sealed class PhysicsBelt : ShowScene
{
    public const float Speed = 2;

    public override string Name => "physics-belt";
    public override string Shows => "crates travel at the speed of the belt, which itself stays, and fall at its end";

    public Body Belt { get; private set; } = null!;
    public List<Body> Crates { get; } = [];

    public override void Build()
    {
        PhysicsParts.Ground(40);
        Belt = PhysicsParts.Box("Belt", new Vector3(0, 2, 0), new Vector3(12, 0.4f, 2), 1);
        Belt.Kinematic = true;
        Belt.SurfaceVelocity = new Vector3(Speed, 0, 0);
        for (var i = 0; i < 5; i++)
            Crates.Add(PhysicsParts.Box($"Crate {i}", new Vector3(-5.4f + i * 1.5f, 2.65f, 0), new Vector3(0.8f), 15));
        PhysicsParts.View(new Vector3(4, 7, -15), new Vector3(1, 1.2f, 0));
    }
}
