using KZ.App;
using KZ.Content;
using KZ.Core;
using KZ.Setup;

namespace KZ.Show;

/// <summary>A show scene inside the whole game: that boots first, without intro and menu, and "--after" counts from then.</summary>
/// <remarks>Without a <see cref="Stage"/>, <see cref="ShowScene.Build"/> is a scene's recipe as usual; with one, it adds to that stage.</remarks>
public abstract class GameScene : ShowScene
{
    /// <summary>The stage on which a game of this machine is started, or null.</summary>
    public virtual string? Stage => null;

    // Apart from the game's own keys, which ignore case.
    string Key => "show-" + Name;

    public override EngineOptions Options(params string[] arguments) => GameStart.WithoutMenu(arguments).Before(() => Scenes.Loaded += Begin);

    public override bool Ready => Scenes.Active.Name == (Stage ?? Key);

    /// <summary>Enters the players and starts the match; unless overridden, one player in free mode.</summary>
    protected virtual void Launch(string stage) => LocalGame.Start(stage);

    void Begin(Scene empty, LoadMode mode)
    {
        if (empty.Name != GlobalSceneLoader.GLOBAL_LOAD_SCENE) return;
        Scenes.Loaded -= Begin;
        if (Stage is null)
        {
            new StageRow(Key, Build).Register();
            Global.Instance.SceneLoader!.LoadScene(Key);
            return;
        }
        Scenes.Loaded += (scene, _) =>
        {
            if (scene.Name == Stage) Build();
        };
        Launch(Stage);
    }
}
