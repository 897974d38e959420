using Skein.StateSync.Parameters;
using Skein.Utils;
using Wire;

namespace Skein.StateSync.Syncs;

// Where welded parts rest, if a client could not tell. It works a part out from those above it, but who hangs by a hand sways below
// it, so that one lost packet would move the hand; and a weld gives a little under a load.
partial class RagdollSync
{
    readonly List<Part> welded = [];
    double nextSample;

    public override bool OnSerialize(NetworkWriter writer, bool initialState)
    {
        var changed = initialState ? uint.MaxValue : syncVarDirtyBits;
        if (!initialState) writer.WritePackedUInt32(changed);
        for (var i = 0; i < welded.Count; i++)
            if ((changed & 1u << i) != 0) welded[i].Write(writer);
        return changed != 0;
    }

    public override void OnDeserialize(NetworkReader reader, bool initialState)
    {
        var changed = initialState ? uint.MaxValue : reader.ReadPackedUInt32();
        for (var i = 0; i < welded.Count; i++)
            if ((changed & 1u << i) != 0) welded[i].Read(reader);
    }

    void NoticeRest()
    {
        if (!isServer || Clock.RealNow < nextSample) return;
        nextSample = SyncParams.NextSampleTime(Clock.RealNow);
        for (var i = 0; i < welded.Count; i++)
            if (welded[i].NoticeRest()) SetDirtyBit(1u << i);
    }

    partial class Part
    {
        const double RestsAfter = 0.5;

        /// <summary>What moves less has not moved. What rests does so until it has moved some times as much.</summary>
        const float Metres = 0.015f, Degrees = 0.4f, Leaves = 4;

        /// <summary>A part so far from where its limb ends has left, and only the news is still to come.</summary>
        const float MostMetres = 0.6f, MostDegrees = 12;

        /// <summary>The same for a carried part, which only its weld moves: the figure runs, and must not leave its belly behind.</summary>
        const float MostCarriedMetres = 0.1f;

        /// <summary>The seconds in which it goes over to its place of rest, and back.</summary>
        const float Ease = 0.1f;

        const float PositionRange = 100, AngleRange = 360;

        (Vector3 Position, Quaternion Rotation) noted, rest;
        Vector3 rootNoted;
        double notedAt;
        bool rests;
        float weight;

        Part Root => upper?.Root ?? this;

        bool IsWhole => body != null && (upper is null || upper.IsWhole);

        /// <summary>On the server: the figure moves although this part rests, or the weld gives and no router says so.</summary>
        bool IsHardToTell =>
            Vector3.Distance(Root.Transform.Position, rootNoted) > Metres
            || (Sync == null && Maths.Angle(upper!.Transform.Rotation * turn, Transform.Rotation) > Degrees);

        /// <summary>On the server: whether there is news for the clients.</summary>
        public bool NoticeRest()
        {
            if (!IsWhole) return false;
            var left = rests && IsOff(rest, Leaves);
            rests &= !left;
            if (IsOff(noted))
            {
                noted = (Transform.Position, Transform.Rotation);
                rootNoted = Root.Transform.Position;
                notedAt = Clock.RealNow;
            }
            if (Clock.RealNow - notedAt < RestsAfter || !(rests ? IsOff(rest) : IsHardToTell)) return left;
            (rests, rest) = (true, (Transform.Position, Transform.Rotation));
            return true;
        }

        public void Write(NetworkWriter writer)
        {
            writer.Write(rests);
            if (!rests) return;
            Write(writer, rest.Position, PositionRange);
            Write(writer, Maths.ToEuler(rest.Rotation), AngleRange);
        }

        public void Read(NetworkReader reader)
        {
            rests = reader.ReadBoolean();
            if (rests) rest = (ReadVector(reader, PositionRange), Maths.FromEuler(ReadVector(reader, AngleRange)));
        }

        /// <summary>On a client: puts the part where it rests. The limb that it ends, which carries nothing else, stretches evenly.</summary>
        public void Rest()
        {
            var off = rest.Position - position;
            var isNear = off.Length() < (Sync == null ? MostCarriedMetres : MostMetres);
            var stays = rests && isNear && Maths.Angle(rest.Rotation, rotation) < MostDegrees;
            weight = isNear && driven ? Math.Clamp(weight + (stays ? Clock.Delta : -Clock.Delta) / Ease, 0, 1) : 0;
            if (weight == 0) return;
            position += off * weight;
            rotation = Quaternion.Slerp(rotation, rest.Rotation, weight);
            var joints = 1;
            for (var part = upper; part is { Lowers: 1 }; part = part.Upper) joints++;
            var share = joints;
            for (var part = upper; part is { Lowers: 1 }; part = part.Upper) part.position += off * (weight * --share / joints);
        }

        bool IsOff((Vector3 Position, Quaternion Rotation) pose, float times = 1) =>
            Vector3.Distance(Transform.Position, pose.Position) > Metres * times || Maths.Angle(Transform.Rotation, pose.Rotation) > Degrees * times;

        static void Write(NetworkWriter writer, Vector3 value, float range)
        {
            for (var i = 0; i < 3; i++) writer.Write(NetworkCompression.Downcast(value[i], range));
        }

        static Vector3 ReadVector(NetworkReader reader, float range) =>
            new(NetworkCompression.Upcast(reader.ReadInt16(), range), NetworkCompression.Upcast(reader.ReadInt16(), range),
                NetworkCompression.Upcast(reader.ReadInt16(), range));
    }
}
