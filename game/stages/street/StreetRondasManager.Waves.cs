using KZ.Core;
using KZ.Game;
using KZ.Game.Data;

namespace KZ.Stages.Street;

// Who comes in a wave: their costumes, their size, and where each stands.
partial class StreetRondasManager
{
    /// <summary>A type is big when it is listed, or when the name of its template holds one of the words.</summary>
    public List<int> tiposLuchadorGrande = [];
    public List<string> nombresLuchadorGrande = ["big", "large", "giant", "brute"];

    /// <summary>Metres between big enemies, who stand side by side.</summary>
    public float separacionGrandes = 2.2f;

    /// <summary>Every costume is worn once before any comes again.</summary>
    public bool trajesDistintos = true;

    readonly CostumeDeck _mazoTrajes = new();
    int _grandesEnRonda;
    bool _composicionMostrada;

    /// <summary>The listed wave of the round, whose announcement says where it sleeps.</summary>
    Wave? _oleada;

    static WavesData? Datos => Global.Instance.Live()?.SceneLoader.Live()?.WavesData;

    void MostrarComposicion()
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
            var (entrants, zone) = (string.Concat(wave.bruisers.Select(static one => $"{one.type} ")), ZonaDeRonda(i).Live()?.nombre ?? "-");
            Log.Info($"[Street] Ronda {i + 1}: {wave.bruisers.Count} luchadores (tipos: {entrants}) -> zona {zone}");
        }
    }

    Wave? ComponerOleada(int ronda, Wave? oleada)
    {
        _oleada = oleada;
        return oleada is null || !trajesDistintos ? null : _mazoTrajes.Dress(oleada);
    }

    // Who has missed the announcement would stand in a quiet town.
    void CallAgain()
    {
        if (_oleada is null || Clock.Now < _proximoAviso) return;
        _proximoAviso = Clock.Now + SecondsBetweenCalls;
        GameMode_Waves.Announce(_oleada, _ronda);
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
