namespace KZ.Show;

/// <summary>A bridge of ten planks that bears four blocks, and breaks where a fifth one falls.</summary>
public sealed class PhysicsBridge : ShowScene
{
    public const int PlankCount = 10;
    public const float Strength = 10_000;

    public override string Name => "physics-bridge";
    public override string Shows => "ten planks bear four blocks of 120 kg; after 3 seconds a fifth one breaks the plank it hits";

    public List<Body> Planks { get; } = [];
    public List<Body> Blocks { get; } = [];

    public override void Build()
    {
        PhysicsParts.Ground(30);
        PhysicsParts.Fixed("Left bank", new Vector3(-7.05f, 1.5f, 0), new Vector3(4, 3, 4));
        PhysicsParts.Fixed("Right bank", new Vector3(7.05f, 1.5f, 0), new Vector3(4, 3, 4));
        for (var i = 0; i < PlankCount; i++)
        {
            // Each plank hangs on the frame by itself: welded in a row they would strain each other.
            var plank = PhysicsParts.Box($"Plank {i}", new Vector3(i - 4.5f, 2.9f, 0), new Vector3(0.96f, 0.2f, 3), 30);
            plank.GameObject.Add<FixedJoint>(joint => joint.BreakForce = Strength);
            Planks.Add(plank);
        }
        foreach (var place in new[] { 0, 2, 6, 9 }) Blocks.Add(Block(place, 3.39f));
        new GameObject("Crane").Add<Drop>(drop => drop.Scene = this);
        PhysicsParts.View(new Vector3(2, 7, -15), new Vector3(0, 2, 0));
    }

    /// <summary>Drops the fifth block on a plank in the middle.</summary>
    public void DropLast() => Blocks.Add(Block(4, 3.4f + 1.5f));

    static Body Block(int plank, float height) => PhysicsParts.Box("Block", new Vector3(plank - 4.5f, height, 0), new Vector3(0.8f), 120);

    sealed class Drop : Component
    {
        public PhysicsBridge Scene = null!;

        protected override void OnStarted() => Later(Scene.DropLast, 3);
    }
}
