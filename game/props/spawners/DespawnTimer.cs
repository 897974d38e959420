/// <summary>Destroys its object after <see cref="delay"/> seconds.</summary>
public sealed class DespawnTimer : Component
{
    public float delay, timer;

    protected override void OnFrame()
    {
        timer += Clock.Delta;
        if (delay <= timer) GameObject.Destroy();
    }
}
