namespace KZ.Content;

/// <summary>What the menu's camera looks at, and where it stands as seen from there.</summary>
readonly record struct MenuView(Vector3 At, Vector3 Offset)
{
    public Quaternion Rotation => Maths.LookRotation(-Offset, Vector3.UnitY);
}

/// <summary>The places of the pages. Each is framed for 16:9 and leaves its left side to the page's controls.</summary>
static class MenuViews
{
    public static MenuView Title => new(new(0, 3.3f, 0), new(0, 0.8f, -18));
    public static MenuView Gate => new(new(-2.2f, 3.1f, 0), new(-2.2f, 0.8f, -16.5f));
    public static MenuView Grandstand => new(Content.Grandstand.Centre + new Vector3(-2.3f, 2.5f, 0), new(1.4f, 1.3f, -11.4f));
}
