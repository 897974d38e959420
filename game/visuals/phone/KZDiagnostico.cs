namespace KZ.Movil;

/// <summary>Gives access to picture settings that are only known by name.</summary>
public static class KZDiagnostico
{
    /// <summary>The setting for the intermediate texture between the world and the display; 0 leaves it to the renderer.</summary>
    public static PictureSettings.Field? CampoIntermedia => PictureSettings.Find("m_IntermediateTextureMode");
}
