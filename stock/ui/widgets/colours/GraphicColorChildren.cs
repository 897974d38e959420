namespace KZ.UI.Widgets;

/// <summary>Keeps all graphics below it in its own colour.</summary>
public sealed class GraphicColorChildren : Graphic
{
    public Graphic[] Children = [];

    protected override void OnStarted() => Children = [.. GetAllInChildren<Graphic>()];

    protected override void OnFrame()
    {
        foreach (var child in Children) child.Colour = Colour;
    }
}
