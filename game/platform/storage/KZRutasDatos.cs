using LV.CorePlatform.Utils;

namespace KZ.Core;

/// <summary>The folder for everything that the game writes. It belongs to the user, because the program's own may be read-only.</summary>
public static class KZRutasDatos
{
    /// <summary>A folder in which the game may write, without a last separator.</summary>
    public static string CarpetaEscribible => Application.UserFolder.TrimEnd('/', '\\');

    /// <summary>Makes the saved files use that folder.</summary>
    public static void AjustarAlmacenamiento()
    {
        Storage.Directory = CarpetaEscribible + "/";
        Log.Info("[Datos] Guardado en " + Storage.StorageNoneDirectory());
    }
}
