using KZ.Game.Data;

namespace KZ.Game;

/// <summary>Endless waves: the menu's switch, and the generated waves that follow the listed ones.</summary>
public static class KZOleadasInfinitas
{
    /// <summary>The most enemies of a generated wave.</summary>
    public const int Maximo = 8;

    public static bool Activo { get; set; }

    /// <summary>Generates a wave: the last listed one, with one enemy more for each wave since. Every third of these is heavy.</summary>
    public static Wave Generar(WavesData datos, int ronda)
    {
        var last = datos.levelWaves[^1];
        var count = Math.Clamp(ronda - datos.levelWaves.Count + last.bruisers.Count + 1, 0, Maximo);
        var hasHeavy = datos.bruiserTypePref.ElementAtOrDefault(1) != null;
        return new Wave
        {
            beginCode = last.beginCode,
            beginColour = last.beginColour,
            endCode = last.endCode,
            endColour = last.endColour,
            bruisers = [.. Enumerable.Range(0, count).Select(Enemy)],
        };

        BruiserSetup Enemy(int index) => index < last.bruisers.Count
            ? new BruiserSetup(last.bruisers[index])
            : new BruiserSetup { crewID = WavesData.DEFAULT_AI, type = hasHeavy && index % 3 == 2 ? 1 : 0 };
    }

    internal static void Reiniciar() => Activo = false;
}
