namespace KZ.Movil;

/// <summary>Finds settings of the picture that nobody else needs by name.</summary>
public static class KZDiagnostico
{
    /// <summary>What the passes between the world and the display draw into: 0 leaves that to the renderer.</summary>
    public static PictureSettings.Field? CampoIntermedia => PictureSettings.Find("m_IntermediateTextureMode");
}
