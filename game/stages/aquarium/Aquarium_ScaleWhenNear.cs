/// <summary>An anemone that swells while a bruiser or a tentacle is in its trigger, and quivers at full size.</summary>
public sealed class Aquarium_ScaleWhenNear : Component
{
    public Transform? thisTransform;

    /// <summary>Slowness of the change: with 2,500 the size changes by 2 % in a physics step.</summary>
    public float scaleSpeed;

    public float startScale, endScale;

    /// <summary>Whether anything has touched the anemone since the last physics step.</summary>
    public bool scale;

    protected override void OnTriggerStay(Collider other)
    {
        var name = other.Transform.Root.Name;
        scale |= name.Contains("Actor") || name.Contains("Tentacle");
    }

    protected override void OnStep()
    {
        if (!scale || thisTransform == null) return;
        var size = thisTransform.LocalScale;
        var change = size / (Clock.Step * scaleSpeed);
        if (size.X <= endScale) thisTransform.LocalScale = size + change;
        else if (size.X >= startScale) thisTransform.LocalScale = size - change;
        scale = false;
    }
}
