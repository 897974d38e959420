/*
 * Films the ordinary start of the game. The options hook into the first scene that loads, where
 * Build adds a Reader that waits at the notice and then presses space.
 */
using KZ.App;
using KZ.Canal;

namespace KZ.Show;

/// <summary>The start as a player has it, with somebody who presses a key at the notice.</summary>
public sealed class BootFilm : ShowScene
{
    public override string Name => "boot";
    public override string Shows => "the start with notice and logos, up to the title; try --after 1 --frames 16 --every 0.3";

    public override EngineOptions Options(params string[] arguments) =>
        GameStart.Options(arguments).Before(() => Scenes.Loaded += OnBootScene);

    public override void Build() => new GameObject("Reader").Add<Reader>();

    void OnBootScene(Scene scene, LoadMode mode)
    {
        // Later scenes also raise this event; without unsubscribing, each would get another
        // Reader.
        Scenes.Loaded -= OnBootScene;
        Build();
    }

    sealed class Reader : Component
    {
        protected override void OnStarted() => Run(ReadAndPress());

        static IEnumerator<Wait> ReadAndPress()
        {
            yield return Wait.RealSeconds(KZAvisoLegal.Ignorar * 2);
            // There may be no keyboard, so one is added to carry the key.
            if (InputDevices.Keyboard is null) InputDevices.Add(new Keyboard());
            InputDevices.Keyboard!.Queue(Key.Space);
            yield return Wait.NextFrame;
            // An empty queue releases the key; the frame between lets the press be seen first.
            InputDevices.Keyboard.Queue();
        }
    }
}
