/*
 * Builds the sample menu and, 0.1 seconds after Typist starts, writes a name with German and
 * Japanese letters into the first input field found and selects that field.
 */
namespace KZ.Show;

/// <summary>The page while somebody types a long name.</summary>
public sealed class MenuFieldScene : ShowScene
{
    public override string Name => "menu-field";
    public override string Shows => "a field that is being typed into";

    public override void Build()
    {
        new MenuScene().Build();
        new GameObject("Typist").Add<Typist>();
    }

    sealed class Typist : Component
    {
        protected override void OnStarted() => Later(static () =>
        {
            var field = Find.First<InputField>()!;
            field.Text = "Momo der Große 勇";
            field.Select();
        }, 0.1f);
    }
}
