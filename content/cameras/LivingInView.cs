using Voriz;

namespace KZ.Content;

/// <summary>
/// Keeps all living players in the picture in a match between machines: it moves points along with the box around them, for the camera to
/// keep in view.
/// </summary>
sealed class LivingInView : Component
{
    /// <summary>Every other corner of the box. Two would not do: from some sides, one stands behind the other.</summary>
    readonly Transform[] corners = new Transform[4];

    /// <param name="starts">The box that is shown until somebody lives.</param>
    public static void Add(Bounds starts)
    {
        var living = new GameObject("Living in view").Add<LivingInView>();
        for (var i = 0; i < living.corners.Length; i++) living.corners[i] = new GameObject("Corner of the living").Transform;
        living.Surround(starts.Min, starts.Max);
        foreach (var corner in living.corners)
        {
            var shown = new GameObject("Corner in view");
            shown.Transform.Position = corner.Position;
            shown.Add<CMTargetObject>(target => (target._ToTrack, target.nonhumanWeighting, target.nonhumanRadius) = (corner, 1, 1));
            shown.Add<FadeStageWeight>();
        }
    }

    protected override void OnFrame()
    {
        Vector3 least = new(float.PositiveInfinity), most = -least;
        foreach (var player in Actor.CachedActors)
        {
            if (player.IsAI || player.actorState == Actor.ActorState.Dead) continue;
            // Unlike the body, this doesn't go down with one who falls off.
            var place = player.GetTrackingTransform().DrawnPosition;
            (least, most) = (Vector3.Min(least, place), Vector3.Max(most, place));
        }
        if (least.X <= most.X) Surround(least, most);
    }

    void Surround(Vector3 least, Vector3 most)
    {
        corners[0].Position = least;
        corners[1].Position = most with { X = least.X };
        corners[2].Position = most with { Y = least.Y };
        corners[3].Position = most with { Z = least.Z };
    }
}
