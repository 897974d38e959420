namespace KZ.Show;

/// <summary>150 crates in columns of five drop, stand and fall asleep.</summary>
public sealed class PhysicsStack : ShowScene
{
    public const int Rows = 5, Columns = 6, Storeys = 5;

    public override string Name => "physics-stack";
    public override string Shows => "150 crates drop from a metre, stand and fall asleep";

    /// <summary>The crates by column, from the bottom up.</summary>
    public List<Body[]> Stacks { get; } = [];

    public override void Build()
    {
        PhysicsParts.Ground(40);
        for (var x = 0; x < Columns; x++)
        {
            for (var z = 0; z < Rows; z++)
            {
                var stack = new Body[Storeys];
                for (var y = 0; y < Storeys; y++)
                    stack[y] = PhysicsParts.Box($"Crate {x} {z} {y}", new Vector3((x - 2.5f) * 2, 1.5f + y, (z - 2) * 2), Vector3.One, 20);
                Stacks.Add(stack);
            }
        }
        PhysicsParts.View(new Vector3(9, 8, -15), new Vector3(0, 2, 0));
    }
}
