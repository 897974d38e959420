using KZ.Core;
using KZ.Game;
using KZ.Game.Data;

namespace KZ.Stages.Street;

// Composition of a wave: the costumes and sizes of its enemies, and their spawn points.
partial class StreetRondasManager
{
    /// <summary>Enemy types that count as big, by index and by words in the names of their templates.</summary>
    public List<int> tiposLuchadorGrande = [];
    public List<string> nombresLuchadorGrande = ["big", "large", "giant", "brute"];

    /// <summary>Metres between big enemies, which spawn side by side.</summary>
    public float separacionGrandes = 2.2f;

    /// <summary>Deals every costume once before any is repeated.</summary>
    public bool trajesDistintos = true;

    readonly CostumeDeck _mazoTrajes = new();
    int _grandesEnRonda;
    bool _composicionMostrada;

    /// <summary>The round's wave in the list, whose announcement says where the enemies sleep.</summary>
    Wave? listedWave;

    static WavesData? Datos => Global.Instance.Live()?.SceneLoader.Live()?.WavesData;

    void LogWaves()
    {
        if (_composicionMostrada) return;
        _composicionMostrada = true;
        if (Datos.Live() is not { } data)
        {
            Log.Warning("[Street] Sin WavesData.");
            return;
        }
        var types = data.bruiserTypePref.Select((template, i) =>
            $"[{i}] {template.Live()?.Name ?? "-"}{(EsLuchadorGrande(i) ? " (GRANDE)" : "")}  ");
        Log.Info($"[Street] WavesData '{data.Name}': {data.levelWaves.Count} rondas. Tipos: {string.Concat(types)}");
        foreach (var (i, wave) in data.levelWaves.Index())
        {
            var entrants = string.Concat(wave.bruisers.Select(static one => $"{one.type} "));
            var zone = ZonaDeRonda(i).Live()?.nombre ?? "-";
            Log.Info($"[Street] Ronda {i + 1}: {wave.bruisers.Count} luchadores (tipos: {entrants}) -> zona {zone}");
        }
    }

    Wave? ComponerOleada(int ronda, Wave? oleada)
    {
        listedWave = oleada;
        return oleada is null || !trajesDistintos ? null : _mazoTrajes.Dress(oleada);
    }

    // The announcement is repeated for players who have missed it, or they would wait in a quiet town.
    void RepeatAnnouncement()
    {
        if (listedWave is null || Clock.Now < nextAnnouncement) return;
        nextAnnouncement = Clock.Now + SecondsBetweenAnnouncements;
        GameMode_Waves.Announce(listedWave, _ronda);
    }

    bool ResolverAparicion(int indice, int total, int tipo, out Vector3 posicion, out Quaternion rotacion, out Transform? ancla)
    {
        posicion = Vector3.Zero;
        rotacion = Quaternion.Identity;
        ancla = null;
        var big = EsLuchadorGrande(tipo);
        if (_zona == null || !_zona.Aparicion(indice, big, out posicion, out rotacion, out ancla)) return false;
        if (!big || _zona.puntoLuchadorGrande == null) return true;
        var number = _grandesEnRonda++;
        posicion += _zona.puntoLuchadorGrande.Right * ((number % 2 == 1 ? 1 : -1) * separacionGrandes * ((number + 1) / 2));
        return true;
    }

    bool EsLuchadorGrande(int tipo) => tipo >= 0 && (tiposLuchadorGrande.Contains(tipo)
        || Datos.Live()?.bruiserTypePref.ElementAtOrDefault(tipo).Live()?.Name is { } name
        && nombresLuchadorGrande.Exists(word => !string.IsNullOrEmpty(word) && name.Contains(word, StringComparison.OrdinalIgnoreCase)));
}
