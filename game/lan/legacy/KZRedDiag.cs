/*
 * Collects diagnostic lines in a queue and writes them to a text file in batches. Anotar and
 * AnotarCada reach the enabled component through a static reference, and OnLog adds the errors of
 * the general log. OnFrame opens the file while KZConexionDirecta.DiagnosticoActivo is on, empties
 * the queue at intervals, and closes the file when the switch goes off. The queue is used only
 * under its lock, so lines may come from other threads, while the file is written outside the
 * lock.
 */
using System.Globalization;
using System.Runtime.InteropServices;
using KZ.Config;
using Wire;

namespace KZ.Online;

/// <summary>
/// Writes errors and notes to "red_diag.txt" in the user's folder while a room or its match runs. Switched off: nothing adds it.
/// </summary>
public sealed class KZRedDiag : Component
{
    public const bool RegistroDesactivado = true;
    /// <summary>
    /// A limit in bytes, tested before a line is written, so the line that crosses it is still
    /// written whole.
    /// </summary>
    public const int TamanoMaximo = 524288;
    public const float Intervalo = 2;

    /// <summary>
    /// Once this many lines wait for a flush, newer ones are dropped and the oldest are kept.
    /// </summary>
    const int MostWaiting = 256;

    static readonly Dictionary<string, double> _ultimas = [];
    static KZRedDiag? _instancia;

    readonly Queue<string> _pendientes = [];
    volatile StreamWriter? _salida;
    double _proxima, _inicio;
    long written;

    // A file that has failed is not opened again in every frame, because that would push out the earlier logs.
    bool broken;

    /// <summary>Creates nothing: the log is switched off.</summary>
    public static void Crear() { }

    /// <summary>
    /// Without an enabled component the line is lost. With one, it is queued even while no file is
    /// open, and is written after the next Open.
    /// </summary>
    public static void Anotar(string line) => _instancia.Live()?.Enqueue("DIAG: " + line);

    /// <summary>Notes a line, but only once within a number of seconds for each key.</summary>
    public static void AnotarCada(string key, float seconds, string line)
    {
        // With 5 seconds and a last note at 10.0, a call at 14.9 is dropped and one at 15.0 is
        // noted.
        if (_ultimas.TryGetValue(key, out var last) && Clock.RealNow - last < seconds) return;
        _ultimas[key] = Clock.RealNow;
        Anotar(line);
    }

    /// <summary>The path of an object, with a number of its parents.</summary>
    public static string Ruta(Transform? thing, int levels) =>
        thing == null ? "null" : levels > 0 && thing.Parent != null ? $"{Ruta(thing.Parent, levels - 1)}/{thing.Name}" : thing.Name;

    public static string Estado() =>
        $"ESTADO escena={Scenes.Active.Name} red={NetworkManager.singleton.Live()?.isNetworkActive == true} "
        + $"servidor={NetworkServer.active} cliente={NetworkClient.active} listo={ClientScene.ready}";

    protected override void OnEnabled()
    {
        _instancia = this;
        Log.Written += OnLog;
    }

    protected override void OnFrame()
    {
        if (!KZConexionDirecta.DiagnosticoActivo)
        {
            Close();
            // Switching the diagnosis off and on again allows a new attempt after a failure.
            broken = false;
            return;
        }
        if (_salida is null && !broken) Open();
        if (Clock.RealNow >= _proxima) Flush();
    }

    protected override void OnDisabled()
    {
        Log.Written -= OnLog;
        Close();
    }

    static string PathOf(string suffix) => Path.Combine(Application.UserFolder, $"red_diag{suffix}.txt");

    void OnLog(LogLine line)
    {
        if (line.Kind == LogKind.Error && _salida is not null) Enqueue($"{line.Kind}: {line.Text}");
    }

    void Enqueue(string line)
    {
        lock (_pendientes)
            if (_pendientes.Count < MostWaiting) _pendientes.Enqueue(line);
    }

    void Open()
    {
        try
        {
            // The older copy must move first, or the current log would overwrite it before it was
            // saved.
            if (File.Exists(PathOf("_prev"))) File.Copy(PathOf("_prev"), PathOf("_prev2"), overwrite: true);
            if (File.Exists(PathOf(""))) File.Copy(PathOf(""), PathOf("_prev"), overwrite: true);
            _salida = File.CreateText(PathOf(""));
            written = 0;
            _inicio = Clock.RealNow;
            _proxima = Clock.RealNow + Intervalo;
#pragma warning disable RS0030 // A person reads this file, and needs the date.
            // The heading skips the queue, so it stands above lines that were already waiting.
            Write($"Sesion {DateTime.Now:yyyy-MM-dd HH:mm:ss} | {RuntimeInformation.OSDescription} | {KZConfigResourceLoader.GetVersion()}"
                + $" | RAM {GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20} MB");
#pragma warning restore RS0030
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning("[Red] No se pudo abrir el registro: " + error.Message);
            broken = true;
        }
    }

    void Write(string text)
    {
        if (written > TamanoMaximo) return;
        // The time is that of the flush, not of the event: 12.34 seconds after opening gives "
        // 12.3 ".
        var line = string.Create(CultureInfo.InvariantCulture, $"{Clock.RealNow - _inicio,7:0.0} {text}\n");
        written += _salida!.Encoding.GetByteCount(line);
        _salida.Write(line);
    }

    void Flush()
    {
        if (_salida is not { } file) return;
        _proxima = Clock.RealNow + Intervalo;
        string[] lines;
        // Only the copy is made under the lock, so a slow disk does not hold up those who add
        // lines.
        lock (_pendientes)
        {
            lines = [.. _pendientes];
            _pendientes.Clear();
        }
        try
        {
            foreach (var line in lines) Write(line);
            file.Flush();
        }
        catch (IOException)
        {
            broken = true;
            Release();
        }
    }

    void Close()
    {
        // Waiting lines are written before the file goes; with no file open, both calls do
        // nothing.
        Flush();
        Release();
    }

    void Release()
    {
        try
        {
            _salida?.Dispose();
        }
        catch (IOException)
        {
            // The file is closed all the same, and unwritten lines are lost.
        }
        _salida = null;
    }

    internal static void ResetStatics()
    {
        _instancia = null;
        _ultimas.Clear();
    }
}
