namespace Lumbervane.Common;

/// <summary>Saves a graph of objects into one binary stream and rebuilds it, with its shared references and cycles.</summary>
/// <remarks>
/// Scene objects are not rebuilt but found again by their paths; the template instances that they lie in are made anew.
/// A stream is not trusted: see <see cref="TypeTable"/> and <see cref="BoundedReader"/>. One run at a time.
/// </remarks>
public static partial class Serializer
{
    const bool logByDefault = false;

    static int retentions;
    static Tables? tables;

    public static bool initialised => retentions > 0;

    static Tables Held => tables ?? throw new InvalidOperationException("Retain the serializer first.");

    /// <summary>The first retention builds some 20 MB of tables: hold one round a loop of runs, and while registrations should last.</summary>
    public static void Retain(bool silent = false)
    {
        if (retentions == 0)
        {
            tables = new Tables();
            if (!silent) Log.Info("Serializer initialised.");
        }
        retentions++;
    }

    /// <summary>The last release drops the tables and all registrations.</summary>
    public static void Release(bool silent = false)
    {
        if (retentions == 0)
        {
            Log.Error("Serializer over-released!");
            return;
        }
        if (--retentions > 0) return;
        tables = null;
        GC.Collect();
        if (!silent) Log.Info("Serializer cleaned up.");
    }

    /// <summary>Writes at the stream's position, and leaves it open.</summary>
    /// <param name="log">Writes a trace of the run into the user's folder, or to <paramref name="overrideLogPath"/>.</param>
    public static void SerializeToStream(object? obj, Stream output, bool log = logByDefault, string? overrideLogPath = null)
    {
        if (log) ArgumentNullException.ThrowIfNull(obj);
        Run(log ? obj!.GetType() : null, serialising: true, overrideLogPath, () =>
        {
            LogDeconstructionStart();
            if (obj is not null) DeconstructGraph(obj);
            using var writer = new BinaryWriter(output, System.Text.Encoding.UTF8, leaveOpen: true);
            WriteGraph(writer);
            return null;
        });
    }

    /// <summary>A save that fails leaves the old file as it was.</summary>
    public static void SerializeToFile(object? obj, string path, bool log = logByDefault, string? overrideLogPath = null)
    {
        using var memory = new MemoryStream();
        SerializeToStream(obj, memory, log, overrideLogPath);
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        Files.Replace(path, memory.GetBuffer().AsSpan(0, (int)memory.Length));
    }

    /// <summary>The whole buffer: the written bytes, then spare zeros.</summary>
    public static byte[] SerializeToMemory(object? obj, int capacity = 0, bool log = logByDefault, string? overrideLogPath = null)
    {
        using var memory = new MemoryStream(Math.Max(capacity, 0));
        SerializeToStream(obj, memory, log, overrideLogPath);
        return memory.GetBuffer();
    }

    /// <summary>Writes into the caller's array, and says how many bytes.</summary>
    /// <param name="count">The room from <paramref name="startIndex"/> on; below 1 for all of it.</param>
    public static int SerializeToMemory(
        object? obj, byte[] memory, bool clearRemainder, int startIndex = 0, int count = 0, bool log = logByDefault, string? overrideLogPath = null)
    {
        using var window = new MemoryStream(memory, startIndex, count < 1 ? memory.Length - startIndex : count);
        SerializeToStream(obj, window, log, overrideLogPath);
        var written = (int)window.Position;
        if (clearRemainder) memory.AsSpan(startIndex + written).Clear();
        return written;
    }

    /// <summary>Reads one graph. A stream that breaks the format or its bounds gets an <see cref="InvalidDataException"/>.</summary>
    public static T? DeserialiseFromStream<T>(Stream input, bool log = logByDefault, string? overrideLogPath = null) =>
        (T?)Run(log ? typeof(T) : null, serialising: false, overrideLogPath, () =>
        {
            using var reader = new BoundedReader(input);
            return new Load(reader, typeof(T)).Graph() ?? default(T);
        });

    public static T? DeserialiseFromFile<T>(string path, bool log = logByDefault, string? overrideLogPath = null)
    {
        using var file = File.OpenRead(path);
        return DeserialiseFromStream<T>(file, log, overrideLogPath);
    }

    /// <param name="byteCount">Below 1 for all bytes from <paramref name="startIndex"/> on.</param>
    public static T? DeserialiseFromMemory<T>(
        byte[] memory, int startIndex = 0, int byteCount = 0, bool log = logByDefault, string? overrideLogPath = null)
    {
        using var window = new MemoryStream(memory, startIndex, byteCount < 1 ? memory.Length - startIndex : byteCount, writable: false);
        return DeserialiseFromStream<T>(window, log, overrideLogPath);
    }

    /// <summary>Does nothing.</summary>
    public static void PushProfile(string title) { }

    /// <summary>Does nothing.</summary>
    public static void PopProfile() { }

    static object? Run(Type? logged, bool serialising, string? logPath, Func<object?> work)
    {
        Retain();
        try
        {
            if (logged is not null) StartLogging(logged, serialising, logPath);
            return work();
        }
        catch (Exception error)
        {
            LogException(error, Held.working);
            throw;
        }
        finally
        {
            Held.ClearRun();
            try
            {
                EndLogging();
            }
            finally
            {
                Release();
            }
        }
    }

    internal static void ResetStatics() => (retentions, tables) = (0, null);
}
