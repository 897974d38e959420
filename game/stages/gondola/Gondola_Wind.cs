/// <summary>Pushes four bodies with a random gust now and then, towards -x, -z or both.</summary>
public sealed class Gondola_Wind : Component
{
    public Body? rigidbody1, rigidbody2, rigidbody3, rigidbody4;

    /// <summary>Strength in newtons along each axis, for one physics step.</summary>
    public float forceAmp = 1;

    /// <summary>Raised when a gust has pushed the bodies.</summary>
    public event Action? Gusted;

    protected override void OnStep()
    {
        var dice = Dice.Shared;
        if (dice.Range(0f, 100f) >= 1) return;
        var way = new Vector3(dice.RangeIncluded(-1, 0), 0, dice.RangeIncluded(-1, 0));
        foreach (var body in (ReadOnlySpan<Body?>)[rigidbody1, rigidbody2, rigidbody3, rigidbody4]) body.Live()?.Push(way * forceAmp);
        if (way != Vector3.Zero) Gusted?.Invoke();
    }
}
