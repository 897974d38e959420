namespace KZ.Game;

/// <summary>Handles a goal: the ball is in the goal that a crew defends.</summary>
public delegate void GoalResponse(int crewId, Football ball);

/// <summary>The trigger behind a goal line. On the server it reports goals to the mode.</summary>
public sealed class FootballGoal : Component
{
    /// <summary>The crew that defends this goal.</summary>
    public int CrewID;

    public readonly Bindable AdditionalGoalEvents = new();

    GoalResponse? cachedResponse;

    public void SetupGoalResponse(GoalResponse? response) => cachedResponse = response;

    protected override void OnTriggerEntered(Collider other)
    {
        if (cachedResponse is null || Football.InPlay(other).Live() is not { } ball) return;
        cachedResponse(CrewID, ball);
        AdditionalGoalEvents.Raise();
    }
}
