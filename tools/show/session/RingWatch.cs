using KZ.Content;
using KZ.Stages.Ring;

namespace KZ.Show;

/// <summary>On a guest in the circus ring: tells each change of its ropes and of its screen.</summary>
public sealed class RingWatch : Component
{
    string told = "";

    /// <summary>How many ropes hold, and whose close-up is on the screen.</summary>
    public static string State => $"ring {Find.All<Rope>().Count(static rope => !rope.IsSnapped)} ropes"
        + (Find.First<StageScreenPartManager>()!.ActivePart.Live() is StageScreenBruiser part
            ? $", close-up {part.Target.Live()?.netId}" : "");

    internal static void Begin() => Find.First<StageScreenPartManager>().Live()?.GameObject.Add<RingWatch>();

    protected override void OnFrame()
    {
        if (State != told) Guest.Tell(told = State);
    }
}
