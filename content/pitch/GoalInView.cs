namespace KZ.Content;

/// <summary>Keeps a goal in the picture while the ball is in its half. Beyond that it gives way by degrees.</summary>
sealed class GoalInView : Component
{
    /// <summary>So far into the other half the goal begins to count less, and so far it counts no more.</summary>
    const float Begins = 2, Ends = 9;

    Vector3 goal;

    public static void Add(Vector3 goal)
    {
        var anchor = new GameObject("Goal in view");
        anchor.Transform.Position = anchor.Add<GoalInView>().goal = goal;
        anchor.Add<CMTargetObject>(target =>
        {
            target._ToTrack = anchor.Transform;
            target.UpdateTarget = false;
            target.nonhumanWeighting = 1;
            target.nonhumanRadius = 2;
        });
        anchor.Add<GiveWayToWinners>();
    }

    protected override void OnFrame()
    {
        if (Football.Current.Live()?.CameraHelperTarget.Live() is not { } ball) return;
        var beyond = -ball.Transform.DrawnPosition.X * MathF.Sign(goal.X);
        Transform.Position = goal with { X = Maths.Lerp(goal.X, 0, (beyond - Begins) / (Ends - Begins)) };
    }
}
