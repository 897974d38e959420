namespace Skein.Utils.Animation;

/// <summary>Keeps a text in a colour that an animation can change.</summary>
public sealed class SetFontColor : Component
{
    public Colour color = Colour.White;

    Label? textMesh;

    protected override void OnStarted() => textMesh = Get<Label>();

    protected override void OnFrame()
    {
        if (textMesh != null) textMesh.Colour = color;
    }
}
