using Skein.StateSync;

/// <summary>A kinematic lift that goes up while its lever leans towards -z, and down while the lever leans towards +z.</summary>
public sealed class scaffoldLift : Component
{
    /// <summary>Highest and lowest position of the lift.</summary>
    public float startPos, endPos;

    public Transform lever = null!;
    public Body lift = null!;
    public float speed;

    /// <summary>Lean from which the lever works, as the x of its quaternion: the sine of half the angle, so 0.13 for 15 degrees.</summary>
    public float triggerAngle;

    protected override void OnStep()
    {
        if (lever == null || lift == null || lift.GameObject.FollowsServer()) return;
        var lean = lever.Rotation.X;
        var way = Vector3.UnitY * (speed * Clock.Step);
        if (lean <= -triggerAngle && lift.Position.Y < startPos) lift.MoveTo(lift.Position + way);
        if (lean >= triggerAngle && lift.Position.Y > endPos) lift.MoveTo(lift.Position - way);
    }
}
