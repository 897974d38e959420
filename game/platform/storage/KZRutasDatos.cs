using LV.CorePlatform.Utils;

namespace KZ.Core;

/// <summary>Leads everything that the game writes into the user's own folder: the program's may be read-only.</summary>
public static class KZRutasDatos
{
    /// <summary>A folder in which the game may write, without a last separator.</summary>
    public static string CarpetaEscribible => Application.UserFolder.TrimEnd('/', '\\');

    /// <summary>Moves the saved files there.</summary>
    public static void AjustarAlmacenamiento()
    {
        Storage.Directory = CarpetaEscribible + "/";
        Log.Info("[Datos] Guardado en " + Storage.StorageNoneDirectory());
    }
}
