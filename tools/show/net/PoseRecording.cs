using System.Diagnostics;
using Wire;

namespace KZ.Show;

/// <summary>Where all synced things were, frame by frame.</summary>
public sealed class PoseRecording
{
    /// <summary>When the process's clock began, on the one that all processes of a machine share.</summary>
    public double Began { get; private init; } = Stopwatch.GetTimestamp() / (double)Stopwatch.Frequency - Clock.RealNow;

    public List<string> Names { get; } = [];
    public List<double> Times { get; } = [];

    /// <summary>The poses of one frame, in the order of the names.</summary>
    public List<(Vector3 Position, Quaternion Rotation)[]> Frames { get; } = [];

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

/// <summary>Writes down in each frame where the bodies of all spawned objects are.</summary>
public sealed class PoseRecorder : Component
{
    readonly List<Transform> things = [];

    public PoseRecording Recording { get; } = new();

    protected override void OnAttached()
    {
        // In the order of their network ids, which is the same everywhere.
        foreach (var identity in ClientScene.objects.Values.OrderBy(static identity => identity.netId.Value))
            foreach (var body in identity.GetAllInChildren<Body>())
            {
                things.Add(body.Transform);
                Recording.Names.Add($"{identity.netId}/{body.GameObject.Name}");
            }
    }

    protected override void OnLateFrame()
    {
        Recording.Times.Add(Clock.RealNow);
        Recording.Frames.Add([.. things.Select(static thing => (thing.Position, thing.Rotation))]);
    }
}
