/// <summary>A window of the shaft that may stand open. Each machine decides for itself.</summary>
public sealed class Elevators_Window : Component
{
    /// <summary>In percent.</summary>
    public float chanceToOpen;

    /// <summary>Degrees about the world's x.</summary>
    public float openAngle;

    /// <summary>These have no effect.</summary>
    public float startHeight, closedAngle, speed;

    public Body? thisRigidbody;

    Transform thisTransform => Transform;

    protected override void OnStarted()
    {
        if (Decoration.Dice.Range(0f, 100f) > chanceToOpen) Destroy();
        else thisTransform.Rotation = Maths.FromEuler(openAngle, 0, 0);
    }
}
