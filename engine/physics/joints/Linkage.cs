using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Toybox;

/// <summary>Joints that hang together, solved as one linear system inside the solver's iterations.</summary>
/// <remarks>
/// The solver goes over constraints one by one. The heavier a load is than what it hangs on, the more rounds that takes. A direct
/// solution holds at any mass ratio, and along a chain its cost grows only with the length.
/// </remarks>
sealed class Linkage
{
    /// <summary>The softness of rigid rows, relative to the heaviest body, so that loops and contradictions have a solution.</summary>
    const float Compliance = 0.01f;

    /// <summary>Velocity errors below this, in metres or radians per second, are not worth another solution.</summary>
    const float Tolerance = 1e-4f;

    /// <summary>The highest number of solutions in one iteration, as motors and limits reach or leave their bounds.</summary>
    const int MostRounds = 4;

    readonly List<Member> members = [];
    readonly EnvelopeMatrix matrix = new();
    double[] values = [];
    RowScale scale;
    bool factored;

    /// <summary>Set when a row has been clamped and the others have not been solved since.</summary>
    bool halfSolved;

    /// <summary>A joint, the number of its first row, and the first member that shares a moving body with it.</summary>
    readonly record struct Member(Joint Joint, RigidBody First, RigidBody Second, int Row, int Neighbour);

    /// <summary>About how many multiplications a substep takes.</summary>
    public long Cost => matrix.Cost;

    /// <summary>Takes in joints, ordered so that neighbours lie close together.</summary>
    public void Form(ReadOnlySpan<Joint> joints)
    {
        Clear();
        var rows = 0;
        foreach (var joint in joints)
        {
            var (first, second) = (joint.Socket!.Body1, joint.Socket.Body2);
            var neighbour = 0;
            while (neighbour < members.Count && !Shares(members[neighbour], first) && !Shares(members[neighbour], second)) neighbour++;
            members.Add(new Member(joint, first, second, rows, neighbour));
            for (var i = 0; i < joint.Rows.Length; i++) matrix.AddRow(members[neighbour].Row);
            rows += joint.Rows.Length;
        }
        if (values.Length < rows) values = new double[rows];

        static bool Shares(Member member, RigidBody body) => Moves(body) && (member.First == body || member.Second == body);
    }

    public void Clear()
    {
        members.Clear();
        matrix.Clear();
        halfSolved = false;
    }

    /// <summary>
    /// Called at the start of a substep: fills the rows for the current poses, and begins with the impulses of the last substep.
    /// </summary>
    public void Prepare(float substep)
    {
        Measure(substep);
        foreach (var member in members)
        {
            member.Joint.FillRows(scale);
            foreach (ref var row in member.Joint.Rows)
            {
                if (!float.IsFinite(row.Clamped < 0 ? row.Least : row.Most)) row.Clamped = 0;
                var guess = row.Clamped == 0 ? Math.Clamp(row.Impulse, row.Least, row.Most) : row.Clamped < 0 ? row.Least : row.Most;
                row.Impulse = 0;
                if (float.IsFinite(guess)) Apply(member, ref row, guess);
            }
        }
        factored = false;
    }

    /// <summary>Changes the velocities so that all rows are satisfied again, after contacts and other constraints had their turn.</summary>
    public void Iterate()
    {
        for (var round = 0; round < MostRounds; round++)
        {
            // A row that was freed right after it was clamped could go back and forth for ever, and nothing would be solved.
            var frees = !halfSolved;
            halfSolved = false;
            if (!FindErrors(frees)) return;
            if (!factored) Factor();
            matrix.Solve(values);
            halfSolved = ClampFirstExcess();
            if (halfSolved) continue;
            foreach (var member in members)
            {
                var rows = member.Joint.Rows;
                for (var i = 0; i < rows.Length; i++) Apply(member, ref rows[i], (float)values[member.Row + i]);
            }
            return;
        }
    }

    static bool Moves(RigidBody body) => body.MotionType == MotionType.Dynamic;

    void Measure(float substep)
    {
        var mass = 1e-6f;
        Vector3 least = new(float.MaxValue), most = new(float.MinValue);
        foreach (var member in members)
        {
            Add(member.First);
            Add(member.Second);
        }
        scale = new RowScale(substep, Compliance / mass, Compliance / (mass * Math.Max(Vector3.DistanceSquared(least, most), 1)));

        void Add(RigidBody body)
        {
            if (!Moves(body)) return;
            mass = Math.Max(mass, ((Body)body.Tag!).Mass);
            (least, most) = (Vector3.Min(least, body.Data.Position), Vector3.Max(most, body.Data.Position));
        }
    }

    /// <summary>
    /// Fills the right-hand side, and may free clamped rows that pull away from their bound. False when no error is worth solving.
    /// </summary>
    bool FindErrors(bool frees)
    {
        var worst = 0f;
        foreach (var member in members)
        {
            ref var first = ref member.First.Data;
            ref var second = ref member.Second.Data;
            var velocity = (Vector3)second.Velocity - (Vector3)first.Velocity;
            var rows = member.Joint.Rows;
            for (var i = 0; i < rows.Length; i++)
            {
                ref var row = ref rows[i];
                var error = Vector3.Dot(row.Linear, velocity) + Vector3.Dot(row.Angular2, second.AngularVelocity)
                    - Vector3.Dot(row.Angular1, first.AngularVelocity) + row.Bias + row.Softness * row.Impulse;
                if (frees && row.Clamped * error > Tolerance && row.Least < row.Most) (row.Clamped, factored) = (0, false);
                if (row.Clamped != 0) error = 0;
                values[member.Row + i] = -error;
                worst = Math.Max(worst, MathF.Abs(error));
            }
        }
        return worst > Tolerance;
    }

    /// <summary>Applies the solution only until a row reaches its bound, and clamps that row. False when none does.</summary>
    bool ClampFirstExcess()
    {
        var share = 1.0;
        Joint? limiting = null;
        var place = 0;
        foreach (var member in members)
        {
            var rows = member.Joint.Rows;
            for (var i = 0; i < rows.Length; i++)
            {
                var change = values[member.Row + i];
                var room = (change < 0 ? rows[i].Least : rows[i].Most) - rows[i].Impulse;
                if (change != 0 && room / change < share)
                {
                    share = Math.Max(room / change, 0);
                    limiting = member.Joint;
                    place = i;
                }
            }
        }
        if (limiting is null) return false;
        foreach (var member in members)
        {
            var rows = member.Joint.Rows;
            for (var i = 0; i < rows.Length; i++) Apply(member, ref rows[i], (float)(values[member.Row + i] * share));
            if (ReferenceEquals(member.Joint, limiting)) rows[place].Clamped = Math.Sign(values[member.Row + place]);
        }
        factored = false;
        return true;
    }

    void Factor()
    {
        for (var m = 0; m < members.Count; m++)
        {
            var member = members[m];
            var rows = member.Joint.Rows;
            var firstColumn = members[member.Neighbour].Row;
            for (var i = 0; i < rows.Length; i++)
            {
                var entries = matrix.Row(member.Row + i);
                entries.Clear();
                entries[^1] = rows[i].Clamped != 0 ? 1 : rows[i].Softness;
                if (rows[i].Clamped != 0) continue;
                Couple(entries, firstColumn, m, member.First, -rows[i].Linear, -rows[i].Angular1);
                Couple(entries, firstColumn, m, member.Second, rows[i].Linear, rows[i].Angular2);
            }
        }
        matrix.Factor();
        factored = true;
    }

    /// <summary>Adds how a unit impulse on one body changes the velocities of the rows before it, and of its own.</summary>
    void Couple(Span<double> entries, int firstColumn, int upTo, RigidBody body, Vector3 linear, Vector3 angular)
    {
        if (!Moves(body)) return;
        var velocity = linear * (Vector3)body.Data.InverseMassVector;
        Vector3 spin = JVector.Transform(angular, body.Data.InverseInertiaWorld);
        for (var m = members[upTo].Neighbour; m <= upTo; m++)
        {
            var other = members[m];
            var side = other.Second == body ? 1 : other.First == body ? -1 : 0;
            if (side == 0) continue;
            var rows = other.Joint.Rows;
            var from = other.Row - firstColumn;
            for (var i = 0; i < rows.Length && from + i < entries.Length; i++)
            {
                ref var row = ref rows[i];
                if (row.Clamped != 0) continue;
                entries[from + i] += side * (Vector3.Dot(row.Linear, velocity) + Vector3.Dot(side > 0 ? row.Angular2 : row.Angular1, spin));
            }
        }
    }

    static void Apply(in Member member, ref JointRow row, float impulse)
    {
        row.Impulse += impulse;
        Push(member.First, row.Linear * -impulse, row.Angular1 * -impulse);
        Push(member.Second, row.Linear * impulse, row.Angular2 * impulse);

        // The solver works on several islands at a time, which share static bodies: those are never written.
        static void Push(RigidBody body, Vector3 linear, Vector3 angular)
        {
            if (!Moves(body)) return;
            ref var data = ref body.Data;
            data.Velocity += (JVector)(linear * (Vector3)data.InverseMassVector);
            data.AngularVelocity += JVector.Transform(angular, data.InverseInertiaWorld);
        }
    }
}
