/// <summary>A window of the shaft that may be open. Each machine decides for itself.</summary>
public sealed class Elevators_Window : Component
{
    /// <summary>Chance of an open window, in percent.</summary>
    public float chanceToOpen;

    /// <summary>Rotation of an open window about the world's x axis, in degrees.</summary>
    public float openAngle;

    /// <summary>Without effect.</summary>
    public float startHeight, closedAngle, speed;

    public Body? thisRigidbody;

    Transform thisTransform => Transform;

    protected override void OnStarted()
    {
        if (Decoration.Dice.Range(0f, 100f) > chanceToOpen) Destroy();
        else thisTransform.Rotation = Maths.FromEuler(openAngle, 0, 0);
    }
}
