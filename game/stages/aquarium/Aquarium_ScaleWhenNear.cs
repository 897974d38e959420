/// <summary>An anemone: it swells while a bruiser or a tentacle is in its trigger, and quivers once it is full.</summary>
public sealed class Aquarium_ScaleWhenNear : Component
{
    public Transform? thisTransform;

    /// <summary>The higher, the slower: at 2,500 it changes by 2 % in a step.</summary>
    public float scaleSpeed;

    public float startScale, endScale;

    /// <summary>It has been brushed since the last step.</summary>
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
