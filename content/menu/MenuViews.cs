namespace KZ.Content;

/// <summary>A view of the menu's camera: its target, and its place relative to that.</summary>
readonly record struct MenuView(Vector3 At, Vector3 Offset)
{
    public Quaternion Rotation => Maths.LookRotation(-Offset, Vector3.UnitY);
}

/// <summary>The views of the pages. Each is framed for 16:9 and leaves its left side to the page's controls.</summary>
static class MenuViews
{
    public static MenuView Title => new(new(0.4f, 3, 0), new(0, 1, -16.4f));
    public static MenuView Gate => new(new(-1.15f, 2.9f, 0), new(-0.5f, 1.1f, -15.9f));
    public static MenuView Grandstand => new(Content.Grandstand.Centre + new Vector3(-2.24f, 2.17f, 0), new(0.9f, 1.1f, -10.7f));
    public static MenuView Fitting => new(FittingCorner.Centre + new Vector3(-1.3f, 1.2f, 0), new(0.5f, 0.75f, -5.7f));
    public static MenuView Preview => new(new(-4.55f, 2.9f, 0), new(0.6f, 1.9f, -18.2f));
    public static MenuView Pond => new(Content.Pond.Centre + new Vector3(-2, 2.15f, 0), new(0.6f, 2.6f, -13.5f));
}
