/// <summary>A twitching creature of jointed chunks, held by its first one.</summary>
public sealed class MeatMonster : Decoration
{
    public Body[] chunks = [];

    /// <summary>The most by which a chunk's velocity changes in a step.</summary>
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
