/*
 * Writes a readable trace of a serializer run to a text file. StartLogging opens the writer and
 * the per-type counts in Held, the passes then report each prefab, object and member, and
 * EndLogging appends the counts and closes the file. An open debugLog is the switch: behind `?.`
 * the interpolated text is not even built while it is null. The path shown beside a value comes
 * from logStack, so each LogPushMember needs its LogPopMember.
 */
using System.Collections;
using Value = Lumbervane.Common.Serializer.DeconstructedMember.Value;

namespace Lumbervane.Common;

// The trace of one run, for whoever looks for a broken member. Nothing reads it back; without an open log all of it does nothing.
partial class Serializer
{
    /// <summary>
    /// As wide as "[00012] ", so that lines without an index line up with those that have one.
    /// </summary>
    const string NoIndex = "        ";

    static bool Logging => Held.debugLog is not null;

    /// <summary>
    /// A stack enumerates from its top, hence the reversal: pushing "a", ".b" and "[2]" gives
    /// "a.b[2]".
    /// </summary>
    static string MemberPath => string.Concat(Held.logStack.Reverse());

    static void StartLogging(Type type, bool serialising, string? path)
    {
        try
        {
#pragma warning disable RS0030 // A person looks for the file by its date.
            var heading = $"Srz {DateTime.Now:dd-MM-yy HH-mm-ss.ffff}{(serialising ? "" : " (de)")} ({type.Name})";
#pragma warning restore RS0030
            // Without a given path the heading names the file, with each character that a file
            // name can't hold turned into an underscore.
            path ??= Paths.Make(Held.logFolderPath, string.Join('_', heading.Split(Path.GetInvalidFileNameChars())) + ".log");
            // Flushed at once, so that it survives a crash.
            Held.debugLog = new StreamWriter(path) { AutoFlush = true };
            Held.debugLog.Write(heading);
            Held.instanceCounts = new(400);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException or NotSupportedException)
        {
            // A null log switches tracing off, so a path that can't be written costs only the
            // trace and not the run.
            Held.debugLog = null;
            Log.Error($"Serializer could not begin logging due to {error}");
        }
    }

    static void EndLogging()
    {
        // Both are taken out of Held before anything is written, so a failing write leaves no
        // closed writer there. The `using` closes the file on every way out and accepts null.
        using var log = Held.debugLog;
        var counts = Held.instanceCounts;
        (Held.debugLog, Held.instanceCounts) = (null, null);
        if (log is null || counts is null) return;
        log.Write($"\nInstance counts ({counts.Count}):\n\n");
        // The sort is stable, so types with equal counts stay in the order in which they were
        // first met.
        foreach (var (type, count) in counts.OrderByDescending(static entry => entry.Value)) log.Write($"\t{type.PrettyName(),-45}{count}\n");
    }

    static void LogDeconstructionStart() => Held.debugLog?.Write("\n\nDeconstructing...\n\n");
    static void LogPrefabReadWriteStart(int count) => Held.debugLog?.Write($"\n\n{count} prefabs...\n\n");
    /// <summary>
    /// A load calls this before its first record, so the member count is what the tables hold at
    /// that moment.
    /// </summary>
    static void LogObjectReadWriteStart(int count) => Held.debugLog?.Write($"\n\n{count} objects and {Held.memQty} members...\n\n");
    static void LogException(Exception exc, int idx) => Held.debugLog?.Write($"\nAt object [{idx:D5}], got exception {exc}\n");
    static void LogFailedReconstruction(Type type, int idx) => Held.debugLog?.Write($"Failed to reconstruct {type.PrettyName()} [{idx:D5}]\n");

    static void LogFailedReacquisition(Type type, string path, int idx) =>
        Held.debugLog?.Write($"Failed to reacquire [{idx:D5}] {type.PrettyName()} at \"{path}\"\n");

    static void LogPushMember(string? step)
    {
        // A null step is pushed as empty text, because the matching pop will come all the same.
        if (Logging) Held.logStack.Push(step ?? "");
    }

    /// <summary>
    /// Tolerates an empty stack, since nothing was pushed if the log was closed.
    /// </summary>
    static void LogPopMember() => Held.logStack.TryPop(out _);

    static void LogPrimParse(Value valRec) => Held.debugLog?.Write($"{NoIndex}{MemberPath} = {TextOf(valRec)}\n");

    /// <summary>
    /// For a real index the record must already hold its object, since Describe asks it for its
    /// type.
    /// </summary>
    static void LogObjectDeconstruct(int idx, int ownerIdx, int limit) => Held.debugLog?.Write(idx switch
    {
        excluded => $"{NoIndex}{MemberPath} = excluded\n",
        nullValue => $"{NoIndex}{MemberPath} = null\n",
        _ => $"[{idx:D5}] {MemberPath} = {(idx == ownerIdx ? "self" : Describe(Held.deconObjs[idx].obj!, limit))}\n",
    });

    static void LogPrefabReadWrite(long pos, string? prefabPath, string parentPath, string name, Vector3 position, Exception? exc) =>
        Held.debugLog?.Write($"{pos:D7}: \"{prefabPath}\" => \"{parentPath}/{name}\" "
            + $"(local pos: {position.X:F2}, {position.Y:F2}, {position.Z:F2}){(exc is null ? "" : " " + exc.Message)}\n");

    static void LogObjectReadWrite(long pos, int idx, Type type)
    {
        // StartLogging sets the counts only once the log is open, which the `!` below relies on.
        // Base classes are counted too: one B derived from A adds one to B and one to A.
        if (Held.instanceCounts is not { } counts) return;
        Held.debugLog!.Write($"{pos:D7}: [{idx:D5}]\n");
        for (var level = type; level is not null && level != typeof(object) && level != typeof(ValueType); level = level.BaseType)
            counts[level] = counts.GetValueOrDefault(level) + 1;
    }

    static void LogMemberReadWrite(long pos, byte hint, int mi, in DeconstructedMember member)
    {
        if (Held.debugLog is not { } log) return;
        log.Write($"{pos:D7}: \t");
        if (hint == Hint.List)
        {
            log.Write($"[{mi:D2}] => ");
        }
        else if (hint == Hint.Dictionary)
        {
            log.Write($"key => {TextOf(member.key)}\n{pos:D7}: \tval => ");
        }
        else
        {
            log.WriteFixed(15, member.name);
            log.Write(" = ");
        }
        log.Write(TextOf(member.val) + "\n");
    }

    /// <summary>
    /// The special indices must be matched before the general reference arm, or null would print as
    /// a negative index. Index 7 prints as "[00007]".
    /// </summary>
    static string TextOf(Value value) => value switch
    {
        { Code: TypeCode.Empty } or { IsReference: true, index: nullValue } => "null",
        { IsReference: true, index: excluded } => "excluded",
        { IsReference: true } => $"[{value.index:D5}]",
        _ => $"({value.Code}) {value.prim.ToString(value.Code)}",
    };

    static string Describe(object obj, int limit)
    {
        var text = obj switch
        {
            ICollection collection => $"({(limit == NoLimit ? "no limit" : $"limit: {limit}")}, size: {collection.Count})",
            string words => $"\"{First(13, words)}\"",
            Type type => type.PrettyName(),
            _ when Environment.CurrentManagedThreadId != Held.mainThreadID => "(can't stringify off the main thread)",
            _ => First(15, obj.ToString() ?? ""),
        };
        var root = obj switch { GameObject thing => thing.Transform, Component component => component.Transform, _ => null };
        // Matches only the root object of a recorded prefab or a component on that root; objects
        // further down get no prefab note.
        var prefab = RecordedPrefabs.FirstOrDefault(instance => instance.Transform == root);
        return $"({obj.GetType().PrettyName()}) {text}{(prefab == null ? "" : $" (prefab: \"{prefab.resourcePath}\")")}";

        static string First(int count, string text) => text[..Math.Min(count, text.Length)];
    }
}
