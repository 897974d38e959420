/// <summary>Button that sends lifts to another floor when something bumps into its collider, at most once a second.</summary>
public sealed class LiftButton : Component
{
    public enum Action { Up, Down, Target }

    public Action action;
    public Lift[] targetLifts = [];

    /// <summary>Floor for <see cref="Action.Target"/>.</summary>
    public int targetFloor;
    public bool ignoreCollisions;

    public void CheckCollisions() => ignoreCollisions = false;

    protected override void OnContactBegan(Contact contact)
    {
        if (ignoreCollisions) return;

        ignoreCollisions = true;
        Later(CheckCollisions, 1);
        foreach (var lift in targetLifts)
        {
            if (action == Action.Up) lift.UpOneFloor();
            else if (action == Action.Down) lift.DownOneFloor();
            else lift.ChangeFloor(targetFloor);
        }
    }
}
