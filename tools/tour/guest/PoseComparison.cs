namespace KZ.Tour;

/// <summary>How well a client has followed its host.</summary>
public sealed partial class PoseComparison
{
    /// <summary>The speeds on the host above which a thing moves, and below which it is still.</summary>
    const float Moving = 1, Still = 0.05f;

    /// <summary>The same in degrees a second, for what turns on the spot.</summary>
    const float Turning = 20;

    /// <summary>Metres a second above which a movement counts as a teleport.</summary>
    const float Jump = 60;

    /// <summary>Seconds without movement on the host after which a thing counts as at rest.</summary>
    const double Rest = 3;

    readonly PoseRecording here, there;

    public PoseComparison(PoseRecording here, PoseRecording there)
    {
        (this.here, this.there) = (here, there);
        Lag = Enumerable.Range(0, 60).Select(static step => step * 0.01).MinBy(Error);
        TypicalError = Error(Lag);
        var shownLast = At(there.Times[^1] - Lag) ?? here.Frames.Count - 1;
        for (var i = 0; i < here.Names.Count; i++)
        {
            if (Stop(i) is var stop && stop > LongestStop) (LongestStop, Stopped) = (stop, here.Names[i]);
            var (a, b) = (here.Frames[^1][i], there.Frames[^1][i]);
            EndDistance = Math.Max(EndDistance, Vector3.Distance(here.Frames[shownLast][i].Position, b.Position));
            if (!Rests(i)) continue;
            Resting++;
            RestDistance = Math.Max(RestDistance, Vector3.Distance(a.Position, b.Position));
            RestAngle = Math.Max(RestAngle, Maths.Angle(a.Rotation, b.Rotation));
        }
    }

    /// <summary>How late the client shows what happens.</summary>
    public double Lag { get; }

    /// <summary>The mean distance to where the host had a moving thing at that time.</summary>
    public double TypicalError { get; }

    /// <summary>How far hands and feet are from where the host had them, seen from the hips: 95 % are closer.</summary>
    public double LimbError => Limbs();

    /// <summary>The longest time that a thing stood still on the client while it moved on the host.</summary>
    public double LongestStop { get; }

    public string Stopped { get; } = "";

    /// <summary>The furthest that anything lies from the host's in the end, also what still moves.</summary>
    public float EndDistance { get; }

    /// <summary>How many things have come to rest, and the furthest that one of them lies from the host's.</summary>
    public int Resting { get; }
    public float RestDistance { get; }
    public float RestAngle { get; }

    public override string ToString() =>
        $"{Lag:0.00} s late, {TypicalError:0.000} off, limbs {LimbError:0.000}, longest stop {LongestStop:0.00} s ({Stopped}), "
        + $"{Resting} rest, {RestDistance:0.000} and {RestAngle:0.00} degrees off, all within {EndDistance:0.000}";

    double Error(double lag)
    {
        double sum = 0, count = 0;
        for (var frame = 0; frame < there.Times.Count; frame += 7)
        {
            if (At(there.Times[frame] - lag) is not { } at) continue;
            for (var i = 0; i < here.Names.Count; i += 3)
            {
                var off = Vector3.Distance(here.Frames[at][i].Position, there.Frames[frame][i].Position);
                if (Speed(at, i) is not (>= Moving and < Jump) || float.IsNaN(off)) continue;
                sum += off;
                count++;
            }
        }
        return sum / count;
    }

    double Limbs()
    {
        var errors = new List<float>();
        for (var i = 0; i < here.Names.Count; i++)
        {
            if (!here.Names[i].Contains("Hand") && !here.Names[i].Contains("Foot")) continue;
            var hips = here.Names.IndexOf(here.Names[i].Split('/')[0] + "/actor_hips_collider");
            for (var frame = 0; frame < there.Times.Count; frame++)
                if (At(there.Times[frame] - Lag) is { } at && Speed(at, hips) > Still)
                    errors.Add(Vector3.Distance(Reach(here.Frames[at]), Reach(there.Frames[frame])));

            Vector3 Reach((Vector3 Position, Quaternion)[] poses) => poses[i].Position - poses[hips].Position;
        }
        return errors.Order().ElementAt(errors.Count * 95 / 100);
    }

    double Stop(int thing)
    {
        double longest = 0, since = double.NaN;
        for (var frame = 1; frame < there.Times.Count; frame++)
        {
            var way = Vector3.Distance(there.Frames[frame][thing].Position, there.Frames[frame - 1][thing].Position);
            var slow = way < Still * (there.Times[frame] - there.Times[frame - 1]);
            var fastThere = At(there.Times[frame] - Lag) is { } at
                && (Speed(at, thing) > Moving || Turns(here, at, thing, 3) > Turning && Turns(there, frame, thing, 1) == 0);
            if (!slow || !fastThere) since = double.NaN;
            else if (double.IsNaN(since)) since = there.Times[frame - 1];
            if (!double.IsNaN(since)) longest = Math.Max(longest, there.Times[frame] - since);
        }
        return longest;
    }

    bool Rests(int thing)
    {
        var end = here.Frames[^1][thing];
        for (var frame = At(here.Times[^1] - Rest) ?? 0; frame < here.Times.Count; frame++)
        {
            var (position, rotation) = here.Frames[frame][thing];
            if (Vector3.Distance(position, end.Position) > 0.01f || Maths.Angle(rotation, end.Rotation) > 0.3f) return false;
        }
        return true;
    }

    float Speed(int frame, int thing) =>
        Vector3.Distance(here.Frames[frame][thing].Position, here.Frames[frame - 3][thing].Position)
        / (float)(here.Times[frame] - here.Times[frame - 3]);

    static double Turns(PoseRecording side, int frame, int thing, int frames) =>
        side.Frames[frame][thing].Rotation == side.Frames[frame - frames][thing].Rotation ? 0
        : Math.Max(Maths.Angle(side.Frames[frame][thing].Rotation, side.Frames[frame - frames][thing].Rotation), 1e-6)
            / (side.Times[frame] - side.Times[frame - frames]);

    int? At(double time)
    {
        var at = here.Times.BinarySearch(time);
        if (at < 0) at = ~at;
        return at >= 3 && at < here.Times.Count ? at : null;
    }
}
