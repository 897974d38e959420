/*
 * Measures at every step how far the two anchors of each joint are apart, for the living bruisers
 * and for the chains found when the round began. A gap must last half a second before Tell fails
 * the line. Every fiftieth frame it also searches all bodies for values that are not finite.
 */
namespace KZ.Tour;

/// <summary>No part of a bruiser or a chain stays away from its joint, and no body has a pose or a speed that is no number.</summary>
sealed class JointsHold : Check
{
    const string Torn = "torn";
    const float Slack = 0.15f, Seconds = 0.5f;
    const int StepsPerSearch = 50;

    readonly Dictionary<Life, List<Joint>> joints = [];
    /// <summary>
    /// Holds only joints that are apart now; one that closes is removed, so its next gap starts
    /// from zero.
    /// </summary>
    readonly Dictionary<Joint, double> apartSince = [];
    /// <summary>
    /// Whoever is in here is not reported again: a bruiser with several torn joints counts once,
    /// while each chain joint counts for itself.
    /// </summary>
    readonly HashSet<EngineObject> told = [];
    List<Joint> ties = [];

    public override Place Order => Place.Bodies;

    public override void RoundBegan(Line line) => ties = [.. Find.All<Content.Chain>().SelectMany(static chain => chain.Joints)];

    public override void Step(Line line)
    {
        foreach (var life in line.Living)
        {
            // Before anybody grabs: these are the rig's own.
            if (!joints.TryGetValue(life, out var own)) joints[life] = own = life.Actor.GameObject.GetAllInChildren<Joint>();
            foreach (var joint in own) Measure(line, joint, life.Actor);
        }
        foreach (var tie in ties) Measure(line, tie, tie);
        if (Clock.Frame % StepsPerSearch != 0) return;
        // One sum tests all three vectors, since a NaN or an infinity in any of them leaves the
        // sum not finite.
        foreach (var body in Find.All<Body>().Where(static body => !Maths.IsFinite(body.Position + body.Velocity + body.Spin)))
            Tell(line, body, $"{body.Name} has a value that is no number");
    }

    public override string Column(MatchPlan plan, Tally tally) => $"{tally.Count(Torn)} torn";

    void Measure(Line line, Joint joint, EngineObject whose)
    {
        if (joint == null || joint.Connected == null) return;
        // Each anchor is local to its own body, so both are turned into world places before they
        // are compared.
        var at = joint.Transform.PointToWorld(joint.Anchor);
        var gap = Vector3.Distance(at, joint.Connected.Transform.PointToWorld(joint.ConnectedAnchor));
        // TryAdd succeeds on the first step apart and only starts the clock. A joint apart from
        // 3.0 s on is reported at 3.5 s, if no step between found it within the slack.
        if (gap <= Slack) apartSince.Remove(joint);
        else if (!apartSince.TryAdd(joint, Clock.Now) && Clock.Now - apartSince[joint] >= Seconds)
            Tell(line, whose, $"{joint.Name} stayed {gap:0.00} m from its joint at {Where(at)}");
    }

    void Tell(Line line, EngineObject about, string fault)
    {
        if (!told.Add(about)) return;
        line.Tally.Add(Torn);
        line.Fail($"a joint tore: {fault}");
    }
}
