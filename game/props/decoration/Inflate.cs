/// <summary>Scales its object from nothing to twice its size in half a second, and later back to nothing.</summary>
public sealed class Inflate : Component
{
    const float Rate = 4, Full = 2;

    /// <summary>Seconds from the start until the object grows, and until it shrinks.</summary>
    public float startDelay, endDelay;

    /// <summary>Whether the object grows; it shrinks otherwise.</summary>
    public bool direction;

    public float size;

    public void Direction() => direction = !direction;

    protected override void OnStarted()
    {
        Transform.LocalScale = Vector3.Zero;
        Later(Direction, startDelay);
        Later(Direction, endDelay);
    }

    protected override void OnFrame()
    {
        size = Maths.MoveTowards(Math.Clamp(size, 0, Full), direction ? Full : 0, Rate * Clock.Delta);
        Transform.LocalScale = new Vector3(size);
    }
}
