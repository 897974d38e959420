using System.Diagnostics;

namespace KZ.Tour;

/// <summary>Where all synced things were, frame by frame.</summary>
public sealed class PoseRecording
{
    /// <summary>When the process's clock began, on the one that all processes of a machine share.</summary>
    public double Began { get; private init; } = Stopwatch.GetTimestamp() / (double)Stopwatch.Frequency - Clock.RealNow;

    public List<string> Names { get; } = [];
    public List<double> Times { get; } = [];

    /// <summary>The poses of one frame, in the order of the names.</summary>
    public List<(Vector3 Position, Quaternion Rotation)[]> Frames { get; } = [];

    /// <summary>The pose of a thing while it is not there.</summary>
    public static (Vector3 Position, Quaternion Rotation) Absent => (new Vector3(float.NaN), Quaternion.Identity);

    /// <summary>The same movement for another list of things; those that it does not know, or did not know yet, are absent.</summary>
    public PoseRecording Of(IReadOnlyList<string> names)
    {
        var known = Names.Index().ToDictionary(static entry => entry.Item, static entry => entry.Index);
        var places = names.Select(name => known.GetValueOrDefault(name, int.MaxValue)).ToArray();
        var other = new PoseRecording { Began = Began };
        other.Names.AddRange(names);
        other.Times.AddRange(Times);
        other.Frames.AddRange(Frames.Select(poses => Array.ConvertAll(places, place => place < poses.Length ? poses[place] : Absent)));
        return other;
    }

    public void Save(string file)
    {
        using var writer = new BinaryWriter(File.Create(file));
        writer.Write(Began);
        writer.Write(Names.Count);
        foreach (var name in Names) writer.Write(name);
        writer.Write(Times.Count);
        for (var i = 0; i < Times.Count; i++)
        {
            writer.Write(Times[i]);
            foreach (var (at, turn) in Frames[i])
                foreach (var number in (ReadOnlySpan<float>)[at.X, at.Y, at.Z, turn.X, turn.Y, turn.Z, turn.W])
                    writer.Write(number);
        }
    }

    public static PoseRecording Load(string file)
    {
        using var reader = new BinaryReader(File.OpenRead(file));
        var recording = new PoseRecording { Began = reader.ReadDouble() };
        for (var names = reader.ReadInt32(); names > 0; names--) recording.Names.Add(reader.ReadString());
        for (var frames = reader.ReadInt32(); frames > 0; frames--)
        {
            recording.Times.Add(reader.ReadDouble());
            var poses = new (Vector3, Quaternion)[recording.Names.Count];
            for (var i = 0; i < poses.Length; i++) poses[i] = (new(Next(), Next(), Next()), new(Next(), Next(), Next(), Next()));
            recording.Frames.Add(poses);
        }
        return recording;

        float Next() => reader.ReadSingle();
    }
}
