using KZ.Content;
using KZ.Gamemodes;
using Voriz;

namespace KZ.Tour;

/// <summary>Whether the players are in the picture, and large enough there to be followed from a sofa.</summary>
sealed class FiguresInView : Check
{
    const string Figure = "figure", Lost = "out of the picture", Unseen = "rival out of the picture", Seeds = "seeds in view";

    /// <summary>From a standing cub's soles to its eyes: the ears help nobody to follow it.</summary>
    const float Height = 1.2f;

    /// <summary>
    /// The share of the picture's height that a name tag needs. Nearer to the upper edge, the tag covers the figure's face.
    /// </summary>
    const float TagRoom = 0.05f;

    /// <summary>The speeds in metres a second of whoever falls, and of whoever lies on a road that runs away: both are lost.</summary>
    const float FallSpeed = 5, RoadSpeed = 10;

    const float MostLost = 0.05f;

    /// <summary>The bounds hold over this many seeds. A few rounds scatter, so fewer seeds may miss them by a fifth.</summary>
    const int SeedsToJudge = 3;

    const float Scatter = 0.2f;
    const int StepsPerLook = 25, Crowd = 8;

    /// <summary>The seconds in which players look for their rivals, and the looks at each rival that this makes.</summary>
    const double Opening = 3;

    const int LooksAtRival = 6;

    /// <summary>Two can stand so far apart there, or have so large a thing to keep in view, that they are seen smaller.</summary>
    static readonly string[] TooWideForTwo =
        [Ring.Key, Containers.Key, BigWheel.Key, Buoy.Key, Aquarium.Key, CircusTrain.Key, Dam.Key, Trawler.Key];

    int steps;

    public override Place Order => Place.Bodies;

    public override void Started(Line line) => line.Tally.Add(Seeds);

    public override void Step(Line line)
    {
        if (!line.InRound || ++steps % StepsPerLook != 0 || Camera.Main.Live() is not { } camera) return;
        foreach (var life in line.Living)
        {
            var state = life.Actor.actorState;
            var body = life.Actor.bodyHandeler.Chest.PartRigidbody!;
            if (life.IsComputer || state is Actor.ActorState.Dead or Actor.ActorState.Swim) continue;
            if (body.Velocity.Y < -FallSpeed || MathF.Abs(body.Velocity.X) > RoadSpeed) continue;
            var (feet, eyes) = (Seen(-Height / 2), Seen(Height / 2));
            var lost = feet is { X: > 0 and < 1, Y: > 0, Z: > 0 } && eyes.Y < 1 - TagRoom ? 0 : 1;
            // Between machines a player may lose sight of somebody, but must see all rivals when a round begins.
            if (line.Plan.WithGuest && !Actor.LocalPlayers.Contains(life.Actor))
            {
                var isRival = Actor.LocalPlayers.Exists(own => Pilot.AreEnemies(own, life.Actor));
                if (isRival && line.StateTime < Opening) line.Tally.Add(Unseen, lost);
                continue;
            }
            line.Tally.Add(Figure, (eyes.Y - feet.Y) * 100);
            line.Tally.Add(Lost, lost);

            Vector3 Seen(float above) => camera.WorldToView(life.Place + Vector3.UnitY * above);
        }
    }

    public override string? Column(MatchPlan plan, Tally tally) => tally.Count(Figure) == 0 ? null
        : $"figures of {tally.Median(Figure):0.0}%, at least {tally.Least(Figure):0.0}%, {tally.Mean(Lost):0%} out of the picture"
            + (plan.WithGuest ? $", {tally.Mean(Unseen):0%} of rivals when a round begins" : "");

    public override IEnumerable<Fault> Judge(MatchPlan plan, Tally tally)
    {
        var room = tally.Count(Seeds) < SeedsToJudge ? Scatter : 0;
        // In a crowd, one rival who is knocked off at once says nothing about the share.
        var spared = plan.Players == Crowd ? LooksAtRival : 0;
        if (tally.Sum(Unseen) > Math.Max(MostLost * (1 + room) * tally.Count(Unseen), spared))
            yield return new Fault("players don't see their rivals when a round begins");
        if (tally.Count(Figure) == 0 || BoundsOf(plan) is not var (median, least)) yield break;
        if (tally.Median(Figure) < median * (1 - room)) yield return new Fault($"the players' median height is less than {median}% of the picture's");
        if (tally.Least(Figure) < least * (1 - room)) yield return new Fault($"one player in twenty is lower than {least}% of the picture");
        if (tally.Mean(Lost) > MostLost * (1 + room)) yield return new Fault("those who neither fall nor swim are out of the picture for more than 5% of the time");
    }

    /// <summary>The least median, and what one in twenty may fall below; null where nothing is asked.</summary>
    static (float Median, float Least)? BoundsOf(MatchPlan plan) => plan switch
    {
        // With a guest only the host's own players are judged. Their camera keeps the guest's in the picture, too.
        { WithGuest: true, Players: < Crowd, Mode: GameModeEnum.Melee } => TooWideForTwo.Contains(plan.Stage) ? (7, 4.5f) : (10, 6),
        { WithGuest: true } => null,
        { Players: Crowd, Mode: GameModeEnum.Football } => (6.5f, 5),
        // Some players ride off, so the camera stands further back.
        { Players: Crowd, Stage: BigWheel.Key or CircusTrain.Key } => (7.5f, 4.5f),
        { Players: Crowd } => (7.5f, 5),
        { Players: 2, Mode: GameModeEnum.Melee } when !TooWideForTwo.Contains(plan.Stage) => (12, 5),
        _ => null,
    };
}
