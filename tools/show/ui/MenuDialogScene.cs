namespace KZ.Show;

/// <summary>The same page with a field being typed into, and a question above it.</summary>
public sealed class MenuDialogScene : ShowScene
{
    public override string Name => "menu-dialog";
    public override string Shows => "a dialog over the menu";

    public override void Build()
    {
        new MenuScene().Build();
        new GameObject("Opener").Add<Opener>();
    }

    sealed class Opener : Component
    {
        protected override void OnStarted() => Later(static () => Find.ByName("TEST_LEAVE")!.Get<Button>()!.Clicked.Raise(), 0.1f);
    }
}
