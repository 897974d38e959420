namespace KZ.View.Utils;

/// <summary>Fades the base colour of the mesh on its object, in the renderer's own material.</summary>
public sealed class MeshRendererAlphaTweener : AlphaTweener
{
    MeshRenderer? _MeshRenderer;

    protected override Colour Colour
    {
        get => Material != null ? Material.GetColour(URPConstants.idShaderBaseColor) : default;
        set
        {
            if (Material != null) Material.SetColour(URPConstants.idShaderBaseColor, value);
        }
    }

    Material? Material => _MeshRenderer != null ? _MeshRenderer.Material : null;

    protected override void OnStarted() => _MeshRenderer = Get<MeshRenderer>();
}
