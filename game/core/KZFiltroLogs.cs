namespace KZ.Movil;

/// <summary>Reduces a player's log to errors, unless a developer or a play test asks for all of it.</summary>
public static class KZFiltroLogs
{
    public const string Clave = "KZ_LOGS_COMPLETOS";

    /// <summary>Start-up hook.</summary>
    public static void Aplicar()
    {
        var playTest = !string.IsNullOrEmpty(System.Environment.GetEnvironmentVariable("KZ_PLAYTEST_SECONDS"));
        if (playTest || Application.DevelopmentBuild || Preferences.Get(Clave, 0) == 1)
        {
            Restaurar();
            return;
        }
        Log.Filter = static kind => kind == LogKind.Error;
        Application.Quits -= Restaurar;
        Application.Quits += Restaurar;
    }

    /// <summary>Lets every line through again.</summary>
    public static void Restaurar() => Log.Filter = null;
}
