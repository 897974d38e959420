/// <summary>
/// One of the two cables of a <see cref="Lift"/>. Hits by harmful bodies and props wear it down, by their mass and speed.
/// </summary>
public sealed class ElevatorBreak : Component
{
    /// <summary>Tags of the bodies that damage a cable.</summary>
    public const string HarmfulBody = "Body (Harmful)", HarmfulProp = "Prop (Harmful)";

    public Lift lift = null!;

    /// <summary>Index of this cable in <see cref="Lift.broken"/>.</summary>
    public int cable;
    public Body[] items = [];

    /// <summary>Upper end of the cable, on a fixed joint. Stays in place when the cable breaks.</summary>
    public Body? rootItem;
    public float health = 1;

    public void SetBroken()
    {
        lift.broken[cable] = true;
        if (rootItem == null) return;

        rootItem.Kinematic = true;
        rootItem.Get<FixedJoint>().Live()?.Destroy();
    }

    protected override void OnContactBegan(Contact contact)
    {
        if (contact.OtherBody.Live() is not { GameObject.Tag: HarmfulBody or HarmfulProp } other || contact.Points.IsEmpty) return;

        health -= MathF.Abs(Vector3.Dot(contact.Points[0].Normal, contact.RelativeVelocity)) * other.Mass / 100;
        if (health > 0) return;

        Get<Joint>().Live()?.Destroy();
        SetBroken();
    }

    protected override void OnJointBroke(Joint joint, float force) => SetBroken();
}
