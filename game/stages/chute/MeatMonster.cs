/// <summary>A twitching creature of jointed chunks. Its first chunk is fixed.</summary>
public sealed class MeatMonster : Decoration
{
    public Body[] chunks = [];

    /// <summary>Greatest change of a chunk's velocity in a physics step.</summary>
    public float force;

    protected override void OnStarted()
    {
        if (chunks.Length > 0) chunks[0].Kinematic = true;
    }

    protected override void OnStep()
    {
        foreach (var chunk in chunks) chunk.Push(Dice.InSphere() * force, PushKind.Velocity);
    }
}
