namespace Toybox;

/// <summary>The joint's rows in a <see cref="Linkage"/>.</summary>
public abstract partial class Joint
{
    /// <summary>A joint counts as torn when its anchors stay further apart than so many metres for so many steps.</summary>
    const float TornGap = 0.03f;
    const int TornSteps = 50;

    /// <summary>A torn joint is reported only when it bears at least so many times the lighter body's weight.</summary>
    const float LeastRatio = 10;

    JointRow[] rows = [];
    int torn;

    /// <summary>Whether a linkage solves the joint, in place of the solver's socket and weld.</summary>
    internal bool Linked;

    /// <summary>
    /// Whether the joint belongs to machinery, which needs a linkage. A ragdoll's grip only joins the linkage of what it holds.
    /// </summary>
    internal virtual bool Machinery => body is { Ragdoll: false } && tied is not { Ragdoll: true };

    /// <summary>The joint's rows: three that hold the anchors together, then those about axes.</summary>
    internal Span<JointRow> Rows => rows;

    /// <summary>The impulse that held the anchors together in the last substep of a linkage.</summary>
    internal Vector3 LinkedImpulse => Linked ? new Vector3(rows[0].Impulse, rows[1].Impulse, rows[2].Impulse) : Vector3.Zero;

    internal bool Welds => Weld is not null;

    private protected virtual int TurnRows => Welds ? 3 : 0;

    /// <summary>Hands the joint to a linkage, or back to the solver; see <see cref="Socket.Role"/>.</summary>
    internal void Link(int role)
    {
        if (Socket is not { } socket) return;
        Linked = role != Socket.Alone;
        var before = socket.Role != Socket.Alone;
        socket.Role = role;
        if (Linked == before) return;
        socket.ResetWarmStart();
        Array.Clear(rows);
        if (Weld is not { } weld) return;
        weld.ResetWarmStart();
        weld.IsEnabled = !Linked;
    }

    /// <summary>Fills the rows for the current poses.</summary>
    internal void FillRows(in RowScale scale)
    {
        var (arm1, arm2, gap) = Socket!.Arms;
        var bias = Socket.Limited(gap * scale.Correction);
        rows[0].Move(Vector3.UnitX, arm1, arm2, bias.X, scale.MoveSoftness);
        rows[1].Move(Vector3.UnitY, arm1, arm2, bias.Y, scale.MoveSoftness);
        rows[2].Move(Vector3.UnitZ, arm1, arm2, bias.Z, scale.MoveSoftness);
        if (rows.Length == 3) return;
        FillTurnRows(Rows[3..], Socket.Body1.Orientation.FromSolver() * rest!.Value, Socket.Body2.Orientation.FromSolver(), scale);
    }

    /// <summary>Fills the rows about axes, as for a weld.</summary>
    /// <param name="unstrained">The rotation of the own body that puts no strain on the joint.</param>
    private protected virtual void FillTurnRows(Span<JointRow> turns, Quaternion unstrained, Quaternion own, in RowScale scale)
    {
        var lost = own * Quaternion.Conjugate(unstrained);
        var bias = Socket.Limited(new Vector3(lost.X, lost.Y, lost.Z) * ((lost.W < 0 ? -2 : 2) * scale.Correction));
        turns[0].Turn(Vector3.UnitX, bias.X, scale.TurnSoftness);
        turns[1].Turn(Vector3.UnitY, bias.Y, scale.TurnSoftness);
        turns[2].Turn(Vector3.UnitZ, bias.Z, scale.TurnSoftness);
    }

    /// <summary>Whether a row about an axis counts as load; those of drives do not.</summary>
    private protected virtual bool CountsAsLoad(int turnRow) => true;

    void AddLinkedLoad()
    {
        impulse += LinkedImpulse;
        for (var i = 3; i < rows.Length; i++)
            if (CountsAsLoad(i - 3)) twist += rows[i].Angular2 * rows[i].Impulse;
    }

    /// <summary>Called after a step: warns when the joint stays torn under a load, once for all joints that hang together.</summary>
    internal void CheckHold()
    {
        if (!Machinery || torn < 0 || Socket is not { } socket) return;
        torn = socket.Gap.LengthSquared() > TornGap * TornGap ? torn + 1 : 0;
        if (torn < TornSteps) return;
        var lighter = tied is { Kinematic: false } && (tied.Mass < body!.Mass || body.Kinematic) ? tied : body!;
        var ratio = Load / (lighter.Mass * Math.Max(Physics.Gravity.Length(), 1));
        // Code may hold kinematic bodies apart, which no other mass would change.
        if (lighter.Kinematic || ratio < LeastRatio) return;
        Log.Warning($"The joints of \"{lighter.Name}\" do not hold: they bear {ratio:0} times its weight. Make it heavier.", this);
        Silence();
    }

    void Silence()
    {
        if (torn < 0) return;
        torn = -1;
        foreach (var end in (ReadOnlySpan<Body?>)[body, tied])
            if (end is { Kinematic: false, Joints: { } joints }) joints.ForEach(static joint => joint.Silence());
    }
}
