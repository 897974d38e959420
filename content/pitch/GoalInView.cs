namespace KZ.Content;

/// <summary>Keeps a goal in view while the ball is in its half, and gradually gives way beyond that.</summary>
sealed class GoalInView : Component
{
    /// <summary>The metres into the other half at which the goal begins to count less, and at which it no longer counts.</summary>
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
        anchor.Add<FadeStageWeight>();
    }

    protected override void OnFrame()
    {
        if (Football.Current.Live()?.CameraHelperTarget.Live() is not { } ball) return;
        var beyond = -ball.Transform.DrawnPosition.X * MathF.Sign(goal.X);
        Transform.Position = goal with { X = Maths.Lerp(goal.X, 0, (beyond - Begins) / (Ends - Begins)) };
    }
}
