/*
 * Starts the practice map, places its player before the punch bag and plays a run of punches in
 * front of a fixed view. The handler for loaded scenes calls Build, whose coroutine waits for the
 * map to be ready before it touches the player or the camera.
 */
using KZ.App;
using KZ.DebugTools;

namespace KZ.Show;

/// <summary>The west of the practice mat, with the sandbox's player at the punch bag.</summary>
public sealed class ShowcaseScene : ShowScene
{
    public override string Name => "showcase";
    public override string Shows => "the punch bag, the toy gamepad and the rug of the sandbox";
    public override bool Ready => KZDebugMap.Instance is { Ready: true };

    public override EngineOptions Options(params string[] arguments) =>
        GameStart.Options([.. arguments, KZDebugMap.Option]).Before(() => Scenes.Loaded += Begin);

    public override void Build() => KZDebugMap.Instance!.Run(Punch());

    void Begin(Scene scene, LoadMode mode)
    {
        // Other scenes raise the event too, and the map's instance is needed here.
        if (scene.Name == KZDebugMap.Scene) Build();
    }

    IEnumerator<Wait> Punch()
    {
        yield return Wait.Until(() => Ready);
        yield return 0.2f;
        var player = KZDebugMap.Instance!.Player!;
        var view = KZDebugMap.Instance.debugCamera!;
        // Stands the player on the ground 1 m from the bag, facing it.
        player.Put(Find.First<PunchBag>()!.Transform.Position with { Y = 0 } - Vector3.UnitZ, Vector3.UnitZ);
        view.targetOffset = new Vector3(-2.5f, 0, -6);
        view.distance = 11.5f;
        view.pitch = 34;
        // Even turns press after 0.7 s and odd ones let go after 0.1 s: six punches in 4.8 s,
        // fewer if the player vanishes.
        for (var i = 0; i < 12 && player != null; i++)
        {
            yield return i % 2 == 0 ? 0.7f : 0.1f;
            player.Press("RightGrab", down: i % 2 == 0);
        }
    }
}
