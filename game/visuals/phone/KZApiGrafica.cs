using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;

namespace KZ.Movil;

/// <summary>
/// Stores the player's choice of a phone's graphics API in a small file, which the phone's own start-up reads. This program always draws
/// with OpenGL, so here the choice is only stored.
/// </summary>
public sealed partial class KZApiGrafica : Component
{
    public enum Api { Automatico, OpenGL, Vulkan }

    public const float SegundosConfirmar = 30;

    const string FileName = "kz_graficos";

    static Api? _seleccion;

    public static bool EnVulkan => false;
    public static string NombreActiva => "OpenGL";

    /// <summary>The chosen API, which applies from the next start on.</summary>
    public static Api Seleccion
    {
        get => _seleccion ??= (Api)Math.Clamp(LeerEntero("api", 0), (int)Api.Automatico, (int)Api.Vulkan);
        set
        {
            _seleccion = value;
            Editar(file =>
            {
                file["api"] = (int)value;
                file["intentos_vulkan"] = 0;
                file["vulkan_fallo"] = false;
            });
        }
    }

    public static bool TieneVulkan => StandInDevice.Facts.Vulkan;

    /// <summary>Whether a start with Vulkan has failed on this device.</summary>
    public static bool VulkanFallo
    {
        get
        {
            try
            {
                return Preferencias()["vulkan_fallo"]?.GetValue<bool>() ?? false;
            }
            catch (Exception error) when (IsExpected(error))
            {
                return false;
            }
        }
    }

    /// <summary>Start-up hook.</summary>
    public static void Iniciar()
    {
        if (!KZPlataforma.EsMovil) return;
        var made = new GameObject("KZ Api Grafica");
        made.KeepAcrossScenes();
        made.Add<KZApiGrafica>();
    }

    /// <summary>Whether "automatic" should choose Vulkan for a chip with this name.</summary>
    public static bool RecomendarVulkan(string dispositivo) =>
        AdrenoNumber().Match(dispositivo) is { Success: true } found && int.Parse(found.Groups[1].ValueSpan, CultureInfo.InvariantCulture) > 609;

    public static int LeerEntero(string clave, int fallback)
    {
        try
        {
            return Preferencias()[clave]?.GetValue<int>() ?? fallback;
        }
        catch (Exception error) when (IsExpected(error))
        {
            Log.Warning($"[Graficos] No se pudo leer {clave}: {error.Message}");
            return fallback;
        }
    }

    /// <summary>Edits the file and replaces it as a whole. A damaged one is started anew.</summary>
    public static void Editar(Action<JsonObject> cambio)
    {
        try
        {
            var file = IsReadable() ? Preferencias() : [];
            cambio(file);
            Files.Replace(Ruta, file.ToJsonString());
        }
        catch (Exception error) when (IsExpected(error))
        {
            Log.Warning("[Graficos] No se pudo guardar la opcion: " + error.Message);
        }
    }

    protected override void OnStarted() => Run(ConfirmStart());

    internal static void ResetStatics() => _seleccion = null;

    static string Ruta => Path.Combine(Application.UserFolder, FileName);

    static JsonObject Preferencias() => File.Exists(Ruta) && Json.ReadTree(File.ReadAllText(Ruta)) is JsonObject file ? file : [];

    static bool IsReadable()
    {
        try
        {
            return Preferencias() is not null;
        }
        catch (JsonException)
        {
            return false;
        }
    }

    static bool IsExpected(Exception error) =>
        error is JsonException or InvalidOperationException or FormatException or IOException or UnauthorizedAccessException;

    [GeneratedRegex("Adreno[^0-9]*([0-9]{3})")]
    private static partial Regex AdrenoNumber();

    IEnumerator<Wait> ConfirmStart()
    {
        Log.Info($"[Graficos] API activa: {NombreActiva}, opcion {Seleccion}, GPU {StandInDevice.Chip}, Vulkan disponible {TieneVulkan}");
        var recommended = RecomendarVulkan(StandInDevice.Chip) && TieneVulkan && !VulkanFallo;
        Editar(file => file["auto_vulkan"] = recommended);
        yield return Wait.RealSeconds(SegundosConfirmar);
        Editar(static file => file["intentos_vulkan"] = 0);
        GameObject.Destroy();
    }
}
