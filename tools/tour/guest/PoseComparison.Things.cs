using KZ.Online;

namespace KZ.Tour;

// Each thing by itself, against what a player would notice.
partial class PoseComparison
{
    const double LongestDifference = 1, LongestStandstill = 0.25, MostOff = 0.15, MostOffInSeconds = 0.02, MostOffAtRest = 0.1, MostTurnAtRest = 1;

    /// <summary>The longest lag in seconds that a client may have.</summary>
    public const double MostLag = 0.35;

    /// <summary>Fewer frames of movement say nothing about a mean: a door that opens once may be late by a packet that was lost.</summary>
    const int EnoughFrames = 75;

    /// <summary>How a thing differs.</summary>
    /// <param name="Share">Of what is allowed: above 1 it is a fault.</param>
    /// <param name="IsTime">A process that was kept waiting shows it too.</param>
    public sealed record Difference(string Thing, string How, double Share, bool IsTime = false);

    /// <summary>The ways in which each thing differs. Both recordings must have the same names; see <see cref="PoseRecording.Of"/>.</summary>
    public IEnumerable<Difference> Differences()
    {
        var shown = there.Times.ConvertAll(time => At(time - Lag));
        for (var thing = 0; thing < here.Names.Count; thing++)
        {
            if (here.Frames.TrueForAll(Stays) && there.Frames.TrueForAll(Stays)) continue;
            var last = here.Frames.FindLast(poses => IsThere(poses[thing])) ?? there.Frames.FindLast(poses => IsThere(poses[thing]));
            var name = here.Names[thing] + (last?[thing].Position is { } at && at != default ? $" near ({at.X:0}, {at.Y:0}, {at.Z:0})" : "");

            var (alone, onHost) = LongestOnOneSide(thing, shown);
            yield return new(name, $"was only on the {(onHost ? "host" : "guest")} for {alone:0.00} s", alone / LongestDifference, IsTime: true);
            var stop = Stop(thing);
            yield return new(name, $"stood still for {stop:0.00} s", stop / LongestStandstill, IsTime: true);

            // Things that both sides move by the same clock have no lag.
            var path = OffPath(thing, Lag);
            if (path.Share > 1) path = Enumerable.Range(0, 18).Select(step => OffPath(thing, step * 0.02)).MinBy(static off => off.Share);
            yield return new(name, $"was {path.Metres:0.00} m off its path", path.Share, IsTime: true);

            var (metres, degrees) = OffAtRest(thing);
            yield return new(name, $"rested {metres:0.000} m and {degrees:0.0} degrees off", Math.Max(metres / MostOffAtRest, degrees / MostTurnAtRest));

            bool Stays((Vector3, Quaternion)[] poses) => poses[thing] == here.Frames[0][thing];
        }
    }

    static bool IsThere((Vector3 Position, Quaternion) pose) => !float.IsNaN(pose.Position.X);

    (double Seconds, bool OnHost) LongestOnOneSide(int thing, List<int?> shown)
    {
        var longest = (Seconds: 0.0, OnHost: false);
        var since = double.NaN;
        for (var frame = 0; frame < shown.Count; frame++)
        {
            var onGuest = IsThere(there.Frames[frame][thing]);
            if (shown[frame] is not { } at || IsThere(here.Frames[at][thing]) == onGuest) since = double.NaN;
            else if (double.IsNaN(since)) since = there.Times[frame];
            else if (there.Times[frame] - since > longest.Seconds) longest = (there.Times[frame] - since, !onGuest);
        }
        return longest;
    }

    (double Metres, double Share) OffPath(int thing, double lag)
    {
        double off = 0, speed = 0, frames = 0, hanging = 0;
        for (var frame = 1; frame < there.Times.Count; frame++)
        {
            if (At(there.Times[frame] - lag) is not { } at || Speed(at, thing) is not (> Still and < Jump and var now)) continue;
            if (!IsThere(there.Frames[frame][thing]) || EndsSoon(at, thing)) continue;
            speed = speed + now;
            frames = frames + 1;
            // Something that stops abruptly hangs beside its path if its last pose is lost, until that is sent again.
            var (shown, before) = (there.Frames[frame][thing].Position, there.Frames[frame - 1][thing].Position);
            if (Vector3.Distance(shown, before) < Still * Clock.Step && ++hanging <= KZSincronizarJuntasLan.EsperaAsentar / Clock.Step) continue;
            off = off + Vector3.Distance(here.Frames[at][thing].Position, shown);
        }
        return frames < EnoughFrames ? (0, 0) : (off / frames, off / (MostOff * frames + MostOffInSeconds * speed));
    }

    /// <summary>
    /// Whether a thing is about to vanish or to begin elsewhere, as those of a pool do. A client shows that at once, but movement late.
    /// </summary>
    bool EndsSoon(int frame, int thing)
    {
        for (var next = frame; next < here.Times.Count && here.Times[next] < here.Times[frame] + MostLag; next += 3)
            if (!(Speed(next, thing) < Jump)) return true;
        return false;
    }

    /// <summary>The furthest that a thing was off while it rested.</summary>
    (double Metres, float Degrees) OffAtRest(int thing)
    {
        var metres = 0d;
        var degrees = 0f;
        var from = 0;
        for (var frame = 0; frame < Math.Min(here.Times.Count, there.Times.Count); frame++)
        {
            var pose = here.Frames[frame][thing];
            var first = here.Frames[from][thing];
            var seen = there.Frames[frame][thing];
            if (!(Vector3.Distance(pose.Position, first.Position) <= 0.01f) || Maths.Angle(pose.Rotation, first.Rotation) > 0.3f) from = frame;
            if (here.Times[frame] - here.Times[from] < Rest || !IsThere(seen)) continue;
            metres = Math.Max(metres, Vector3.Distance(pose.Position, seen.Position));
            degrees = Math.Max(degrees, Maths.Angle(pose.Rotation, seen.Rotation));
        }
        return (metres, degrees);
    }
}
