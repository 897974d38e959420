using KZ.Content;
using KZ.Tour;

namespace KZ.Show;

/// <summary>The same moment on two machines: left as it was on the host, right as the client showed it.</summary>
public sealed class NetSides : ShowScene
{
    /// <summary>Seconds by which a client shows a movement late on a good line.</summary>
    const float Lag = 0.16f;

    public override string Name => "net-sides";
    public override string Shows =>
        "host and client next to each other; -here FILE -there FILE from net-host and net-join, -at SECONDS, -lag SECONDS";

    public override void Build()
    {
        Sun(Colour.White, 2.2f, new Vector3(0.3f, -0.8f, 0.5f));
        // From far away, so that both sides are seen from the same angle.
        Look(new Vector3(0, 42, -64), new Vector3(0, 0.3f, 0), 5.6f);
        GlobalValues.SetFloat("_SkyFogMaxDepth", 5000);
        var here = PoseRecording.Load(NetTrial.Text("-here")!);
        var there = PoseRecording.Load(NetTrial.Text("-there")!);
        var time = here.Times[0] + NetTrial.Number("-at", 5);
        Place(here, time, -NetTrial.Side / 2 - 0.2f);
        Place(there, time + here.Began - there.Began + NetTrial.Number("-lag", Lag), NetTrial.Side / 2 + 0.2f);
    }

    static void Place(PoseRecording recording, double time, float x)
    {
        PhysicsParts.Fixed("Ground", new Vector3(x, -0.5f, 0), new Vector3(NetTrial.Side, 1, NetTrial.Side), new Colour(0.6f, 0.7f, 0.6f));
        var frame = recording.Frames[Math.Clamp(~recording.Times.BinarySearch(time), 0, recording.Frames.Count - 1)];
        var dolls = new Dictionary<string, FigureDoll>();
        for (var i = 0; i < frame.Length; i++)
        {
            var owner = recording.Names[i].Split('/')[0];
            var part = recording.Names[i].Split('/')[1];
            var place = part == "Crate"
                ? PhysicsParts.Fixed("Crate", default, new Vector3(0.5f)).Transform
                : Doll(owner).Root.Transform.FindDeep(part);
            if (place == null) continue;
            place.Position = frame[i].Position + new Vector3(x, 0, 0);
            place.Rotation = frame[i].Rotation;
        }

        FigureDoll Doll(string owner)
        {
            if (dolls.TryGetValue(owner, out var known)) return known;
            var doll = dolls[owner] = new FigureDoll($"Toy {owner}");
            ToyFigure.Dress(doll.Root);
            return doll.Paint(Colour.FromHex(FigureRow.Crews[(dolls.Count - 1) % FigureRow.Crews.Length])!.Value);
        }
    }
}
