namespace Skein.Utils.Animation;

/// <summary>Applies a colour to a text in each frame, so that an animation can change it.</summary>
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
