using System.Globalization;

namespace KZ.Movil;

// Detects the suitable preset from the device's chip and memory.
public static partial class KZCalidadMovil
{
    /// <summary>Whether the chip belongs to a family that draws fog, ambient occlusion and the blur behind menus wrongly.</summary>
    public static bool GpuPowerVR
    {
        get
        {
            var nombre = $"{StandInDevice.Chip} {StandInDevice.ChipMaker}".ToLowerInvariant();
            return nombre.Contains("powervr") || nombre.Contains("imagination") || nombre.Contains("img ");
        }
    }

    /// <summary>Detects the preset that suits this device, from 0 to 3.</summary>
    public static int Detectar()
    {
        var nombre = StandInDevice.Chip;
        var memory = StandInDevice.Memory;
        var level = LevelOfChip(nombre.ToLowerInvariant());
        var preset = memory switch
        {
            >= 1 and < 3600 => KZOpcionesGraficas.PresetPatata,
            >= 3600 and < 4600 => Math.Min(level, KZOpcionesGraficas.PresetBajo),
            _ => level,
        };
        Log.Info($"[Calidad] GPU '{nombre}' ({KZApiGrafica.NombreActiva}), RAM {memory} MB -> preset {KZOpcionesGraficas.NombrePreset(preset)}");
        return preset;
    }

    /// <summary>The first number after the first occurrence of a prefix; 0 when there is none, or one that is too long.</summary>
    public static int NumeroTras(string texto, string prefijo)
    {
        var donde = texto.IndexOf(prefijo, StringComparison.Ordinal);
        if (donde < 0) return 0;
        var resto = texto.AsSpan(donde + prefijo.Length);
        var first = resto.IndexOfAnyInRange('0', '9');
        if (first < 0) return 0;
        resto = resto[first..];
        var fin = resto.IndexOfAnyExceptInRange('0', '9');
        return int.TryParse(fin < 0 ? resto : resto[..fin], NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number : 0;
    }

    static int LevelOfChip(string nombre)
    {
        if (NumeroTras(nombre, "adreno") is var adreno and >= 1) return adreno switch { >= 700 => 3, >= 640 => 2, >= 600 => 1, _ => 0 };
        if (!nombre.Contains("mali")) return nombre.Contains("xclipse") ? 3 : 1;
        if (nombre.Contains("immortalis")) return 3;
        return NumeroTras(nombre, "mali-g") switch { >= 710 => 3, >= 610 or 68 or 76 or 77 or 78 => 2, 52 or 57 => 1, _ => 0 };
    }
}
