/// <summary>Settings of a lamp that could blink to a beat, though nothing makes it blink.</summary>
public sealed class LightBehavior : Component
{
    /// <summary>Duration of a blink in milliseconds.</summary>
    public float blinkDuration;
    public Component? beatObserver;

    /// <summary>Switches the light of its object on, and off again after the duration.</summary>
    public IEnumerator<Wait> Blink()
    {
        Get<Light>().Live()?.Enabled = true;
        yield return blinkDuration / 1000;
        Get<Light>().Live()?.Enabled = false;
    }
}
