namespace KZ.Movil;

/// <summary>
/// Publishes the strength of the loaded stage's light maps as a global shader uniform. None of the game's shaders reads it.
/// </summary>
public static class KZEscalaLightmap
{
    static readonly Property Id = "_KZEscalaLightmap";

    [KeptOnReset("never changes")]
    static readonly Dictionary<string, float> Mapas = new(StringComparer.OrdinalIgnoreCase) { ["Subway"] = 0.2f, ["StreetsRemake"] = 0.4f };

    /// <summary>Start-up hook.</summary>
    public static void Iniciar()
    {
        Scenes.Loaded -= AlCargar;
        Scenes.Loaded += AlCargar;
        Scenes.Unloaded -= AlDescargar;
        Scenes.Unloaded += AlDescargar;
        Aplicar();
    }

    public static void Aplicar()
    {
        var escala = 0f;
        foreach (var scene in Scenes.All)
            if (Mapas.TryGetValue(scene.Name, out var own)) escala = own;
        GlobalValues.SetFloat(Id, escala);
    }

    static void AlCargar(Scene scene, LoadMode mode) => Aplicar();
    static void AlDescargar(Scene scene) => Aplicar();
}
