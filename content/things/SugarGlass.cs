namespace KZ.Content;

/// <summary>The look of panes: thick, tinted, with bright edges.</summary>
static class SugarGlass
{
    public static readonly Colour Mint = new(0.55f, 0.86f, 0.82f);

    public static Material Material => Made.Once("Sugar glass", static () => Material.Lit(Colour.White, "Glass"));

    public static Mesh Slab(Vector3 size, Colour tint) => MeshKit.Box(size, 0.035f).Paint(tint);
}
